import { expect, test } from "vitest";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { UIMgr } from "@/core/manager/UIMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { HeroModule } from "@/module/hero/HeroModule";
import type { AttrChange } from "@/module/hero/items/HeroUpgradeAttrItem";
import { GrowthSuccessView } from "@/module/hero/views/GrowthSuccessView";
import { HeroTransformModule } from "@/module/heroTransform/HeroTransformModule";
import { until } from "../support/client";
import { logInAgain, startGame, waitAndTap } from "../support/game";
import { at, drag, step } from "../support/scene";

const isReady = () => HeroModule.Ins.heroList.length && HeroTransformModule.Ins.getTransformInfo();

startGame("demo", isReady);

const [HUSKY, RETRIEVER, DALMATIAN, DOBERMAN, BEAGLE, COCKER, JACK, GREYHOUND] = [1002, 1003, 1004, 1005, 1006, 1009, 1010, 1011];

const hero = (subType: number) => HeroModule.Ins.getHeroBySubType(subType)!;
const screen = (name: string) => UIMgr.Ins.getView(name)!.root;
const looks = (name: string) => screen(name).getComponentsInChildren(HeroDynamicModel).map(({ model }) => model);

/** Draws the list at the bottom of the screen up. */
function scroll(): void {
  drag({ x: 0, y: -500 }, 0, 300);
  step(2);
}

/** Closes a success, and tells which of its values have risen. */
async function celebrate(title: string): Promise<string[]> {
  const shown = () => UIMgr.Ins.getTopView(UILayerType.View);
  await until(() => shown() instanceof GrowthSuccessView && shown()!.isInit);
  const { lb_title, rows } = (shown() as GrowthSuccessView<unknown>).ui;
  expect(lb_title.string).toBe(title);
  const risen = (rows.dataProvider as AttrChange[]).filter(({ leftAttr, rightAttr }) => rightAttr > leftAttr);
  await waitAndTap("点击空白处关闭");
  return risen.map(({ name }) => name);
}

test("a dog called with chips is lined up, hands its level on, and the team is found so the next time", async () => {
  const places = () => [DALMATIAN, BEAGLE].map((one) => hero(one).pos ?? 0);
  await waitAndTap("英雄", "宠物", "斑点守卫");
  expect(UIMgr.Ins.isOpenAndShowed("HeroGetView")).toBe(true);
  await waitAndTap("确 定", "btn_close", "布阵", "比格博士+3", "下 阵", "直接下阵");
  scroll();
  await waitAndTap("斑点守卫");
  await until(() => places()[0] === 5);
  const place = (name: string) => at(screen("HeroFormationView").find(name)!);
  const { x, y } = place("pos1");
  drag(place("pos5"), x - place("pos5").x, y - place("pos5").y);
  await until(() => places()[0] === 1);

  const levels = () => [DALMATIAN, BEAGLE].map((one) => hero(one).level);
  const [low, high] = levels();
  await waitAndTap("斑点守卫", "比格博士+3", "继 承");
  await until(() => places()[1] === 1);
  expect([places()[0], levels()]).toEqual([0, [high, low]]);
  const left = HeroModule.Ins.getUuid2BattlePosMap();
  await logInAgain(isReady);
  expect(HeroModule.Ins.getUuid2BattlePosMap()).toEqual(left);
});

test("a dog grows to its gate and through it, awakens and wins a star; another dresses up", async () => {
  const { level, code } = hero(RETRIEVER);
  await waitAndTap("英雄", "金毛射手+4", "培养", "全部属性", "基础属性", "升4级");
  await until(() => hero(RETRIEVER).level === level! + 4);
  await waitAndTap("进 阶", "升 阶");
  expect(await celebrate("升阶成功")).toContain("等级上限：");
  await waitAndTap("升星", "觉 醒");
  expect(await celebrate("觉醒成功")).toContain("攻击：");
  // Its own chips don't do.
  await waitAndTap("upStarBtn", "使 用", "点击空白区域关闭", "upStarBtn");
  expect(await celebrate("升星成功")).toContain("星级：");
  expect(hero(RETRIEVER).code).toBe(code! + 1);

  const VIKING = "model/1002_a/1002_a";
  await waitAndTap("btn_close", "哈士奇斧王+4", "培养", "衣柜", "维京斧王", "装 扮");
  await until(() => hero(HUSKY).dermaCode);
  await waitAndTap("btn_close");
  expect(looks("HeroQuickTrainView")).toEqual([VIKING]);
  await waitAndTap("btn_close", "布阵");
  expect(looks("HeroFormationView")[hero(HUSKY).pos! - 1]).toBe(VIKING);
});

test("a void dog finds a partner and leaves it; others are transformed, choose a talent and unfold their potential", async () => {
  await waitAndTap("英雄", "宠物");
  scroll();
  await waitAndTap("暗影灵缇", "羁绊", "可卡将军", "虚空绑定", "确 定");
  expect(await celebrate("羁绊达成")).toContain("攻击：");
  expect(hero(GREYHOUND).boundHeroUuid).toBe(hero(COCKER).uuid);
  await waitAndTap("解除绑定", "btn_ok", "btn_confirm");
  expect(await celebrate("解除羁绊")).toEqual([]);
  expect(hero(GREYHOUND).boundHeroUuid).toBeFalsy();

  await waitAndTap("btn_close", "btn_close", "杜宾魔术师", "upStarBtn");
  await celebrate("升星成功");
  expect(screen("HeroQuickTrainView").find("btn_talent")!.activeInHierarchy).toBe(true);
  await waitAndTap("btn_transform", "选择狗将", "改造0级", "加速", "使 用", "btn_transform");
  expect(await celebrate("头部改造.Ⅰ阶段")).toContain("攻击：");
  expect(hero(DOBERMAN).transformLevel).toBe(1);
  const talents = () => [...hero(JACK).transformBuffList!];
  const before = talents();
  await waitAndTap("选择狗将", "改造29级", "天赋", "疾风四肢");
  await until(() => talents().length > before.length);

  await waitAndTap("btn_close", "btn_close", "btn_close", "可卡将军", "潜能", "培养十次", "突 破", "upgradeBtn");
  expect(await celebrate("突破成功")).toContain("攻击上限：");
  expect(hero(COCKER).fosterLevel).toBe(2);
  const left = structuredClone([...HeroModule.Ins.heroList]);
  await logInAgain(isReady);
  expect([...HeroModule.Ins.heroList]).toEqual(left);
});
