import type { EventArgs } from "@/extension/eventListener/Listener";
import { GuildWarModule } from "@/module/guild_war/GuildWarModule";
import { GuildWarEventType as Event } from "@/module/guild_war/types/GuildWarEventType";
import type { GuildWarInfoP_GuildWar_S2C } from "../proto/GuildWarProto";
import * as GuildWarProto from "../proto/GuildWarProto";
import { callBack, proxy } from "../proxy";

const changed = (reply: Partial<GuildWarInfoP_GuildWar_S2C>, args: EventArgs): void => {
  GuildWarModule.Ins.setWar(reply);
  callBack(reply, args);
};

export class GuildWarProxy extends proxy("GuildWar", GuildWarProto, {
  GetGuildWarInfoRResponse(reply, args) {
    changed(reply, args);
    GuildWarModule.Ins.dispatchEvent(Event.GetGuildWarInfoRResponse);
  },
  EnrollRResponse: changed,
  ChangeRouteRResponse: changed,
  ChangePositionRResponse: changed,
  GuildWarInfoPPush: changed,
  GetBattleRecordRResponse(reply, args) {
    GuildWarModule.Ins.setBattle(reply);
    callBack(reply, args);
  },
  BattleRecordPPush: (push) => GuildWarModule.Ins.setBattle(push),
  GetAllRoundStatusDtRResponse(reply, args) {
    GuildWarModule.Ins.setRounds(reply.rounds ?? []);
    callBack(reply, args);
  },
  GetBattleListRResponse(reply, args) {
    GuildWarModule.Ins.meet([], reply.guilds);
    callBack(reply, args);
  },
  GetBattleDetailRResponse(reply, args) {
    GuildWarModule.Ins.meet(reply.players ?? []);
    callBack(reply, args);
  },
  GetMvpInfoRResponse: (reply) => GuildWarModule.Ins.setMvps(reply),
  GuildZhaoMingInfoPPush: ({ zhaoMing }) => GuildWarModule.Ins.setLight(zhaoMing),
}) {}
