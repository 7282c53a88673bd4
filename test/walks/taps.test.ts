import { expect, test, vi } from "vitest";
import { BaseItem } from "@/component/ui/item/BaseItem";
import type { Attribute, Triple } from "@/config/table";
import { UIMgr } from "@/core/manager/UIMgr";
import { TooltipMgr } from "@/core/tooltip/TooltipMgr";
import { fetchTexture } from "@/engine/assets";
import { EarlyTaps } from "@/engine/EarlyTaps";
import { ScrollView } from "@/engine/components/ScrollView";
import { type Node, NodeEvent } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { TouchDispatcher } from "@/engine/Touch";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { BattleFormationModule } from "@/module/battleFormation/BattleFormationModule";
import type { HeroFormationView } from "@/module/hero/HeroFormationView";
import { HeroMainViewItem } from "@/module/hero/items/HeroMainViewItem";
import { HeroModule } from "@/module/hero/HeroModule";
import { ShopModule } from "@/module/shop/ShopModule";
import { ShopUIItem } from "@/module/shop/ShopUIItem";
import { SummonerModule } from "@/module/summoner/SummonerModule";
import { PopAttrMgr } from "@/module/popAttr/PopAttrMgr";
import { EAttrType_Battle_Enum as Attr } from "@/proxy/proto/BattleProto";
import { EquipProxy } from "@/proxy/proxy/EquipProxy";
import { SummonerProxy } from "@/proxy/proxy/SummonerProxy";
import { onScreen, until } from "../support/client";
import { answered, closeReward, holdAnswers, settled, startGame, waitAndTap } from "../support/game";
import { openScreen } from "../support/screens";
import { at, drag, step, tap, tapAtTime } from "../support/scene";
import { tryTap } from "../support/walk";

const game = startGame("demo", () => HeroModule.Ins.heroList.length);

test("a second tap pays for nothing, neither before the answer nor before what that brought can be seen", async () => {
  await waitAndTap("英雄", "row");
  const { level } = SummonerModule.Ins;
  const button = UIMgr.Ins.getView("SummonerMainPanel")!.root.find("upLevelBtn")!;
  // As on most buttons.
  button.getComponent(GameButton)!.isTappedInRow = false;
  tap(button);
  tap(button);
  await until(() => SummonerModule.Ins.level > level);
  const asked = vi.spyOn(SummonerProxy.Ins, "UpGradeSummonerRequest");
  tap(button);
  step(0.3);
  tap(button);
  expect([SummonerModule.Ins.level, asked.mock.calls]).toEqual([level + 1, []]);
  step(0.2);
  tap(button);
  await until(() => SummonerModule.Ins.level === level + 2);
});

test("levels come as fast as one taps in a row, but a double tap brings one", async () => {
  await waitAndTap("英雄", "row");
  const button = UIMgr.Ins.getView("SummonerMainPanel")!.root.find("upLevelBtn")!;
  const place = at(button);
  const { level } = SummonerModule.Ins;
  const pricesLeft = (): Triple[] => (SummonerModule.Ins.level < level + 2 ? [[1, 2, 1]] : []);
  vi.spyOn(SummonerModule.Ins, "nextCosts", "get").mockImplementation(pricesLeft);
  let now = performance.now();
  vi.spyOn(performance, "now").mockImplementation(() => now);
  const gained: number[] = [];
  for (const pause of [0, 100, 150]) {
    now += pause;
    tapAtTime(button, now);
    await answered();
    gained.push(SummonerModule.Ins.level - level);
  }
  expect(gained).toEqual([1, 1, 2]);
  // After the last level, something else stands there.
  expect([300, 450].map((pause) => EarlyTaps.Ins.isTooEarly(place, now + pause))).toEqual([true, false]);
});

