import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import type { MessageClass } from "@/extension/socket/fields";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BagModule } from "@/module/bag/BagModule";
import { GuildModule } from "@/module/guild/GuildModule";
import { HeroArtifactModule } from "@/module/heroArtifact/HeroArtifactModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { stackOfCopy } from "@/module/common/stacks";
import { HeroTransformModule } from "@/module/heroTransform/HeroTransformModule";
import { type TransformMainView, TransformSubViewType } from "@/module/heroTransform/TransformMainView";
import { MagicalModule } from "@/module/magical/MagicalModule";
import { MagicalUpStarItemSelectPanelItem } from "@/module/magical/MaterialSelectPanel";
import { NoticeType } from "@/module/notice/NoticeType";
import { ToyTransformSelectViewItem } from "@/module/toyTransform/SelectViews";
import type { ToyTransformResetView } from "@/module/toyTransform/ToyTransformResetView";
import type { ToyTransformView } from "@/module/toyTransform/ToyTransformView";
import { currentTarget, ToyTarget, TreasureTarget } from "@/module/toyTransform/Targets";
import {
  HeroArtifactRollbackR_HeroArtifact_S2C, UpGradeHeroArtifactR_HeroArtifact_S2C, UpSectionHeroArtifactR_HeroArtifact_S2C,
} from "@/proxy/proto/HeroArtifactProto";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import { MagicalProxy } from "@/proxy/proxy/MagicalProxy";
import { ReformStep } from "@/rules/reform";
import { onScreen, until } from "../support/client";
import { closeReward, isDotLit, outcome, settled, startGame, triggerOn, waitAndTrigger } from "../support/game";
import { tryTap } from "../support/walk";

const [YOYO, COTTON, BALL] = [60000412, 33000003, 60000202];

const game = startGame("demo", () => HeroArtifactModule.Ins.artifactList.length && MagicalModule.Ins.uuid2MagicalMap.length);

const toys = () => HeroArtifactModule.Ins.artifactList;
const yoyo = (begun: boolean) => toys().find(({ code, level }) => code === YOYO && !!level === begun)!;
const cells = <T extends MagicalUpStarItemSelectPanelItem | ToyTransformSelectViewItem>(view: string, type: new () => T): T[] =>
  UIMgr.Ins.getView(view)!.root.getComponentsInChildren(type);

test("a toy leaves its stack for its first level, breaks through with others and gives all of it back", async () => {
  const { Ins } = HeroArtifactModule;
  const [stack, before] = [yoyo(false), BagModule.Ins.getItemNumByID(COTTON)];
  Ins.curTransformToyUuid = yoyo(true).uuid!;
  const held = () => toys().reduce((sum, { num = 0 }) => sum + num, 0);
  const count = held();

  UIMgr.Ins.open("ToyTransformView", UILayerType.View);
  await onScreen("ToyTransformView");
  // Only what is confirmed counts.
  for (const button of ["btn_close", "btn_sure"]) {
    triggerOn("ToyTransformView", "btn_up");
    triggerOn("ToyTransformView", "btn_material");
    await onScreen("MagicTranSelectView");
    for (const { data } of cells("MagicTranSelectView", MagicalUpStarItemSelectPanelItem)) data.toggle();
    triggerOn("MagicTranSelectView", button);
    await until(() => !UIMgr.Ins.isOpen("MagicTranSelectView"));
  }
  expect(game.notices).toEqual(["请选择突破道具", "请选择突破道具"]);
  triggerOn("ToyTransformView", "btn_up");
  await onScreen("ToyTransformBreakView");
  expect(yoyo(true)).toMatchObject({ level: 20, sectionLevel: 2 });
  expect(held()).toBe(count - 2);
  UIMgr.Ins.close("ToyTransformBreakView", true);

  triggerOn("ToyTransformView", "btn_choose");
  await onScreen("ToyTransformSelectView");
  cells("ToyTransformSelectView", ToyTransformSelectViewItem).find(({ data }) => data.target.uuid === stack.uuid)!.data.choose();
  await waitAndTrigger("ToyDetailView", "btn_self");
  triggerOn("ToyTransformView", "btn_up");
  await until(() => currentTarget()?.level === 1);
  expect([Ins.getArtifact(stack.uuid)?.num ?? 0, currentTarget()!.uuid === stack.uuid]).toEqual([1, false]);

  UIMgr.Ins.open("ToyTransformResetView", UILayerType.View);
  await waitAndTrigger("ToyTransformResetView", "btn_item");
  await onScreen("ToyTransformSelectView");
  cells("ToyTransformSelectView", ToyTransformSelectViewItem).find(({ data }) => data.target.level === 20)!.data.choose();
  await waitAndTrigger("ToyDetailView", "btn_self");
  await until(() => UIMgr.Ins.getView("ToyTransformResetView")!.getElm("btn_reset")!.active);
  triggerOn("ToyTransformResetView", "btn_reset");
  await closeReward();
  expect(BagModule.Ins.getItemNumByID(COTTON)).toBe(before - 2 + 10 * 2 + 10 * 4);
  // With those that the demo account's toy had used up before.
  await until(() => held() === count + 2);
});

