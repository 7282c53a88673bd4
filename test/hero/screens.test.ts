import { expect, test, vi } from "vitest";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { AvatarLO, HeroLO } from "@/config/hero";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { BytesAsset } from "@/engine/assets";
import { Bundle } from "@/engine/Bundle";
import type { Node } from "@/engine/Node";
import { AudioPlayer } from "@/extension/audio/AudioPlayer";
import { List } from "@/extension/basecore/List";
import { GameLabel } from "@/extension/game/GameLabel";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BagModule } from "@/module/bag/BagModule";
import type { CommonRewardView } from "@/module/common/CommonRewardView";
import { GashaponMainView } from "@/module/gasha/GashaponMainView";
import { CommonHeroInfoDetailView } from "@/module/hero/CommonHeroInfoDetailView";
import { HeroBagView } from "@/module/hero/HeroBagView";
import { HeroMainView } from "@/module/hero/HeroMainView";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { HeroEquipMainView } from "@/module/heroEquip/HeroEquipMainView";
import { HeroModule } from "@/module/hero/HeroModule";
import { HeroQuickTrainSubViewType, HeroQuickTrainView } from "@/module/hero/HeroQuickTrainView";
import { HeroBagViewItem } from "@/module/hero/items/HeroBagViewItem";
import { HeroMainViewItem } from "@/module/hero/items/HeroMainViewItem";
import { HeroAttrDetailView } from "@/module/hero/views/HeroAttrDetailView";
import { HeroAwakeView } from "@/module/hero/views/HeroAwakeView";
import { HeroUpSectionView } from "@/module/hero/views/HeroUpSectionView";
import { growthOf, HeroUpStarSuccessView } from "@/module/hero/views/successViews";
import { HeroSkillAwakeDetailView } from "@/module/heroSkill/HeroSkillAwakeDetailView";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { SummonerMainPanel } from "@/module/summoner/SummonerMainPanel";
import { SummonerModule } from "@/module/summoner/SummonerModule";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { onScreen, until } from "../support/client";
import { startGame, trigger } from "../support/game";
import { at, drag, step, tap } from "../support/scene";

startGame("demo", () => HeroModule.Ins.heroList.length);

const openView = async <T extends object>(view: new () => T, data?: object): Promise<T & { root: Node }> => {
  UIMgr.Ins.open(view as never, UILayerType.View, data);
  await onScreen(view.name);
  return UIMgr.Ins.getView(view.name) as never;
};

test("chips that a dot tells of call a hero, who is introduced; two quick taps call only one", async () => {
  const isTold = (): boolean => NoticeMgr.Ins.isNoticeShow(NoticeType.Hero_Chip_Compound);
  await until(isTold);
  const bag = await openView(HeroBagView);
  await until(() => bag.root.getComponentsInChildren(HeroBagViewItem).length > 10);
  const cells = bag.root.getComponentsInChildren(HeroBagViewItem);
  expect(cells.map(({ data }) => !!data.heroInfo)).toEqual([false, ...Array(9).fill(true), false]);
  let sent = 0;
  const { CompoundRequest } = BagProxy.Ins;
  BagProxy.Ins.CompoundRequest = (...args) => (sent++, CompoundRequest.apply(BagProxy.Ins, args));
  trigger(cells[0]!.node);
  trigger(cells[0]!.node);
  await onScreen("HeroGetView");
  expect([sent, HeroModule.Ins.hasHeroBySubType(1004)]).toEqual([1, true]);
  await until(() => !isTold());
  UIMgr.Ins.close("HeroGetView", true);
});

test("a hero among rewards is introduced before the rest is shown, one who comes as chips isn't", async () => {
  TestProxy.Ins.AddRewardsRequest({
    rewards: JSON.stringify([[Entity.EEntityTypeHero, 41000301, 2], [Entity.EEntityTypeMoney, Currency.EPropertyTypeGold, 100]]),
  });
  await onScreen("HeroGetView");
  expect(UIMgr.Ins.isOpen("CommonRewardView")).toBe(true);
  UIMgr.Ins.close("HeroGetView", true);
  await until(() => (UIMgr.Ins.getView("CommonRewardView") as CommonRewardView).isClickMaskerToClose);
  expect(UIMgr.Ins.isOpen("HeroGetView")).toBe(false);
});