test.each([
  ["QualifyingMainView", "btn_match"],
  ["GuildTranscriptMainView", "challenge_btn"],
])("in %s, a tap too many on a result that has just closed uses up no other challenge", async (screen, name) => {
  await openScreen(screen, until);
  const button = UIMgr.Ins.getView(screen)!.root.find(name)!;
  await settled();
  await openScreen("BattleResultView", until);
  const started = vi.fn();
  button.getComponent(GameButton)!.addListener(BtnEventType.OnTouchTap, started);
  UIMgr.Ins.close("BattleResultView", true);
  const closedAt = performance.now();
  tapAtTime(button, closedAt + 300);
  expect(started).not.toHaveBeenCalled();
  tapAtTime(button, closedAt + 600);
  expect(started).toHaveBeenCalled();
});

test("a second tap pays for nothing either if another screen has been open before the answer", async () => {
  await waitAndTap("英雄", "row");
  const button = UIMgr.Ins.getView("SummonerMainPanel")!.root.find("upLevelBtn")!;
  const asked = vi.spyOn(SummonerProxy.Ins, "UpGradeSummonerRequest");
  const letThrough = holdAnswers();
  tap(button);
  await until(() => tryTap("cell") && UIMgr.Ins.isOpen("TouchGoldView"));
  await onScreen("TouchGoldView");
  UIMgr.Ins.close("TouchGoldView", true);
  // A tap on what has just been uncovered is ignored anyway.
  await new Promise((done) => setTimeout(done, 500));
  letThrough();
  tap(button);
  expect(asked).toHaveBeenCalledOnce();
});

const turnTo = async (page: string): Promise<void> => {
  await until(() => tryTap(page));
  // A tap on what has just come into sight is ignored anyway.
  await new Promise((done) => setTimeout(done, 500));
  step();
};

test("a button that waits for its answer leaves its place to another page's, but isn't paid twice", async () => {
  await waitAndTap("英雄", "row");
  const { root } = UIMgr.Ins.getView("SummonerMainPanel")!;
  const button = root.find("upLevelBtn")!;
  const place = at(button);
  const asked = vi.spyOn(SummonerProxy.Ins, "UpGradeSummonerRequest");
  const letThrough = holdAnswers();
  tap(button);
  await turnTo("训练手册");
  const heard = vi.fn();
  const others = root.getComponentsInChildren(GameButton).filter(({ node }) => node.activeInHierarchy && node.hit(place));
  for (const { node } of others) node.on(NodeEvent.TouchEnd, heard);
  tap(place);
  expect(heard).toHaveBeenCalledOnce();
  await turnTo("培 养");
  letThrough();
  tap(button);
  expect(asked).toHaveBeenCalledOnce();
});

test("a second tap doesn't hit what the answer has put in the button's place, even after a look at another page", async () => {
  await openScreen("HeroQuickTrainView", until);
  const [hero] = HeroModule.Ins.getOnPosHerosInfo();
  EquipProxy.Ins.OneKeyRollBackEquipRequest({ heroUuid: hero!.uuid });
  await closeReward();
  await turnTo("装备");
  const { root } = UIMgr.Ins.getView("HeroQuickTrainView")!;
  const place = at(root.find("upLevelBtn")!, -100);
  const letThrough = holdAnswers();
  tap(place);
  await turnTo("培养");
  await turnTo("装备");
  letThrough();
  step();
  expect(root.find("oneKeyRebornBtn")!.hit(place)).toBe(true);
  tap(place);
  expect(UIMgr.Ins.isOpen("HeroEquipResetPanel")).toBe(false);
});

test("a tab leads back to its page while that still waits for its answer", async () => {
  await waitAndTap("btn_left_bottom", "排行榜");
  await answered();
  holdAnswers();
  await turnTo("战力");
  await turnTo("关卡");
  expect(tryTap("战力")).toBe(true);
});

