import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { GMCustomCommand } from "@/module/gm/command";
import { EliminationArenaModule } from "@/module/higtPVP/EliminationArenaModule";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import { openTime } from "@/rules/eliminationArena";
import { DAY } from "@/rules/serverZone";
import { calendar } from "../../server/tournament/season";
import { until } from "../support/client";
import { startGame, touch, touchCard } from "../support/game";

const HOUR = 3600;
const arena = () => EliminationArenaModule.Ins;
let opening = 0;

/** The evening on which the last 32 meet, ten minutes into the hours of bets. */
const game = startGame("demo", () => arena().getSelfStage(), ({ world }) => {
  opening = openTime(world.now, calendar());
  if (opening < world.now) opening += 28 * DAY;
  world.skip(opening + 2 * DAY + 18 * HOUR + 600 - world.now);
});

async function forward(seconds: number): Promise<void> {
  const time = TimerManager.Ins.getServerTime() + seconds;
  GMCustomCommand.serverCrossDay!([String(seconds / HOUR)]);
  await until(() => TimerManager.Ins.getServerTime() >= time);
}

const stake = (): number | undefined => {
  const [[, chips] = []] = [...(arena()["held"].bets?.playerInfo?.betPlayerId ?? [])].filter(([, staked]) => staked);
  return chips;
};

test("bets count until eight, then the matches are fought, and at nine the next stage begins before one's eyes", async () => {
  await touch("副本");
  await touchCard("武神大会");
  await touch("进入大会", "竞猜对阵", "下注", "+10", "btn_buy");
  await until(() => stake() === 11);
  await touch("下注", "+10", "btn_buy");
  await until(() => stake() === 21);

  await forward(2 * HOUR);
  await touch("BetBtnLeft");
  expect(game.notices.at(-1)).toBe("竞猜已结束");
  await touch("当前赛程");
  expect(arena().getPVPCurStage()).toBe(Stage.Elimination32);
  await forward(HOUR);
  await until(() => arena().getPVPCurStage() === Stage.Elimination16);
  await touch("赛程总览");
  await until(() => arena().scheduleInfo()?.length === 3);
  expect(UIMgr.Ins.isOpenAndShowed("HighPVPMainView")).toBe(true);
});