test("professions choose among the heroes, a bound void hero counts with its partner", async () => {
  const bag = await openView(HeroBagView);
  const professions = (): (number | undefined)[] => {
    const cells = bag.root.getComponentsInChildren(HeroBagViewItem).filter(({ data }) => data.heroInfo);
    return cells.map(({ data }) => HeroLO.get(data.heroInfo!.code!)?.profession);
  };
  await until(() => professions().length);
  const voidHero = HeroModule.Ins.getHeroBySubType(1011)!;
  const mage = HeroModule.Ins.getHeroBySubType(1005)!;
  HeroModule.Ins.addHero({ ...voidHero, boundHeroUuid: mage.uuid });
  (bag as unknown as HeroBagView)._updateTab(4);
  await until(() => professions().length === 3);
  expect(professions().sort()).toEqual([3, 4, 4]);
});

test("a hero goes through its section, stars up after awakening, and each success tells before and after", async () => {
  const heroList = HeroModule.Ins.getOnPosHerosInfo();
  const hero = HeroModule.Ins.getHeroBySubType(1002)!;
  const train = await openView(HeroQuickTrainView, { hero, heroList, subViewType: HeroQuickTrainSubViewType.UpLevel });
  await until(() => train.root.find("upLevelBtn")?.activeInHierarchy);
  trigger(train.root.find("upLevelBtn"));
  await onScreen("HeroUpSectionView");
  trigger(UIMgr.Ins.getView("HeroUpSectionView")!.root.find("upSectionButton"));
  await onScreen("HeroUpSectionSuccessView");
  const success = UIMgr.Ins.getView("HeroUpSectionSuccessView")!;
  expect(success.root.find("lb_right")!.activeInHierarchy).toBe(true);
  expect(success).toMatchObject({ isClickMaskerToClose: false });
  await until(() => (success as unknown as { isClickMaskerToClose: boolean }).isClickMaskerToClose);
  UIMgr.Ins.close("HeroUpSectionSuccessView", true);

  await openView(HeroQuickTrainView, { hero: HeroModule.Ins.getHeroBySubType(1001), heroList });
  await until(() => train.root.find("ColorCostBtn_awake")?.activeInHierarchy);
  trigger(train.root.find("ColorCostBtn_awake"));
  await onScreen("HeroAwakeSuccessView");
  UIMgr.Ins.close("HeroAwakeSuccessView", true);
  await until(() => train.root.find("upStarBtn")?.activeInHierarchy);
  trigger(train.root.find("upStarBtn"));
  await onScreen("HeroUpStarSuccessView");
});

test("a star that comes while the one before is celebrated stands beside it, and the hero on the ground", async () => {
  const celebrate = (code: number): HeroUpStarSuccessView =>
    UIMgr.Ins.open(HeroUpStarSuccessView, UILayerType.View, growthOf(1001, { code })());
  const view = celebrate(41000007);
  await onScreen("HeroUpStarSuccessView");
  const { stars, modelGroup } = view.ui;
  const { y } = modelGroup;
  await until(() => modelGroup.y > y);
  celebrate(41000009);
  await until(() => view.isClickMaskerToClose);
  const shownStars = stars.stars.filter(({ node }) => node.active);
  expect([modelGroup.y, ...shownStars.map(({ node }) => node.opacity)]).toEqual([y, ...shownStars.map(() => 255)]);
});

test("who can't pay for a section is shown where there is more", async () => {
  BagModule.Ins.updateItemInfo(new List());
  const view = await openView(HeroUpSectionView, { hero: HeroModule.Ins.getHeroBySubType(1002) });
  trigger(view.root.find("upSectionButton"));
  await onScreen("ItemDetailView");
});

test("the tip of a skill to awaken has its mark, and tells the section that it still waits for", async () => {
  const { root } = await openView(HeroAwakeView, { ...HeroModule.Ins.getHeroBySubType(1002), sectionLevel: 1 });
  trigger(root.find("skill"));
  await onScreen("HeroSkillAwakeDetailView");
  const { ui: { lb_unlock }, root: tip } = UIMgr.Ins.getView(HeroSkillAwakeDetailView)!;
  expect([lb_unlock.node, tip.find("awakeShow")!].map((mark) => mark.activeInHierarchy)).toEqual([true, true]);
  expect(lb_unlock.string).toBe("升至第2阶可解锁该技能");
});

test("the trainer, first of the team's list, rises from there", async () => {
  const main = await openView(HeroMainView);
  const rows = (): HeroMainViewItem[] => main.root.getComponentsInChildren(HeroMainViewItem);
  await until(() => rows().length > 3);
  const { level } = SummonerModule.Ins;
  trigger(rows()[0]!.ui.btn_up.node);
  await until(() => rows()[0]!.ui.lb_level.string === `Lv.${level + 1}`);
});