test("a slow answer about one purchase doesn't keep the player from the next one, and no purchase is swallowed", async () => {
  await openScreen("ShopRefreshView", until);
  await settled();
  const goods = UIMgr.Ins.getView("ShopRefreshView")!.root.getComponentsInChildren(ShopUIItem);
  const [first, next] = goods.filter(({ data }) => ShopModule.Ins.getMaxNum(data.alterOptiId) > 1);
  const { shopType, alterOptiId, grid } = next!.data;
  const letThrough = holdAnswers();
  const buy = async ({ ui }: ShopUIItem): Promise<void> => {
    tap(ui.node_purchase.node);
    await onScreen("ShopBuyNumView");
    // A tap on what has just come into sight is ignored anyway.
    await new Promise((done) => setTimeout(done, 500));
    expect(tryTap("btn_buy")).toBe(true);
  };
  const isOver = (): boolean => !UIMgr.Ins.isOpen("ShopBuyNumView");
  await buy(first!);
  await until(isOver);
  await buy(next!);
  await until(isOver);
  await buy(next!);
  step(1);
  expect(isOver()).toBe(false);
  letThrough();
  await until(() => {
    UIMgr.Ins.close("CommonRewardView", true);
    tryTap("btn_buy");
    return ShopModule.Ins.getPurchasedNum(shopType, alterOptiId, grid) === 2;
  });
});

test.each([
  ["is still sliding in", 0],
  ["has only waited for its pictures", 600],
])("a quick tap doesn't hit a screen that %s", async (_, loading) => {
  let isPreloaded = false;
  UIMgr.Ins.preload("HeroMainView", () => (isPreloaded = true));
  await until(() => isPreloaded);
  await settled();
  let now = performance.now() + 1000;
  vi.spyOn(performance, "now").mockImplementation(() => now);
  let load = (): void => {};
  const coming = new Promise<void>((done) => (load = done));
  fetchTexture.value = () => coming;
  tapAtTime(UIMgr.Ins.getView("MainView")!.root.find("hero")!, now - 60);
  await until(() => UIMgr.Ins.getView("HeroMainView")?.isInit);
  now += loading;
  load();
  await until(() => at(UIMgr.Ins.getView("HeroMainView")!.root).x > -720);
  fetchTexture.reset();
  const trainer = { x: 0, y: 458 };
  tapAtTime(trainer, now + 30);
  step(0.3);
  expect(UIMgr.Ins.isOpen("SummonerMainPanel")).toBe(false);
  tapAtTime(trainer, now + 300);
  step(0.3);
  expect(UIMgr.Ins.isOpen("SummonerMainPanel")).toBe(true);
});

test.each([
  ["btn_left_bottom", "LEFT"],
  ["right3Btn", "more_list"],
])("a double tap on %s unfolds a list of the main screen, and doesn't fold it again", async (button, list) => {
  await settled();
  const { root } = UIMgr.Ins.getView("HangUpView")!;
  const now = performance.now();
  for (const later of [0, 150]) tapAtTime(root.find(button)!, now + later);
  step(1);
  expect(root.find(list)!.active).toBe(true);
});

test("what a level has brought goes with the screen that it rises over", async () => {
  await openScreen("HeroMainView", until);
  const { root } = UIMgr.Ins.getView("HeroMainView")!;
  const gains = () => Stage.Ins.scene!.find("attrTip")?.activeInHierarchy;
  PopAttrMgr.Ins.showGains([], [[Attr.Atk, 50_000]], root.find("list")!);
  expect(gains()).toBe(true);
  UIMgr.Ins.close("HeroMainView", true);
  await until(() => !root.activeInHierarchy);
  expect(gains()).toBeFalsy();
});

