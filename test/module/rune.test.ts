import { expect, test, vi } from "vitest";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BaseTabBarItem } from "@/component/ui/TabBarItemComponent";
import { RuneLO } from "@/config/equip";
import type { Attribute } from "@/config/table";
import { UIMgr } from "@/core/manager/UIMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { BagModule } from "@/module/bag/BagModule";
import { BattleFormationModule } from "@/module/battleFormation/BattleFormationModule";
import type { BattleFormationRuneSelectView } from "@/module/battleFormation/BattleFormationRuneSelectView";
import type { BattleFormationTeamHeroTrainView } from "@/module/battleFormation/BattleFormationTeamHeroTrainView";
import { changeTeamHero } from "@/module/battleFormation/teamGear";
import type { CommonRewardBaseItem } from "@/module/common/CommonRewardBaseItem";
import { CommonRewardPreviewView } from "@/module/common/CommonRewardPreviewView";
import { RewardList } from "@/module/common/entites/RewardList";
import { HeroModule } from "@/module/hero/HeroModule";
import type { HeroQuickTrainView } from "@/module/hero/HeroQuickTrainView";
import { HeroRuneSubView } from "@/module/rune/HeroRuneSubView";
import type { RuneReSolveView } from "@/module/rune/RuneReSolveView";
import { RuneModule, RuneModuleEventType } from "@/module/rune/RuneModule";
import type { RuneRow, RuneSelectView } from "@/module/rune/RuneSelectView";
import { RuneProxy } from "@/proxy/proxy/RuneProxy";
import { settle } from "../../server/settle";
import { onScreen, until } from "../support/client";
import {
  answered, closeReward, holdAnswers, reconnected, settled, startGame, trigger, triggerOn, waitAndTap, waitAndTrigger,
} from "../support/game";
import { tap } from "../support/scene";

const [FANG, FINE_FANG, DROP, BOLT, SUITS] = [70000101, 70000103, 70000502, 70000603, 13040000];

const game = startGame("demo", () => RuneModule.Ins.runeList.length);

const module = (): RuneModule => RuneModule.Ins;
/** One of the team that wears no runes. */
const bareHero = (): string => HeroModule.Ins.uuidListOnPos.find((uuid) => uuid && !module().getHeroRuneList(uuid).length)!;
const stackOf = (code: number): string => [...module().runeList].find((rune) => rune.code === code && !rune.heroUuid)!.uuid!;

test("a worn rune makes its hero stronger; a better one takes its place, and all go back", async () => {
  const heroUuid = bareHero();
  const power = (): number => HeroModule.Ins.getHero(heroUuid)!.fightCap!;
  const worn = (): (number | undefined)[] => [...module().getHeroRuneList(heroUuid)].map(({ code }) => code);
  const [plain, held] = [power(), module().getBagRuneNumByCode(FANG)];

  RuneProxy.Ins.PutOnRuneRequest({ uuid: stackOf(FANG), heroUuid, pos: 12 });
  await until(() => power() > plain);
  const first = power();
  RuneProxy.Ins.PutOnRuneRequest({ uuid: stackOf(FINE_FANG), heroUuid, pos: 12 });
  await until(() => power() > first);
  expect([worn(), module().getBagRuneNumByCode(FANG)]).toEqual([[FINE_FANG], held]);

  RuneProxy.Ins.PutOnRuneRequest({ uuid: stackOf(DROP), heroUuid, pos: 13 });
  RuneProxy.Ins.PutOnRuneRequest({ uuid: stackOf(DROP), heroUuid, pos: 3 });
  await until(() => worn().length > 1);
  expect(worn(), "a position takes runes of its own type").toEqual([DROP, FINE_FANG]);

  RuneProxy.Ins.PutDownRuneRequest({ uuids: Array.from(module().getHeroRuneList(heroUuid), ({ uuid = "" }) => uuid) });
  await until(() => power() === plain);
  expect(worn()).toEqual([]);
});

