import { expect, test } from "vitest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import type { CarnivalData } from "@/rules/activity/carnival";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { runs } from "../../../data/activity/runs";
import { activityOf } from "../../../server/activity/activities";
import { periodOf, runsFor } from "../../../server/activity/playerRuns";
import { countDeed } from "../../../server/deeds";
import { hangUp } from "../../../server/modes/hangUp";
import { World } from "../../../server/World";
import { until } from "../../support/client";
import { closeReward, diamonds, logInAgain, startGame, waitAndTap } from "../../support/game";
import { tryTap } from "../../support/walk";

const CODE = Act.SevenDayCarnival;
const data = (): CarnivalData | undefined => ActivityModule.Ins.getData(CODE);
const isInviting = (): boolean => NoticeMgr.Ins.isNoticeShow(NoticeType.ACT_407_ENTRANCE);
const game = startGame("demo", data);

test("each day opens a page whose tasks pay points, and these a ladder; packs can be had as often as they say", async () => {
  const { demo, notices, server: { world } } = game;
  ActivityModule.Ins.openViewByCode(CODE);
  await waitAndTap("第2天");
  expect(notices).toEqual(["活动尚未开启"]);

  // What has been done for later days counts already, but isn't paid yet.
  countDeed({ player: demo, world }, When.HighGashaponTimes, 20);
  countDeed({ player: demo, world }, When.ReceiveHangUpRewardTimes, 3);
  countDeed({ player: demo, world }, When.HeroUpGradeTimes, 20);
  await logInAgain(data);
  ActivityModule.Ins.openViewByCode(CODE);
  for (const points of [10, 20, 30]) {
    await waitAndTap("领取");
    await closeReward();
    await until(() => data()!.taskScore === points);
  }
  const before = diamonds();
  await waitAndTap("30");
  await closeReward();
  await until(() => data()!.taskProgRecord.length === 1);
  expect(diamonds() - before).toBe(10);

  await waitAndTap("超值特惠", "领 取");
  await closeReward();
  await until(() => !isInviting());
  await waitAndTap("x70");
  await closeReward();
  await until(() => data()!.giftBuyRecord.length === 2);
  expect(diamonds() - before).toBe(10 + 10 - 70);

  world.skipTime(DAY);
  await until(isInviting);
  // The next day's page opens once its data has come, maybe after the dot.
  await until(() => (tryTap("第2天"), tryTap("领取")));
  await closeReward();
  await until(() => data()!.taskScore! > 30);
});

test("it begins on the day on which a player opens it, whenever that is, and comes once", () => {
  const world = new World();
  const player = world.createPlayer(1);
  const listed = (code: number): boolean => runsFor(player, world).some((run) => run.code === code);
  const run = runs.find(({ code }) => code === Number(CODE))!;
  const visit = (): CarnivalData => activityOf(run, player, world).data as CarnivalData;
  world.skipTime(3 * DAY);
  visit();
  expect(periodOf(run, player, world).startDt).toBe(startOfServerDay(world.now));
  hangUp(player).sectionId = 15;
  visit().taskScore = 10;
  const days = Array.from({ length: 8 }, () => {
    world.skipTime();
    return listed(CODE) && visit().taskScore;
  });
  expect(days).toEqual([10, 10, 10, 10, 10, 10, false, false]);
});
