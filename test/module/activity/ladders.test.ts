import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { ActEntranceItem } from "@/module/activity/ActEntranceView";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { eventIn } from "@/module/activity/small/ActView34";
import { CommonRewardView } from "@/module/common/CommonRewardView";
import { openScreen } from "@/module/common/openScreen";
import { RankModule } from "@/module/rank/RankModule";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { consumer, roundsOf } from "@/rules/activity/consumer";
import { countDeed } from "../../../server/deeds";
import { onScreen, until } from "../../support/client";
import { hasRedDot, startGame, waitAndTap } from "../../support/game";

const data = (code: Act) => ActivityModule.Ins.getData(code);
const game = startGame("demo", () => data(Act.HundredDaysLogin) && data(Act.ConsumerReward2));

test("the long ladder pays all days at once, and then closes its window; all taken, it's gone with the next login", async () => {
  const settings = ActivityModule.Ins;
  expect(hasRedDot(Act.HundredDaysLogin)).toBe(true);
  settings.openViewByCode(Act.HundredDaysLogin);
  // A tap anywhere on a day tells what it brings.
  await waitAndTap("第2天");
  await onScreen("ItemSimpleDetailView");
  UIMgr.Ins.close("ItemSimpleDetailView", true);
  await waitAndTap("领 取");
  await until(() => UIMgr.Ins.isOpenAndShowed("CommonRewardView") && !UIMgr.Ins.isOpen("ActEntranceView"));
  await until(() => data(Act.HundredDaysLogin).rewardDays === 1);
  expect(hasRedDot(Act.HundredDaysLogin)).toBe(false);

  UIMgr.Ins.close("CommonRewardView", true);
  settings.setData(Act.HundredDaysLogin, { days: 2, rewardDays: 1 });
  settings.openViewByCode(Act.HundredDaysLogin);
  await waitAndTap("领 取");
  // A refused claim doesn't let another reward close the window.
  openScreen("CommonRewardView", CommonRewardView.demo());
  await onScreen("CommonRewardView");
  expect(UIMgr.Ins.isOpen("ActEntranceView")).toBe(true);

  settings.setData(Act.HundredDaysLogin, { days: 100, rewardDays: 100 });
  expect(settings.isOpen(Act.HundredDaysLogin)).toBe(true);
  settings.setRuntimeData(Act.HundredDaysLogin, undefined);
  expect(settings.isOpen(Act.HundredDaysLogin)).toBe(false);
});

test("spending pays task by task, and what goes beyond a round counts for the next one", async () => {
  const { demo, server: { world } } = game;
  const [[, tasks]] = ActivityModule.Ins.getInfo(Act.ConsumerReward2)!.config[0].slice(data(Act.ConsumerReward2).consumerRewardType - 1);
  countDeed({ player: demo, world }, When.ConsumeDiamond, tasks.at(-1)[1][0] + 7);
  const claimed = ActivityModule.Ins.getCommonReward({ code: Act.ConsumerReward2, jsonArgs: '{"code":0}' });
  await until(() => claimed.outcome !== undefined && data(Act.ConsumerReward2).roundNum === 1);
  expect(data(Act.ConsumerReward2).tasks.map(({ key, targeted }: { key: number; targeted: boolean }) => [key, targeted])).toEqual(
    tasks.map(() => [7, false]),
  );
  expect(hasRedDot(Act.ConsumerReward2)).toBe(false);
  // All types of players have the same rounds.
  expect(roundsOf(consumer.readConfig([[], [], [5, 9]]), 2)).toBe(5);
});

test("a board lists who has done enough; its places are paid as the run ends", async () => {
  const { demo, server: { world } } = game;
  const own = async (): Promise<unknown> => {
    RankModule.Ins.clearRankListData();
    return new Promise((done) =>
      RankModule.Ins.getRankList(RankType.RankingTypeRecruit7Day, Act.LimitTimeRanking, 0, ({ selfRank }) => done(selfRank)),
    );
  };
  countDeed({ player: demo, world }, When.HighGashaponTimes, 9);
  expect(await own()).toMatchObject({ rank: 0, key: 9 });
  countDeed({ player: demo, world }, When.HighGashaponTimes, 1000);
  expect(await own()).toMatchObject({ rank: 1, key: 1009 });
  /** Letters that pay places there. */
  const letters = (): number => JSON.stringify(demo).split('"key":186').length - 1;
  expect(letters()).toBe(0);
  for (let day = 0; day < 7; day++) {
    world.skipTime();
    world.checkTime();
  }
  expect(letters()).toBe(1);
});

test("the first visit turns the boards' dot off, in their window's row, too", async () => {
  const code = Act.LimitTimeRanking;
  expect(hasRedDot(code)).toBe(true);
  ActivityModule.Ins.openViewByCode(code);
  await onScreen("ActEntranceView");
  await until(() => !hasRedDot(code));
  let frames = 0;
  await until(() => ++frames > 20);
  const row = UIMgr.Ins.getView("ActEntranceView")!.root.getComponentsInChildren(ActEntranceItem);
  expect(row.find(({ data }) => data.id === code)!.ui.dot.active).toBe(false);
});

test("events take turns", () => {
  const trailer = { startDt: 0, turnDays: 7, offsetDays: 0, events: ["a", "b", "c"].map((picture) => ({ picture, rewards: [] })) };
  const weeks = [0, 6, 7, 14, 21].map((day) => eventIn(0, trailer, day * 86400 + 5));
  expect(weeks).toEqual([0, 0, 1, 2, 0]);
});
