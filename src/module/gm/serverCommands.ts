import { GameMgr } from "@/core/manager/GameMgr";
import { command, numberOr } from "./command";
import { order, orderCommand, reloadData } from "./orders";

/** Advances the server's time by some hours, or to midnight without a number. */
command("serverCrossDay", { hours: numberOr(0) }, ({ hours }) =>
  order("serverCrossDay", hours ? { hours } : undefined, ({ retExtra }) => {
    if (retExtra && retExtra !== "fail") GameMgr.Ins.updateTimeDValue(Number.parseInt(retExtra, 10) || 0);
  }),
);
/** Advances the server's time by an hour. */
command("modifyOffsetTime", {}, () => order("modifyOffsetTime", undefined, () => GameMgr.Ins.syncClock(reloadData)));
for (const name of ["addItem", "addMoney", "addHero", "ModifyPlayerLevel", "SetVipLevel", "UnsetGuideInfo"] as const) orderCommand(name);
