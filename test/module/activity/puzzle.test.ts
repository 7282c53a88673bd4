import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { ActView346Box } from "@/module/activity/puzzle/ActView346";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { puzzle, type PuzzleData } from "@/rules/activity/puzzle";
import { activityData } from "../../../server/activity/activities";
import { onScreen, until } from "../../support/client";
import { closeReward, startGame, waitAndTap } from "../../support/game";
import { tryTap } from "../../support/walk";

const CODE = Act.SdBlessing;
const data = (): PuzzleData => ActivityModule.Ins.getData(CODE) as PuzzleData;
const game = startGame("demo", () => ActivityModule.Ins.getData(CODE));
const boxes = (): ActView346Box[] => UIMgr.Ins.getView("ActEntranceView")!.root.getComponentsInChildren(ActView346Box);

test("a group of pieces opens its box, and all boxes the prize, each once it has been claimed", async () => {
  const { demo, server: { world } } = game;
  const pieces = activityData(puzzle, CODE, demo, world)!.tasks!;
  for (const piece of pieces.slice(0, 2)) piece.key = 3;
  ActivityModule.Ins.askData();
  await until(() => data().tasks![0]!.key);
  ActivityModule.Ins.openViewByCode(CODE);
  // Of two that are due one tap takes one, also over a slow link.
  await waitAndTap("使用点金手1次");
  world.faults.delay = 400;
  await until(() => tryTap("领 取"));
  await closeReward();
  world.faults.delay = 0;
  await until(() => !UIMgr.Ins.isOpen("ActView346TaskPanel"));
  expect(data().tasks!.filter(({ gReward }) => gReward)).toHaveLength(1);
  for (const piece of pieces) piece.key = 100;
  ActivityModule.Ins.askData();
  await until(() => data().tasks!.every(({ key }) => key));
  for (const count of [1, 2, 3]) {
    boxes()[count - 1]!.node.name = `box${count}`;
    await until(() => tryTap(`box${count}`));
    expect(boxes()[count - 1]!.ui.img_box.source).toContain("lb1");
    await closeReward();
    await until(() => data().gRewards!.filter(Boolean).length === count);
  }
  await waitAndTap("_btn_bigBox");
  await closeReward();
  await until(() => data().bigReward);
  await waitAndTap("_btn_bigBox");
  expect(game.notices.at(-1)).toBe("已领取");
  await onScreen("ActEntranceView");
});
