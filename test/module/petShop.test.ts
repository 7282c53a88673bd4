import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { newUnlockResult, UnlockMgr } from "@/core/manager/UnlockMgr";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { TOGGLE } from "@/engine/components/Toggle";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { Outcome } from "@/extension/socket/SentRequest";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { RewardCell } from "@/module/common/CommonRewardBaseItem";
import { CommonRewardView } from "@/module/common/CommonRewardView";
import { BagModule } from "@/module/bag/BagModule";
import { GashaponConfig } from "@/module/gasha/GashaConfig";
import { GashaponDetailPanel } from "@/module/gasha/GashaponDetailPanel";
import { GashaponMainView } from "@/module/gasha/GashaponMainView";
import { GashaponModule } from "@/module/gasha/GashaponModule";
import type { HeroDataLoader } from "@/module/hero/HeroEntity";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { EColorType_Common_Enum as Color, EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { GashaponProxy } from "@/proxy/proxy/GashaponProxy";
import { DAY } from "@/rules/serverZone";
import { changeHoldings } from "../../server/Player";
import { onScreen, until } from "../support/client";
import { answered, diamonds, outcome, startGame, triggerOn, waitAndTrigger } from "../support/game";
import { at } from "../support/scene";

const [PLAIN, FINE] = [30000101, 30000102];
const game = startGame(
  "demo", undefined, ({ world: { demo } }) => changeHoldings(demo, { items: { ...demo.holdings.items, [PLAIN]: 10 } }),
);

test("who skips the animation beside what came out skips it in the shop, too", async () => {
  const shop = UIMgr.Ins.open(GashaponMainView, UILayerType.View);
  await waitAndTrigger("GashaponMainView", "btn_once");
  await onScreen(CommonRewardView);
  expect(shop.ui.togg_skip.isOn).toBe(false);
  const { togg_btn_node: toggle } = UIMgr.Ins.getView(CommonRewardView)!.ui;
  toggle.isChecked = true;
  toggle.node.emit(TOGGLE, toggle);
  expect(shop.ui.togg_skip.isOn).toBe(true);
});

test("drawn again beside what came out, the next capsule is seen to come", async () => {
  const shop = UIMgr.Ins.open(GashaponMainView, UILayerType.View);
  await waitAndTrigger("GashaponMainView", "btn_once");
  await onScreen(CommonRewardView);
  // A new dog presents itself until somebody taps.
  await until(() => !UIMgr.Ins.getView(CommonRewardView)!.ui.block_node.active || void UIMgr.Ins.close("HeroGetView"));
  const button = at(shop.ui.btn_once.node);
  triggerOn("CommonRewardView", "sure_btn");
  await until(() => shop.ui.capsule.node.active && shop.ui.capsule.node.scaleX > 0.5);
  expect(at(shop.ui.btn_once.node)).toEqual(button);
  expect(UIMgr.Ins.isOpen(CommonRewardView)).toBe(false);
  await onScreen(CommonRewardView);
});

test("who taps both draws at once makes one, and sees what it brings", async () => {
  UIMgr.Ins.open(GashaponMainView, UILayerType.View);
  await waitAndTrigger("GashaponMainView", "btn_once");
  triggerOn("GashaponMainView", "btn_ten");
  await onScreen(CommonRewardView);
  await answered();
  expect(UIMgr.Ins.getView(CommonRewardView)!.ui.list.dataProvider).toHaveLength(1);
});

test("the preview has every dog of the pool, also one that is better than red", async () => {
  const shownDogs = async (): Promise<HeroDataLoader[]> => {
    const view = UIMgr.Ins.open(GashaponDetailPanel, UILayerType.View, GashaponDetailPanel.demo);
    await onScreen(GashaponDetailPanel);
    return view.ui.list.dataProvider.flatMap(({ heroes }) => heroes);
  };
  const dogs = await shownDogs();
  const colour = vi.spyOn(dogs.at(-1)!.config!, "color", "get").mockReturnValue(Color.EColorTypeLegend);
  UIMgr.Ins.close(GashaponDetailPanel, true);
  const dogsWithLegend = await shownDogs();
  colour.mockRestore();
  expect(dogsWithLegend).toHaveLength(dogs.length);
});

test("the toy shop stays closed until the player has come so far", async () => {
  UIMgr.Ins.open(GashaponMainView, UILayerType.View);
  const lock = vi.spyOn(UnlockMgr.Ins, "checkPass").mockReturnValue({ ...newUnlockResult(), allow: false });
  await waitAndTrigger("GashaponMainView", "btn_toy");
  expect(UIMgr.Ins.isOpen("ToyMakerView")).toBe(false);
  lock.mockRestore();
  triggerOn("GashaponMainView", "btn_toy");
  expect(UIMgr.Ins.isOpen("ToyMakerView")).toBe(true);
});

test("who comes back from the toy shop hears the pet shop's music until it closes, too", async () => {
  UIMgr.Ins.open(GashaponMainView, UILayerType.View);
  await waitAndTrigger("GashaponMainView", "btn_toy");
  await onScreen("ToyMakerView");
  const music = vi.spyOn(AudioMgr.Ins, "playBgm");
  for (const shop of ["ToyMakerView", "GashaponMainView"]) {
    expect(music).not.toHaveBeenCalled();
    UIMgr.Ins.close(shop, true);
  }
  expect(music).toHaveBeenCalledTimes(1);
});

test("the way to the toy shop has its red dot also after a look into that", async () => {
  const hasDot = (): boolean => !!UIMgr.Ins.getView(GashaponMainView)!.getElm("btn_toy")!.find("notice_img_obj");
  UIMgr.Ins.open(GashaponMainView, UILayerType.View);
  await onScreen(GashaponMainView);
  await until(hasDot);
  triggerOn("GashaponMainView", "btn_toy");
  await onScreen("ToyMakerView");
  UIMgr.Ins.close("ToyMakerView", true);
  await until(hasDot, 10);
});

test("each recruited dog is there, or marked as shards", async () => {
  const heroes = (): number => game.demo.holdings.heroes.length;
  const before = heroes();
  UIMgr.Ins.open(GashaponMainView, UILayerType.View);
  await waitAndTrigger("GashaponMainView", "btn_ten");
  await onScreen(CommonRewardView);
  const cells = UIMgr.Ins.getView(CommonRewardView)!.ui.list.dataProvider as RewardCell[];
  const dogs = cells.filter(({ entityLoader }) => entityLoader.type === Entity.EEntityTypeHero);
  expect(dogs.length).toBeGreaterThan(0);
  expect(dogs.filter(({ isConverted }) => !isConverted)).toHaveLength(heroes() - before);
});

test("plain contracts draw by themselves, and the shop offers it only to who has some", async () => {
  const shop = UIMgr.Ins.open(GashaponMainView, UILayerType.View);
  await waitAndTrigger("GashaponMainView", "btn_kind");
  const { btn_kind, btn_ten } = shop.ui;
  expect(btn_ten.cost?.code).toBe(PLAIN);
  triggerOn("GashaponMainView", "btn_ten");
  await onScreen(CommonRewardView);
  expect(BagModule.Ins.getItemNumByID(PLAIN)).toBe(0);
  triggerOn("GashaponMainView", "btn_kind");
  expect([btn_ten.cost?.code === PLAIN, btn_kind.node.active]).toEqual([false, false]);
});

test("a free recruit waits with a dot, costs nothing, and comes again after three days", async () => {
  vi.spyOn(GashaponModule.Ins, "hasTicket").mockReturnValue(false);
  const isNoticed = (): boolean => NoticeMgr.Ins.isNoticeShow(NoticeType.gashapon1);
  const shop = UIMgr.Ins.open(GashaponMainView, UILayerType.View);
  await onScreen(GashaponMainView);
  const { btn_once, lb_free } = shop.ui;
  expect(btn_once.cost).toBeUndefined();
  await until(isNoticed);
  const before = diamonds();
  const price = (): number | undefined => btn_once.cost?.num;
  await waitAndTrigger("GashaponMainView", "btn_once");
  await onScreen(CommonRewardView);
  await until(() => price() && !isNoticed());
  expect(diamonds()).toBe(before);
  expect(lb_free.label!.string).toMatch(/^2天.+后免费$/);
  expect(await outcome(GashaponProxy.Ins.MakeGashaponRequest({ code: GashaponConfig.High.Once, isFree: true }))).toBe(Outcome.Refused);
  await game.passTime(3 * DAY);
  await until(() => !price() && isNoticed());
});

test("beside what ten recruits have brought the next one is still free", async () => {
  UIMgr.Ins.open(GashaponMainView, UILayerType.View);
  await waitAndTrigger("GashaponMainView", "btn_ten");
  await onScreen(CommonRewardView);
  const { block_node, sure_btn } = UIMgr.Ins.getView(CommonRewardView)!.ui;
  await until(() => !block_node.active || void UIMgr.Ins.close("HeroGetView"));
  const held = (): number[] => [diamonds(), BagModule.Ins.getItemNumByID(FINE)];
  const before = held();
  expect(sure_btn.costNum!.string).toBe("免费");
  triggerOn("CommonRewardView", "sure_btn");
  await until(() => !GashaponModule.Ins.isFree);
  await answered();
  expect(held()).toEqual(before);
});

test("an ad that was watched pays though the shop has closed", async () => {
  SDKMgr.Ins.dispatchEvent(SDKMgrEvents.AdWatchDone, { ad_position: "GashaponTimes" });
  await onScreen(CommonRewardView);
});

test("after an ad, the shop tells when the next one can be watched, and promises nothing now", async () => {
  SDKMgr.Ins.dispatchEvent(SDKMgrEvents.AdWatchDone, { ad_position: "GashaponTimes" });
  await onScreen(CommonRewardView);
  const shop = UIMgr.Ins.open(GashaponMainView, UILayerType.View);
  await onScreen(GashaponMainView);
  const { lb_ad1, lb_cd } = shop.ui.adv.ui;
  expect([lb_ad1, lb_cd].map(({ node }) => node.active)).toEqual([false, true]);
});
