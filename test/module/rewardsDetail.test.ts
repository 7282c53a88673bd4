import { expect, test } from "vitest";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { CommonRewardsDetailComp } from "@/module/common/CommonRewardsDetailComp";
import { until } from "../support/client";
import { at, finger, step } from "../support/scene";
import { startViews } from "../support/views";

test("the bubble of a box stays on the designed width of the screen, until the next touch or until the player leaves", async () => {
  startViews();
  Stage.Ins.resize(1080, 1280);
  let comp: CommonRewardsDetailComp | undefined;
  ResourceManager.sInstance.load("resources/prefabs/common/rewards_detail", Prefab, (_, prefab) => {
    const node = prefab!.instantiate();
    Stage.Ins.scene!.addChild(node);
    comp = node.getComponent(CommonRewardsDetailComp)!;
  });
  await until(() => comp);
  step();
  const { rootNode, rewardsBg, rewardsList } = comp!.ui;
  comp!.showRewards([[3, 1, 5], [3, 2, 5], [3, 3, 5]], { x: -530, y: 0 });
  expect([rewardsList.dataProvider.length, rewardsBg.worldRect.x]).toEqual([3, -360]);
  finger().down(at(rootNode, 0, 500));
  expect(rootNode.active).toBe(false);
  comp!.showRewards([[3, 1, 5]], { x: 0, y: 0 });
  comp!.node.active = false;
  expect(rootNode.active).toBe(false);
  comp!.node.active = true;
  comp!.showRewards([], { x: 0, y: 0 });
  expect(rootNode.active).toBe(false);
});
