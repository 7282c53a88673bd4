import { GameMgr } from "@/core/manager/GameMgr";
import { command } from "./command";
import { askAnew, order, orderCommand } from "./orders";

command("serverCrossDay", {}, () =>
  order("serverCrossDay", undefined, ({ retExtra }) => {
    if (retExtra && retExtra !== "fail") GameMgr.Ins.updateTimeDValue(Number.parseInt(retExtra, 10) || 0);
  }),
);
command("modifyOffsetTime", {}, () => order("modifyOffsetTime", undefined, () => GameMgr.Ins.askTime(askAnew)));
for (const name of ["addItem", "addMoney", "addHero", "ModifyPlayerLevel", "SetVipLevel", "UnsetGuideInfo"] as const) orderCommand(name);
