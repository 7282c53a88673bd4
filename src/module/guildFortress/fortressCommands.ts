import { GameMgr } from "@/core/manager/GameMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { GuildFortressProxy } from "@/proxy/proxy/GuildFortressProxy";
import { command, numberOr, text } from "../gm/command";
import { order } from "../gm/orders";
import { GuildFortressModule } from "./GuildFortressModule";

command("guildFortressNextState", {}, () =>
  order("guildFortressNextState", undefined, () => GameMgr.Ins.syncClock(() => void GuildFortressProxy.Ins.GetRoundTimeRequest())),
);
command("guildFortressSetGuildNum", { number: text }, ({ number }) => order("guildFortressSetGuildNum", number));
command("forceOpenGuildFortressMainView", {}, () => {
  GuildFortressModule.Ins.GuildFortressMapShowPos = true;
  UIMgr.Ins.open("GuildFortressMainView", UILayerType.View);
});
command("setGuildFortressTouch", { divisor: numberOr(1000) }, ({ divisor }) => {
  GuildFortressModule.Ins.GuildFortressTouch = divisor;
});
command("guildFortressSetAllGridHp", {}, () =>
  order("guildFortressSetAllGridHp", undefined, () => GuildFortressProxy.Ins.GetWarFieldsInfoRequest()),
);
