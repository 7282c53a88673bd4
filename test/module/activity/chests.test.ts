import { expect, test, vi } from "vitest";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { GameLabel } from "@/extension/game/GameLabel";
import { Outcome } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { RewardScrItemComp } from "@/module/activity/RewardScrItemComp";
import { CommonRewardsDetailComp } from "@/module/common/CommonRewardsDetailComp";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { scores } from "@/rules/activity/scores";
import { DAY } from "@/rules/serverZone";
import { activityData } from "../../../server/activity/activities";
import { countDeed } from "../../../server/deeds";
import { settle } from "../../../server/settle";
import { onScreen, until } from "../../support/client";
import { closeReward, outcome, startGame, trigger, waitAndTap } from "../../support/game";
import { step } from "../../support/scene";

const { PersonalRecharge: POINTS, SendCake: CAKES, MergeServerJar: TASKS, MergeServerJarCenter: JAR } = Act;
const COIN = 50002801;
const data = (code: Act) => ActivityModule.Ins.getData(code);
const game = startGame("demo", () => [POINTS, CAKES, TASKS, JAR].every(data), ({ world }) => {
  settle(world.demo, [], [[3, COIN, 7]]);
  world.skipTime(2 * DAY);
  world.demo.offlineDt = world.now;
});

/** Taps the first chest, which tells what was in it. */
async function expectContents(): Promise<void> {
  await waitAndTap("clickNode");
  const [bubble] = UIMgr.Ins.getView("ActEntranceView")!.root.getComponentsInChildren(CommonRewardsDetailComp);
  await until(() => bubble!.ui.rootNode.active);
  const [chest] = UIMgr.Ins.getView("ActEntranceView")!.root.getComponentsInChildren(RewardScrItemComp);
  expect(bubble!.ui.rewardsBg.toWorld().y).toBeGreaterThan(chest!.node.toWorld().y + 60);
  bubble!.hideRewards();
}

test("tasks fill everybody's jar, whose chests open once for each player", async () => {
  const before = data(TASKS).centerScore;
  countDeed({ player: game.demo, world: game.server.world }, When.CrystalTowerOpenTowerBox, 5);
  ActivityModule.Ins.openViewByCode(TASKS);
  await waitAndTap("领 取");
  await closeReward();
  await until(() => data(TASKS).centerScore >= before + 10);
  ActivityModule.Ins.openViewByCode(JAR);
  await waitAndTap("clickNode");
  await closeReward();
  await until(() => data(TASKS).centerRwd === 1);
  await expectContents();
  expect(data(TASKS).centerRwd).toBe(1);
  // The jar fills on while its tasks are over.
  ActivityModule.Ins["infos"].delete(TASKS);
  ActivityModule.Ins.setData(TASKS, { centerScore: 1234, centerRwd: 1 });
  await until(() => UIMgr.Ins.getView("ActEntranceView")!.getElm("curNum")!.getComponent(GameLabel)!.string === "1234");
});

test("players give as many cakes as they hold, whole ones", async () => {
  ActivityModule.Ins.openViewByCode(CAKES);
  await waitAndTap("送蛋糕", "使 用");
  await until(() => data(CAKES).score === 1);
  const give = async (num: unknown): Promise<Outcome> =>
    outcome(ActivityModule.Ins.doCommonOperation({ code: CAKES, jsonArgs: JSON.stringify({ id: 1, num }) }));
  for (const num of [7, 0, -1, 1.5, "1"]) expect(await give(num), String(num)).toBe(Outcome.Refused);
  expect(await give(6)).toBe(Outcome.Reply);
  await until(() => data(CAKES).score === 7);
  await waitAndTap("clickNode");
  await closeReward();
  await until(() => data(CAKES).rewardFlag === 2);
  await expectContents();
  await waitAndTap("送蛋糕");
  expect([game.demo.holdings.items[COIN] ?? 0, game.notices.at(-1)]).toEqual([0, "骨头币不足"]);
});

test("the last chest, tapped again while it bursts open, is claimed once", async () => {
  activityData(scores, POINTS, game.demo, game.server.world)!.score = 1e4;
  ActivityModule.Ins.askData();
  await until(() => data(POINTS).score === 1e4);
  ActivityModule.Ins.openViewByCode(POINTS);
  await onScreen("ActEntranceView");
  const chests = (): RewardScrItemComp[] => UIMgr.Ins.getView("ActEntranceView")!.root.getComponentsInChildren(RewardScrItemComp);
  await until(() => chests().at(-1)?.data?.isLastItem);
  const claim = vi.spyOn(ActivityModule.Ins, "doCommonOperation");
  const { clickNode } = chests().at(-1)!.ui;
  for (let taps = 0; taps < 3; taps++) {
    trigger(clickNode);
    step(0.2);
  }
  await closeReward();
  step(3);
  const claimed = claim.mock.calls.map(([{ jsonArgs }]) => jsonArgs);
  expect(claimed).toEqual([...new Set(claimed)]);
});

test("a chain goes on to its next task, and points open chests", async () => {
  const told = vi.spyOn(PopMgr.Ins, "addRewardMsg");
  for (const when of [When.ChampionTimes, When.ReceiveHangUpRewardTimes]) {
    countDeed({ player: game.demo, world: game.server.world }, when, 3);
  }
  ActivityModule.Ins.openViewByCode(POINTS);
  await waitAndTap("领取");
  await until(() => data(POINTS).score === 10);
  await until(() => told.mock.calls.reduce((sum, [{ num }]) => sum + num, 0) === 10);
  const shown = ActivityModule.Ins.contextOf(POINTS, scores)!.rows.filter(({ kind, isHidden }) => kind === "task" && !isHidden);
  expect(shown.map(({ id }) => id)).toEqual([1002, 1011, 1021, 1031]);
  activityData(scores, POINTS, game.demo, game.server.world)!.score = 75;
  ActivityModule.Ins.askData();
  await until(() => data(POINTS).score === 75);
  await waitAndTap("clickNode");
  await closeReward();
  await until(() => data(POINTS).scoreRewardFlag === 2);
  await expectContents();
});