test("on a numbered team each rune stays where it was put, beside the hero's own and beyond free positions", async () => {
  const heroUuid = Object.keys(BattleFormationModule.Ins.getUuid2BattlePosMap(1)).find((uuid) => module().getHeroRuneList(uuid).length)!;
  UIMgr.Ins.open("BattleFormationTeamHeroTrainView", UILayerType.View, { teamId: 1, heroUuid });
  await waitAndTap("符文");
  const { stack } = UIMgr.Ins.getView<BattleFormationTeamHeroTrainView>("BattleFormationTeamHeroTrainView")!.ui;
  const page = stack.open(HeroRuneSubView, { teamId: 1, myHeroUuid: heroUuid });
  const shown = () => Object.fromEntries(Array.from(page["runes"], ([pos, { code }]) => [pos, code]));
  const own = shown();
  const put = async (pos: number, uuid: string): Promise<void> => {
    page["pos"] = pos;
    page["openPicker"]();
    module().dispatchEvent(RuneModuleEventType.chooseRuneEvent, uuid);
    await answered();
  };
  const chosen = { 1: BOLT, 2: DROP, 5: BOLT, 14: FANG };
  for (const [pos, code] of Object.entries(chosen)) await put(Number(pos), stackOf(code));
  expect(Object.keys(own)).toEqual(["1", "2", "10", "11", "12", "14", "19", "20"]);
  expect(shown()).toEqual({ ...own, ...chosen });
  const power = (): number => page.ui.heroFight.value;
  expect(power()).toBe(BattleFormationModule.Ins.getTeamHero(1, heroUuid)!.fightCap);

  // Two of his own change places.
  triggerOn("BattleFormationTeamHeroTrainView", "allDownBtn");
  await answered();
  const pair = (): string[] => [1, 2].map((pos) => page["runes"].get(pos)!.uuid!);
  const [first, second] = pair() as [string, string];
  await put(1, stackOf(BOLT));
  await put(2, first);
  await put(1, second);
  expect(pair()).toEqual([second, first]);

  const newcomer = bareHero();
  page.updateView({ teamId: 1, myHeroUuid: newcomer });
  expect(power(), "of somebody who is about to join").toBe(HeroModule.Ins.getHero(newcomer)!.fightCap);
});

test("on a numbered team runes of every colour can be chosen, and go where they fit", async () => {
  const heroUuid = Object.keys(BattleFormationModule.Ins.getUuid2BattlePosMap(1))[0]!;
  UIMgr.Ins.open("BattleFormationTeamHeroTrainView", UILayerType.View, { teamId: 1, heroUuid });
  await waitAndTap("符文");
  const { stack } = UIMgr.Ins.getView<BattleFormationTeamHeroTrainView>("BattleFormationTeamHeroTrainView")!.ui;
  const page = stack.open(HeroRuneSubView, { teamId: 1, myHeroUuid: heroUuid });
  const worn = () => [...page["runes"]].map(([pos, { code }]) => [pos, RuneLO.get(code!)!.type]).sort(([a], [b]) => a! - b!);
  changeTeamHero({ teamId: 1, heroUuid }, { runeUuidInfos: [{ uuid: stackOf(FANG), num: 1, pos: 10 }] });
  await answered();
  for (const colour of [3, 1, 2]) {
    page["pos"] = 1;
    page["openPicker"]();
    await onScreen("BattleFormationRuneSelectView");
    const { colorTabs } = UIMgr.Ins.getView<BattleFormationRuneSelectView>("BattleFormationRuneSelectView")!.ui;
    trigger(colorTabs.node.children[colour - 1]);
    await settled();
    triggerOn("BattleFormationRuneSelectView", "btn_Node");
    await until(() => !UIMgr.Ins.isOpen("BattleFormationRuneSelectView"));
    await answered();
  }
  expect(worn()).toEqual([[1, 3], [10, 1], [11, 1], [19, 2]]);
});

test("a suit is complete once four of a kind are worn, and only its finest skill counts", async () => {
  const heroUuid = bareHero();
  const skills = (): number[] => Array.from(HeroModule.Ins.getHero(heroUuid)!.skillList!, ({ code = 0 }) => code);
  const suits = (): number[] => skills().filter((code) => code > SUITS);
  const wear = (code: number, pos: number) => RuneProxy.Ins.PutOnRuneRequest({ uuid: stackOf(code), heroUuid, pos });
  for (const pos of [10, 11, 12]) wear(FINE_FANG, pos);
  await until(() => module().getHeroRuneList(heroUuid).length === 3);
  expect(suits()).toEqual([]);
  wear(FANG, 13);
  await until(() => suits().length);
  expect(suits()).toEqual([SUITS + 101]);
  wear(FINE_FANG, 13);
  await until(() => suits()[0] === SUITS + 103);
  expect(suits()).toHaveLength(1);
});