const LOCKS = { HeroMainView, SummonerMainPanel, HeroEquipMainView };
test.each(Object.entries(LOCKS))("a stage that is won meanwhile opens what waits for it: %s", async (_name, of) => {
  const { root } = await openView<object>(of);
  const isLocked = (): boolean =>
    root.getComponentsInChildren(GameLabel).some(({ string, node }) => node.activeInHierarchy && /\d关(解锁|开启)$/.test(string));
  const { challengeInfo } = HangUpModule.Ins;
  HangUpModule.Ins.updateChallengeInfo({ ...challengeInfo, sectionId: 2 });
  await until(isLocked);
  HangUpModule.Ins.updateChallengeInfo({ ...challengeInfo, sectionId: 900 });
  await until(() => !isLocked());
});

const WAYS = { skinBtn: SummonerMainPanel, fishTank: HeroEquipMainView, btn_toy: GashaponMainView };
test.each(Object.entries(WAYS))("a button is grey until what it leads to opens: %s", async (name, of) => {
  const { root } = await openView<object>(of);
  const button = (): CommonButtonComponent | null | undefined => root.find(name)?.getComponentInChildren(CommonButtonComponent);
  const isGrey = (): boolean => [BTN_COLOR.GRAY, BTN_COLOR.SMALL_GREY].some((grey) => grey === button()?.color);
  const { challengeInfo } = HangUpModule.Ins;
  HangUpModule.Ins.updateChallengeInfo({ ...challengeInfo, sectionId: 2 });
  await until(isGrey);
  HangUpModule.Ins.updateChallengeInfo({ ...challengeInfo, sectionId: 900 });
  await until(() => !isGrey());
});

test("an own hero's details show what it wears, and change none of it", async () => {
  const view = await openView(CommonHeroInfoDetailView, { hero: HeroModule.Ins.getHeroBySubType(1007) });
  (view as unknown as CommonHeroInfoDetailView).ui.tabBar.setIndex(HeroQuickTrainSubViewType.Equip);
  await until(() => ["equipItem4", "artifactItem"].every((item) => view.root.find(item)?.activeInHierarchy));
  trigger(view.root.find("toySlot"));
  await onScreen("ToyDetailView");
  expect(UIMgr.Ins.getView("ToyDetailView")!.root.find("buttons")!.activeInHierarchy).toBe(false);
});

test("a tap closes the list of a hero's attributes, but not one that only stops it", async () => {
  const { root } = await openView(HeroAttrDetailView, { hero: HeroModule.Ins.getHeroBySubType(1001) });
  const list = root.find("specials")!;
  step(1);
  drag(at(list), 0, 200);
  const isOpen = [0, 5].map((seconds) => {
    step(seconds);
    tap(list);
    step(0.5);
    return UIMgr.Ins.isOpen("HeroAttrDetailView");
  });
  expect(isOpen).toEqual([true, false]);
});

test("a dog that is touched shows what it can do, one that is swiped away doesn't", async () => {
  const heroList = HeroModule.Ins.getOnPosHerosInfo();
  const { root } = await openView(HeroQuickTrainView, { hero: heroList[0], heroList });
  const dog = root.getComponentInChildren(RoleSpine)!;
  await until(() => dog.hasAnimation(ROLE_ACTION.GJ));
  const place = root.find("touchChangeNode")!.toWorld();
  drag(place, -100, 0);
  await until(() => dog.hasAnimation(ROLE_ACTION.GJ));
  expect(dog.action).toBe(ROLE_ACTION.DJ);
  tap(place);
  expect(dog.action).toBe(ROLE_ACTION.GJ);
});

test("a dog speaks when it's looked at and when it has grown, and all that any of them says is there", async () => {
  const play = vi.spyOn(AudioPlayer.prototype, "playPath");
  const hero = HeroModule.Ins.getHeroBySubType(1002)!;
  await openView(HeroQuickTrainView, { hero, heroList: HeroModule.Ins.getOnPosHerosInfo() });
  const { talks } = AvatarLO.get(1002)!;
  const said = () => play.mock.calls.filter(([path]) => talks!.some((line) => path === `voices/${line}`)).length;
  await until(() => said() === 1);
  HeroModule.Ins.addHero({ ...hero });
  HeroModule.Ins.addHero({ ...hero, fightCap: hero.fightCap! + 1 });
  await until(() => said() === 2);
  const species = AvatarLO.rows.filter(({ code }) => code > 1000 && code < 1100);
  const lines = species.flatMap((dog) => dog.talks ?? []);
  await Promise.all(lines.map((line) => Bundle.asset(`voices/${line}`, BytesAsset)));
  expect([species.filter((dog) => !dog.talks?.length), new Set(lines).size]).toEqual([[], lines.length]);
});