test("what levels in a row have brought is shown whole, and gone soon after the last one", async () => {
  await openScreen("HeroMainView", until);
  const over = UIMgr.Ins.getView("HeroMainView")!.root.find("list")!;
  const gains: Attribute[] = [Attr.Atk, Attr.Life, Attr.Defence].map((type) => [type, 50_000]);
  const lines = (): number => {
    const labels = Stage.Ins.scene!.getComponentsInChildren(GameLabel).filter(({ node }) => node.name === "attrTip");
    return new Set(labels.map(({ string }) => string)).size;
  };
  vi.spyOn(TimeMgr.Ins, "realTime", "get").mockImplementation(() => TimeMgr.Ins.timestamp);
  for (let level = 0; level < 10; level++) {
    PopAttrMgr.Ins.showGains([], gains, over);
    step(0.2);
  }
  expect(lines()).toBe(3);
  step(1.5);
  expect(lines()).toBe(0);
  // Heroes raised one after the other each show their own. The first one's are over by the time that the last one's have begun.
  const cards = over.getComponentsInChildren(HeroMainViewItem).slice(0, 3);
  for (const [i, { node }] of cards.entries()) {
    PopAttrMgr.Ins.showGains([], gains.map(([type]) => [type, 10_000 * (i + 1)]), node);
    step(0.2);
  }
  step(0.7);
  expect(lines()).toBe(6);
});

test("a double tap on a hero puts one on the team, and nothing is refused", async () => {
  await openScreen("HeroFormationView", until);
  const view = UIMgr.Ins.getView("HeroFormationView") as HeroFormationView;
  view.changeTeam(1);
  const size = (): number => BattleFormationModule.Ins.getTeamFormationHeroInfoList(1).length;
  const before = size();
  const place = at(view.ui.heroList.getItemByIndex(before + 2)!);
  tap(place);
  tap(place);
  await until(() => size() > before);
  tap(place);
  await answered();
  expect([size(), game.notices]).toEqual([before + 1, []]);
});

test("the mouse reaches through what covers the whole game and lets touches through", async () => {
  await openScreen("BagView", until);
  const { root } = UIMgr.Ins.getView("BagView")!;
  const list = root.getComponentsInChildren(ScrollView).find((one) => one.getMaxScrollOffset().y > 50)!;
  TooltipMgr.Ins.show({ text: "?" });
  step(1);
  TouchDispatcher.Ins.wheel(at(list.node), { x: 0, y: 50 });
  expect(list.offsetY).toBe(50);
  const button = root.find("kind")!;
  expect([at(button), at(root.find("gp_detail")!, 120, -90)].map((point) => TouchDispatcher.Ins.cursor(point))).toEqual(["pointer", ""]);
});

const firstItem = (screen: string): Node | undefined => {
  const items = UIMgr.Ins.getView(screen)!.root.getComponentsInChildren(BaseItem);
  return items.find(({ node, touchEnable }) => touchEnable && node.activeInHierarchy)?.node;
};

test.each(["MailDetailPanel", "CommonStageInfoView", "GuildWarResultView", "ItemSimpleDetailView_Box"])(
  "%s says what a thing to get is once that is tapped",
  async (screen) => {
    await openScreen(screen, until);
    await until(() => firstItem(screen));
    step(1);
    const before = UIMgr.Ins.shownNames;
    tap(firstItem(screen)!);
    await until(() => UIMgr.Ins.shownNames.length > before.length);
    expect(UIMgr.Ins.shownNames.at(-1)).toMatch("ItemSimpleDetailView");
  },
);

test("a list of rewards that is pulled by one of them scrolls, and opens nothing", async () => {
  const screen = "QualifyingStageRewardView";
  await openScreen(screen, until);
  step(1);
  const list = UIMgr.Ins.getView(screen)!.root.getComponentInChildren(ScrollView)!;
  const [before, offset] = [UIMgr.Ins.shownNames, list.offsetY];
  drag(at(firstItem(screen)!), 0, 90);
  step(1);
  expect([list.offsetY > offset + 50, UIMgr.Ins.shownNames]).toEqual([true, before]);
});

test("who tapped as the connection broke is told that the step may be lost", async () => {
  await waitAndTap("英雄", "row");
  game.server.world.faults.cut = { after: 0, times: 1 };
  tap(UIMgr.Ins.getView("SummonerMainPanel")!.root.find("upLevelBtn")!);
  await until(() => UIMgr.Ins.isOpen("NetRecontentView"));
  await until(() => !UIMgr.Ins.isOpen("NetRecontentView") && game.notices.length);
  expect(game.notices).toEqual(["刚才断线了，上一步可能没有完成"]);
});