test("three runes become a finer one, with the attribute that was chosen for it", async () => {
  const choose = async (screen: string): Promise<void> => {
    await until(() => UIMgr.Ins.isOpenAndShowed(screen) && UIMgr.Ins.getView(screen)!.getElm("btn_Node"));
    triggerOn(screen, "btn_Node");
    await until(() => !UIMgr.Ins.isOpen(screen));
  };
  UIMgr.Ins.open("RuneCombineView", UILayerType.View);
  await waitAndTrigger("RuneCombineView", "combineItemGp");
  await choose("RuneCombineSelectView");
  for (const slot of ["costRuneItem2", "costRuneItem3"]) {
    triggerOn("RuneCombineView", slot);
    await choose("RuneCombineCostRuneSelectView");
  }
  const held = module().getBagRuneNumByCode(FINE_FANG);
  triggerOn("RuneCombineView", "selectBg");
  triggerOn("RuneCombineView", "combineBtn");
  triggerOn("RuneCombineView", "combineBtn");
  await closeReward();
  await until(() => module().getBagRuneNumByCode(FINE_FANG + 1));
  const made = [...module().runeList].find(({ code, heroUuid }) => code === FINE_FANG + 1 && !heroUuid)!;
  expect([made.num, made.choseAttr?.getKeys().getArray(), module().getBagRuneNumByCode(FINE_FANG)]).toEqual([1, [1], held - 3]);

  // Who leaves while the next one is being made isn't shown the last one again.
  settle(game.demo, [], [[7, FINE_FANG, 3]]);
  module().askData();
  await answered();
  const letThrough = holdAnswers();
  triggerOn("RuneCombineView", "combineBtn");
  UIMgr.Ins.close("RuneCombineView", true);
  expect(UIMgr.Ins.isOpen("CommonRewardView")).toBe(false);
  letThrough();
  await closeReward();
  await until(() => module().getBagRuneNumByCode(FINE_FANG + 1) === 2);
});

test("the attributes that a rune can be made with don't cover what opens meanwhile", async () => {
  UIMgr.Ins.open("RuneCombineSelectView", UILayerType.View, { confirmCb: () => {} });
  await onScreen("RuneCombineSelectView");
  await waitAndTap("customAttrDetailBtn");
  await onScreen("RuneCombineCustomAttrPreviewView");
  UIMgr.Ins.open("RuneHandBookView", UILayerType.View, { runes: [] });
  await until(() => !UIMgr.Ins.isOpen("RuneCombineCustomAttrPreviewView"));
});

test("what a rune's maker has chosen is told together with what the rune gives of it by itself", async () => {
  const heroUuid = bareHero();
  const [[type, value]] = RuneLO.get(FANG)!.attr as [Attribute];
  module().updateRuneByList([{ uuid: "made", code: FANG, num: 1, heroUuid, pos: 12, choseAttr: Dictionary.of([[type, 500]]) }]);
  UIMgr.Ins.open("HeroQuickTrainView", UILayerType.View, { hero: HeroModule.Ins.getHero(heroUuid) });
  await waitAndTap("符文");
  const { stack } = UIMgr.Ins.getView<HeroQuickTrainView>("HeroQuickTrainView")!.ui;
  const { attrList, attrList1 } = stack.open(HeroRuneSubView, { myHeroUuid: heroUuid }).ui;
  expect([attrList.dataProvider, attrList1.dataProvider]).toMatchObject([[], [{ type, value: value + 500 }]]);
});

test("an opened workshop's dot goes out, also on the heroes' tabs", async () => {
  vi.spyOn(module(), "checkOneHeroHaveRuneCanUp").mockReturnValue(false);
  UIMgr.Ins.open("HeroQuickTrainView", UILayerType.View, { hero: HeroModule.Ins.getHero(bareHero()) });
  await onScreen("HeroQuickTrainView");
  const tabs = UIMgr.Ins.getView("HeroQuickTrainView")!.root.getComponentsInChildren(BaseTabBarItem);
  const dot = tabs.find(({ data }) => data?.text === "符文")!.node.find("noticeParent")!;
  const isLit = (): boolean => dot.children.some(({ active }) => active);
  await until(isLit);
  UIMgr.Ins.open("RuneCombineView", UILayerType.View);
  await until(() => !isLit());
});