/** Presses a button whose answer is lost. */
async function lose(screen: string, button: string, of: MessageClass): Promise<void> {
  const { faults } = game.server.world;
  faults.cut = { after: 0, times: 1, of };
  triggerOn(screen, button);
  await until(() => !faults.cut!.times);
}

test.each([
  ["looks on", false],
  ["has left the screen", true],
])("who %s keeps the toy that left its stack though the answer was lost: the next tap would begin another one", async (_who, leaves) => {
  const changed = (): number => toys().filter(({ level }) => level).length;
  const before = changed();
  HeroArtifactModule.Ins.curTransformToyUuid = yoyo(false).uuid!;
  UIMgr.Ins.open("ToyTransformView", UILayerType.View);
  await onScreen("ToyTransformView");
  await lose("ToyTransformView", "btn_up", UpGradeHeroArtifactR_HeroArtifact_S2C);
  if (leaves) UIMgr.Ins.close("ToyTransformView", true);
  await until(() => changed() > before);
  await settled();
  if (leaves) UIMgr.Ins.open("ToyTransformView", UILayerType.View);
  await onScreen("ToyTransformView");
  triggerOn("ToyTransformView", "btn_up");
  await until(() => currentTarget()?.level === 2);
  expect(changed()).toBe(before + 1);
});

test("the next step shows though the result of a break was left as it loaded", async () => {
  HeroArtifactModule.Ins.curTransformToyUuid = yoyo(true).uuid!;
  UIMgr.Ins.open("ToyTransformView", UILayerType.View);
  await onScreen("ToyTransformView");
  triggerOn("ToyTransformView", "btn_material");
  await onScreen("MagicTranSelectView");
  for (const { data } of cells("MagicTranSelectView", MagicalUpStarItemSelectPanelItem)) data.toggle();
  triggerOn("MagicTranSelectView", "btn_sure");
  const { ui } = UIMgr.Ins.getView<ToyTransformView>("ToyTransformView")!;
  triggerOn("ToyTransformView", "btn_up");
  await until(() => UIMgr.Ins.isOpen("ToyTransformBreakView"));
  UIMgr.Ins.goBack(UIMgr.Ins.getView("ToyTransformBreakView")!);
  await until(() => ui.lb_step.string === "玩具改造");
});

