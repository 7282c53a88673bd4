import { afterEach, beforeEach, expect, test } from "vitest";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { GameLabel } from "@/extension/game/GameLabel";
import { UILayerType } from "@/extension/view/ViewEnums";
import { HeroDataLoader } from "@/module/hero/HeroEntity";
import { HeroModule } from "@/module/hero/HeroModule";
import { BagModule } from "@/module/bag/BagModule";
import { HeroTransformEventType, HeroTransformModule, TRANSFORM_ITEM } from "@/module/heroTransform/HeroTransformModule";
import { HeroTransformChoosePanelItem } from "@/module/heroTransform/HeroTransformChoosePanel";
import {
  HeroTransformSkillPanel, HeroTransformSkillPanelItem, HeroTransformSkillState as State,
} from "@/module/heroTransform/HeroTransformSkillPanel";
import { HeroTransformUtil } from "@/module/heroTransform/HeroTransformUtil";
import { TransformMainView } from "@/module/heroTransform/TransformMainView";
import { HeroTransformFinishView } from "@/module/heroTransform/TransformSuccess";
import { TaskItem } from "@/module/task/TaskItem";
import { TaskModule } from "@/module/task/TaskModule";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { TaskSubType_Task_Enum as When, TaskType_Task_Enum as Type } from "@/proxy/proto/TaskProto";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { TransformHeroProxy } from "@/proxy/proxy/TransformHeroProxy";
import { type GameServer, startServer } from "../../server";
import { changeHero } from "../../server/hero/heroes";
import type { Player } from "../../server/Player";
import { settle } from "../../server/settle";
import { onScreen, startClient, until } from "../support/client";
import { expectSameHoldings, trigger, triggerOn, waitAndTap, waitAndTrigger } from "../support/game";
import { enterGame } from "../support/screens";

let server: GameServer;
let demo: Player;
beforeEach(async () => {
  server = await startServer();
  demo = server.world.demo;
  startClient(server, "demo");
  await enterGame(until);
  await until(() => HeroTransformModule.Ins.getTransformInfo() && HeroModule.Ins.heroList.length);
});
afterEach(() => server.close());

/** The step under way has waited long enough. */
function endWait(): void {
  Object.assign(demo.records.TransformHero!, { since: 1 });
  TransformHeroProxy.Ins.FinishTransformHeroRequest({});
}

const jack = () => HeroModule.Ins.getHeroBySubType(1010)!;

async function openHub(): Promise<void> {
  UIMgr.Ins.open(TransformMainView, UILayerType.View);
  await until(() => UIMgr.Ins.getView("TransformMainView")?.root?.find("btn_transform")?.activeInHierarchy);
}

test("the last break ends the transformation, which shows once it has been celebrated", async () => {
  endWait();
  await openHub();
  const title = () => UIMgr.Ins.getView("TransformMainView")!.root.find("lb_step")!.getComponent(GameLabel)!.string;
  triggerOn("TransformMainView", "btn_transform");
  await until(() => jack().transformLevel === 30);
  expect(title()).toBe("阶段Ⅴ：(5/5)");
  await onScreen("HeroTransformFinishView");
  expect(title()).toBe("英雄改造已完成");
  expect(jack().transformLevel).toBe(30);
  const finished = UIMgr.Ins.getView(HeroTransformFinishView)!;
  expect(finished.ui.stars.stars.map(({ source }) => source)).toEqual(HeroDataLoader.of(jack()).starInfo(true).customStarImg);
  await until(() => finished.isClickMaskerToClose);
  await waitAndTap("btn_sure");
  await until(() => !UIMgr.Ins.isOpen("HeroTransformFinishView"));
  expect(UIMgr.Ins.getView("TransformMainView")!.root.find("btn_transform")!.active).toBe(false);
  await expectSameHoldings(demo);
});

test("who is fully transformed isn't asked for another step", async () => {
  endWait();
  await openHub();
  const told: unknown[] = [];
  PopMgr.Ins.show = (text) => void told.push(text);
  changeHero(demo, jack().uuid!, { transformLevel: 30 });
  TransformHeroProxy.Ins.FinishTransformHeroRequest({});
  await until(() => jack().transformLevel === 30);
  triggerOn("TransformMainView", "btn_choose");
  await onScreen("HeroTransformChoosePanel");
  const cells = UIMgr.Ins.getView("HeroTransformChoosePanel")!.root.getComponentsInChildren(HeroTransformChoosePanelItem);
  trigger(cells.find(({ data }) => data.heroInfo.uuid === jack().uuid)!);
  expect(told).toEqual(["英雄改造已完成"]);
  expect(UIMgr.Ins.isOpen("HeroTransformChoosePanel")).toBe(true);
});