test("lists of runes open their levels from a button, which tells the one that is shown", async () => {
  const cases: [screen: string, data: object, before: string, level: string, list: string, shown: number[]][] = [
    ["RuneHandBookView", {}, "等级 5", "3", "list", [3]],
    ["RuneSelectView", { type: 1 }, "等级 All", "2", "runeList", [2]],
  ];
  for (const [screen, data, before, level, list, shown] of cases) {
    UIMgr.Ins.open(screen, UILayerType.View, data);
    if (screen === "RuneHandBookView") await waitAndTap("符文");
    await waitAndTap(before);
    await waitAndTap(level);
    const { dataProvider } = UIMgr.Ins.getView(screen)!.getElm(list)!.getComponent(ScrollerListComponent)!;
    const levels = dataProvider.map(({ runeData, rune }) => RuneLO.get((runeData ?? rune).code)!.level);
    expect([...new Set(levels)], screen).toEqual(shown);
    expect(UIMgr.Ins.getView(screen)!.getElm("levelChoose")!.active).toBe(false);
    await waitAndTap(`等级 ${level}`);
    UIMgr.Ins.close(screen, true);
  }
});

test("a rune that has just been worn leaves the list that was opened for the next position", async () => {
  const heroUuid = bareHero();
  const best = stackOf(FINE_FANG);
  UIMgr.Ins.open("RuneSelectView", UILayerType.View, { type: RuneLO.get(FINE_FANG)!.type });
  await onScreen("RuneSelectView");
  const { runeList } = UIMgr.Ins.getView<RuneSelectView>("RuneSelectView")!.ui;
  const uuids = (): unknown[] => [...runeList.dataProvider].map((row) => (row as RuneRow).rune.uuid);
  expect(uuids()).toContain(best);

  const copies = module().getBagRuneNumByCode(FINE_FANG);
  for (let pos = 10; pos < 10 + copies; pos++) RuneProxy.Ins.PutOnRuneRequest({ uuid: best, heroUuid, pos });
  await until(() => !module().getBagRuneNumByCode(FINE_FANG));
  expect(uuids()).not.toContain(best);
  UIMgr.Ins.close("RuneSelectView");
});

test("runes taken apart in bulk give their dust; fine ones and worn ones stay", async () => {
  const dust = (): number => BagModule.Ins.getItemNumByID(34000001);
  const codes = (isWorn: boolean) => [...module().runeList].filter(({ heroUuid }) => !!heroUuid === isWorn).map(({ code }) => code);
  const [before, worn] = [dust(), codes(true)];
  UIMgr.Ins.open("RuneAllReSolveView", UILayerType.View);
  await waitAndTrigger("RuneAllReSolveView", "btn_sure");
  await closeReward();
  await until(() => dust() > before);
  expect([codes(false), codes(true)]).toEqual([[70000604], worn]);
  expect(worn).toContain(FINE_FANG);
  // Each level gives three times as much as the one below.
  expect(dust() - before).toBe(10 * (9 + 6) + 30 * (4 + 7) + 90 * (5 + 3 + 1 + 4));
});

test("nobody is told that runes are missing which were taken apart as the link broke", async () => {
  const { runes } = game.demo.holdings;
  const dropAnswers = holdAnswers();
  UIMgr.Ins.open("RuneAllReSolveView", UILayerType.View);
  await waitAndTrigger("RuneAllReSolveView", "btn_sure");
  await until(() => game.demo.holdings.runes!.length < runes!.length);
  for (const session of game.server.sessions) session.close();
  await until(() => UIMgr.Ins.isOpen("NetRecontentView"));
  dropAnswers();
  await reconnected();
  await settled();
  expect([UIMgr.Ins.isOpen("RuneAllReSolveView"), game.notices]).toEqual([false, []]);
});

test("a rune among rewards opens nothing, unlike an item", async () => {
  const view = UIMgr.Ins.open(CommonRewardPreviewView, UILayerType.View, { entityList: new RewardList([7, FANG, 1, 3, 30000302, 1]) });
  await onScreen(CommonRewardPreviewView);
  await settled();
  const opened: string[] = [];
  UIMgr.Ins.addListener(UIEventType.Open, (_event, [name]) => void opened.push(name as string));
  for (const index of [0, 1]) {
    tap(view.ui.list.getItemCompByIndex<CommonRewardBaseItem>(index)!.ui.base_item_node.node);
    await settled();
  }
  expect(opened).toEqual(["ItemSimpleDetailView"]);
});

test("each quick tap counts another rune to take apart", async () => {
  UIMgr.Ins.open("RuneReSolveView", UILayerType.View, { rune: module().getRuneByUuid(stackOf(FANG)) });
  await onScreen("RuneReSolveView");
  const { count } = UIMgr.Ins.getView<RuneReSolveView>("RuneReSolveView")!.ui;
  for (let i = 0; i < 3; i++) tap(count.a1Btn!.node);
  expect(count.num).toBe(4);
});