test("a break and a reset whose answers were lost are seen once the game is back", async () => {
  const { uuid } = yoyo(true);
  HeroArtifactModule.Ins.curTransformToyUuid = uuid!;
  const view = UIMgr.Ins.open<ToyTransformView>("ToyTransformView", UILayerType.View);
  await waitAndTrigger("ToyTransformView", "btn_material");
  await onScreen("MagicTranSelectView");
  for (const { data } of cells("MagicTranSelectView", MagicalUpStarItemSelectPanelItem)) data.toggle();
  triggerOn("MagicTranSelectView", "btn_sure");
  await lose("ToyTransformView", "btn_up", UpSectionHeroArtifactR_HeroArtifact_S2C);
  await until(() => view.ui.lb_step.string === "玩具改造");
  triggerOn("ToyTransformView", "btn_up");
  await until(() => yoyo(true).level === 21);

  const reset = UIMgr.Ins.open<ToyTransformResetView>("ToyTransformResetView", UILayerType.View);
  await onScreen("ToyTransformResetView");
  reset["show"](new ToyTarget(yoyo(true)), []);
  await lose("ToyTransformResetView", "btn_reset", HeroArtifactRollbackR_HeroArtifact_S2C);
  await until(() => !reset["target"]);
  expect(game.notices).toEqual([]);
});

test("the server takes only what a break asks for, of toys that nobody wears or has changed", async () => {
  const { uuid } = yoyo(true);
  const [balls, others] = [toys().find(({ code }) => code === BALL)!, toys().find(({ code }) => code === BALL - 1)!];
  const wrong = [[], [{ uuid: balls.uuid, num: 1 }], [{ uuid: others.uuid, num: 2 }], [{ uuid: balls.uuid, num: 3 }], [{ uuid, num: 2 }]];
  for (const uuidInfos of wrong) await outcome(HeroArtifactProxy.Ins.UpSectionHeroArtifactRequest({ uuid, uuidInfos }));
  expect(yoyo(true).sectionLevel).toBe(1);
  await outcome(HeroArtifactProxy.Ins.UpGradeHeroArtifactRequest({ uuid }));
  expect(yoyo(true).level).toBe(20);
  const heroUuid = HeroModule.Ins.uuidListOnPos.find((one) => one && !HeroArtifactModule.Ins.getHeroArtifact(one))!;
  await outcome(HeroArtifactProxy.Ins.HeroArtifactPutOnRequest({ uuid: balls.uuid, heroUuid }));
  const uuidInfos = toys().flatMap(({ code, uuid }) => (code === BALL ? [{ uuid, num: 1 }] : []));
  await outcome(HeroArtifactProxy.Ins.UpSectionHeroArtifactRequest({ uuid, uuidInfos }));
  expect([uuidInfos.length, yoyo(true).sectionLevel]).toEqual([2, 1]);
  expect(new ToyTarget(yoyo(true)).materials.map(({ lock }) => lock)).toEqual([undefined, "当前玩具已穿戴"]);
});

test("what transforming brings a toy makes its wearer stronger", async () => {
  const heroUuid = HeroModule.Ins.uuidListOnPos.find((one) => one && !HeroArtifactModule.Ins.getHeroArtifact(one))!;
  const power = async (uuid: string | undefined): Promise<number> => {
    const before = HeroModule.Ins.getHero(heroUuid)!.fightCap!;
    await outcome(HeroArtifactProxy.Ins.HeroArtifactPutOnRequest({ uuid, heroUuid }));
    await until(() => HeroModule.Ins.getHero(heroUuid)!.fightCap !== before);
    return HeroModule.Ins.getHero(heroUuid)!.fightCap!;
  };
  const plain = await power(yoyo(false).uuid);
  expect(await power(yoyo(true).uuid)).toBeGreaterThan(plain);
});