test("a step waits for its time, which hourglasses shorten, and makes the hero stronger", async () => {
  changeHero(demo, jack().uuid!, { transformLevel: 6, transformBuffList: [] });
  TransformHeroProxy.Ins.FinishTransformHeroRequest({});
  await until(() => jack().transformLevel === 6);
  await openHub();
  triggerOn("TransformMainView", "btn_transform");
  await onScreen("HeroTransformBreakView");
  const { fightCap } = jack();
  expect([jack().transformLevel, Math.ceil(HeroTransformModule.Ins.leftTime / 600)]).toEqual([7, 8]);
  UIMgr.Ins.close("HeroTransformBreakView", true);
  const hourglasses = BagModule.Ins.getItemNumByID(30000170);
  // Two are enough: more are refused, and so is one after them.
  for (const num of [3, 2, 1]) TransformHeroProxy.Ins.ReduceTransformingTimeByItemRequest({ num });
  await until(() => !HeroTransformModule.Ins.leftTime);
  triggerOn("TransformMainView", "btn_transform");
  await until(() => jack().transformLevel === 8 && jack().fightCap! > fightCap!);
  expect(hourglasses - BagModule.Ins.getItemNumByID(30000170)).toBe(2);
  let isOver = false;
  HeroTransformModule.Ins.addListener(HeroTransformEventType.ProgressFinish, () => (isOver = true));
  TimerManager.Ins.shift(HeroTransformModule.Ins.leftTime + 2);
  await until(() => isOver);
});

test("a level that comes without the rest of the hero's record shows", async () => {
  endWait();
  await openHub();
  const { uuid } = jack();
  HeroTransformModule.Ins.updateTransformHeroList([{ uuid, transformLevel: 13 }]);
  HeroTransformModule.Ins.updateTransformInfo({ ...HeroTransformModule.Ins.getTransformInfo() });
  expect(UIMgr.Ins.getView("TransformMainView")!.root.find("lb_step")!.getComponent(GameLabel)!.string).toBe("阶段Ⅲ：(1/5)");
  expect(HeroDataLoader.of(jack()).starInfo(true).customStarImg).toHaveLength(2);
});

test("gears that are short come of a red hero's universal chips", async () => {
  const { uuid = "" } = HeroModule.Ins.getHeroBySubType(1009)!;
  changeHero(demo, uuid, { transformLevel: 6 });
  Object.assign(demo.records.TransformHero!, { uuid, since: 1 });
  const held = BagModule.Ins.getItemNumByID(TRANSFORM_ITEM);
  settle(demo, [[Entity.EEntityTypeItem, TRANSFORM_ITEM, held - 2]], [[Entity.EEntityTypeItem, 31002006, 20]]);
  TransformHeroProxy.Ins.FinishTransformHeroRequest({});
  BagProxy.Ins.GetPlayerItemRequest();
  await until(() => BagModule.Ins.getItemNumByID(TRANSFORM_ITEM) === 2 && HeroModule.Ins.getHero(uuid)!.transformLevel === 6);
  await openHub();
  triggerOn("TransformMainView", "btn_transform");
  await waitAndTrigger("HeroUpStarAutoExchangePanel", "btn_use");
  await onScreen("CommonRewardView");
  UIMgr.Ins.close("CommonRewardView", true);
  await until(() => BagModule.Ins.getItemNumByID(TRANSFORM_ITEM) === 12);
});

test("tasks bring gears for transformations", async () => {
  // As if twenty crystals had been opened today.
  (demo.records.Task as { 1: { counts: Record<number, number> } })[1].counts[When.CrystalTowerOpenTowerBox] = 20;
  TaskModule.Ins.fetch(Type.Daily);
  UIMgr.Ins.open("HeroTransformTaskPanel", UILayerType.View);
  const rows = () => UIMgr.Ins.getView("HeroTransformTaskPanel")?.root?.getComponentsInChildren(TaskItem) ?? [];
  await until(() => rows()[0]?.data.taskVo.isDone);
  const before = BagModule.Ins.getItemNumByID(TRANSFORM_ITEM);
  trigger(rows()[0]!.ui.go_btn);
  await until(() => rows().some(({ data }) => data.taskVo.isTarget));
  UIMgr.Ins.close("CommonRewardView", true);
  expect(BagModule.Ins.getItemNumByID(TRANSFORM_ITEM)).toBe(before + 8);
});

test("a finished section offers one of two talents, which the hero then has", async () => {
  changeHero(demo, jack().uuid!, { transformLevel: 13, transformBuffList: [] });
  TransformHeroProxy.Ins.FinishTransformHeroRequest({});
  await until(() => jack().transformLevel === 13);
  UIMgr.Ins.open(HeroTransformSkillPanel, UILayerType.View, { heroUuid: jack().uuid });
  await onScreen("HeroTransformSkillPanel");
  const rows = () => UIMgr.Ins.getView("HeroTransformSkillPanel")!.root.getComponentsInChildren(HeroTransformSkillPanelItem);
  expect(rows().map(({ data }) => data.leftState)).toEqual([State.CanChoose, State.CanChoose, State.Lock, State.Lock, State.Lock]);
  expect(rows().map(({ ui }) => ui.locked.active)).toEqual([false, false, true, true, true]);
  trigger(rows()[1]!.ui.right);
  await until(() => [...(jack().transformBuffList ?? [])].includes(13020040));
  expect([...jack().skillList!].map(({ code }) => code)).toContain(13020040);
  await until(() => rows()[1]!.data.rightState === State.Chosen);
  expect(rows()[1]!.data.leftState).toBe(State.OtherChooseed);
  const { right, midLine } = rows()[1]!.ui;
  const { flash, glow } = right.ui;
  expect([flash.node.active, glow.node.active, midLine.active]).toEqual([true, false, false]);
  await until(() => !flash.node.active && glow.node.active && midLine.active);
});

test("a part is named with the stage that it has reached", () => {
  expect([0, 1, 8, 12].map((partStage) => HeroTransformUtil.getTransformName(partStage))).toEqual([
    "未改造", "头部改造.Ⅰ阶段", "躯干改造.Ⅱ阶段", "未改造",
  ]);
});