test.each([
  ["the break has been seen", "ToyTransformBreakView"],
  ["the player has left before", "ToyTransformView"],
])("a trained treasure goes into a break only after a question, and what it was fed with comes back once %s", async (_when, screen) => {
  const { Ins } = MagicalModule;
  const { uuid } = Ins.wearable.find(({ starLevel }) => starLevel === 5)!;
  const target = () => new TreasureTarget(Ins.getMagical(uuid)!);
  while (target().step === ReformStep.Level) await outcome(MagicalProxy.Ins.UpGradeReformMagicalRequest({ uuid }));
  const { copy } = target().materials[0]!;
  const eaten = stackOfCopy(copy);
  const scroll = () => [...Ins.uuid2MagicalMap.getValues(false)].find(({ code }) => code === 80000101)!;
  const { num } = scroll();
  await outcome(MagicalProxy.Ins.UpGradeMagicalRequest({ uuid: eaten, uuidInfo: [{ uuid: scroll().uuid, num: 5 }] }));

  Ins.curTransformMagicalUuid = uuid!;
  UIMgr.Ins.open("ToyTransformView", UILayerType.View);
  await waitAndTrigger("ToyTransformView", "btn_material");
  // Nobody is led away from the choice to train or wear one of them.
  await waitAndTrigger("MagicTranSelectView", "baseItemNode");
  await onScreen("MagicalDetailPanel");
  const offered = ["upBtn", "goWearBtn"].filter((button) => UIMgr.Ins.getView("MagicalDetailPanel")!.getElm(button)!.active);
  expect(offered).toEqual([]);
  UIMgr.Ins.close("MagicalDetailPanel", true);
  cells("MagicTranSelectView", MagicalUpStarItemSelectPanelItem).find(({ data }) => data.copy === copy)!.data.toggle();
  triggerOn("MagicTranSelectView", "btn_sure");
  triggerOn("ToyTransformView", "btn_up");
  await waitAndTrigger("CommonTipsDialog", "btn_confirm");
  await until(() => target().stage);
  expect([scroll().num, Ins.getMagical(eaten), target().stage]).toEqual([num, undefined, 1]);
  await onScreen(screen);
  UIMgr.Ins.close(screen, true);
  await until(() => UIMgr.Ins.isOpen("CommonRewardView"));
});

test("the hint follows the toy that is being transformed, for members of a guild", () => {
  const hint = (): boolean => isDotLit(NoticeType.ToyTransform);
  GuildModule.Ins.guildUpdate({});
  expect(hint()).toBe(false);
  GuildModule.Ins.guildUpdate({ playerGuild: { guildId: 1 } });
  expect(hint()).toBe(true);
  HeroArtifactModule.Ins.curTransformToyUuid = yoyo(true).uuid!;
  expect(hint()).toBe(true);
  HeroArtifactModule.Ins.updateArtifactByList([{ ...toys().find(({ code }) => code === BALL)!, num: 1 }]);
  expect(hint()).toBe(false);
});

test.each([["玩具", TransformSubViewType.HeroTransform], ["狗将", TransformSubViewType.ToyTransform]])(
  "while a break is shown, the tab %s doesn't lead away from it",
  async (tab, subViewType) => {
    HeroArtifactModule.Ins.curTransformToyUuid = yoyo(true).uuid!;
    UIMgr.Ins.open("TransformMainView", UILayerType.View, { subViewType });
    await onScreen("TransformMainView");
    await settled();
    const { root, ui: { tabBar } } = UIMgr.Ins.getView<TransformMainView>("TransformMainView")!;
    const blocker = root.find("blocker")!;
    const tabAfter = (isBlocked: boolean): number => {
      blocker.active = isBlocked;
      tryTap(tab);
      return tabBar.currentIndex;
    };
    expect([true, false].map(tabAfter)).toEqual([subViewType, 1 - subViewType]);
  },
);

test("the hub begins with the toys while heroes can't be transformed yet", async () => {
  HeroTransformModule.Ins.checkIsOpenTransform = () => false;
  UIMgr.Ins.open("TransformMainView", UILayerType.View);
  await onScreen("TransformMainView");
  expect(UIMgr.Ins.getView<TransformMainView>("TransformMainView")!.ui.tabBar.currentIndex).toBe(TransformSubViewType.ToyTransform);
});
