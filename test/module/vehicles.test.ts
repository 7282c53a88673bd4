import { expect, test, vi } from "vitest";
import { VehiclesSectionLO, VehiclesUpgradeLO } from "@/config/summoner";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { UIMgr } from "@/core/manager/UIMgr";
import { BaseItemType } from "@/core/constant/ClientEnum";
import { List } from "@/extension/basecore/List";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { Outcome } from "@/extension/socket/SentRequest";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { BagModule, BagModuleEventType } from "@/module/bag/BagModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { HorseModule } from "@/module/horse/HorseModule";
import { HorseRefineSubView, HorseUpLevelSubView, type HorseUpStarSubView } from "@/module/horse/HorsePages";
import { HorseSkillItemComp } from "@/module/horse/HorseSkillItemComp";
import { horseSkills } from "@/module/horse/horseSkills";
import { HorseUpStarSuccessView } from "@/module/horse/HorseUpStarSuccessView";
import { HorseView } from "@/module/horse/HorseView";
import { HorseUpStarAutoExchangePanel } from "@/module/horse/HorseUpStarAutoExchangePanel";
import { canAfford } from "@/module/common/SummonerSkinState";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { PopAttrMgr } from "@/module/popAttr/PopAttrMgr";
import { VehicleProxy } from "@/proxy/proxy/VehicleProxy";
import { ownRows } from "@/rules/rows";
import { vehicleLevel } from "@/rules/vehicles";
import { onScreen, until } from "../support/client";
import { closeReward, settled, startGame, trigger, triggerOn } from "../support/game";
import { at, step, tapAtTime } from "../support/scene";
import { openScreen } from "../support/screens";
import { tryTap } from "../support/walk";

const [RACER, CLOUD, ROCKET, TUB] = [190010001, 190020001, 190030001, 190040001];
const [OIL, CLOUD_PARTS, ROCKET_PARTS] = [35000001, 35000102, 35000103];

const game = startGame("demo", () => HeroModule.Ins.heroList.length && HorseModule.Ins.getHorseList.length);

const power = (heroUuid: string): number => HeroModule.Ins.getHero(heroUuid)?.fightCap ?? 0;

test("a vehicle makes its rider stronger; levels make everybody stronger, and are paid for", async () => {
  const { Ins } = HorseModule;
  const [rider, walker] = HeroModule.Ins.uuidListOnPos as [string, string];
  let before = [power(rider), power(walker)];
  VehicleProxy.Ins.vehiclePutOnRequest({ heroUuid: rider, code: RACER });
  await until(() => power(rider) > before[0]!);
  expect([Ins.getHeroPosHorse(rider)?.code, power(walker)]).toEqual([RACER, before[1]]);
  const skills = [...(HeroModule.Ins.getHero(rider)!.skillList ?? [])].map(({ code }) => code);
  const [first, ...locked] = horseSkills(RACER, 0, Ins.getReallyLevel);
  expect([skills.includes(first!.code), locked.some(({ code }) => skills.includes(code))]).toEqual([true, false]);

  before = [power(rider), power(walker)];
  const [level, oil, price] = [Ins.horseMainLevel, BagModule.Ins.getItemNumByID(OIL), Ins.upLevelCosts(RACER)[0]![2]];
  VehicleProxy.Ins.vehicleUpGradeRequest({ lv: 3 });
  await until(() => power(rider) > before[0]! && power(walker) > before[1]!);
  expect([Ins.horseMainLevel, BagModule.Ins.getItemNumByID(OIL)]).toEqual([level + 3, oil - 3 * price]);

  const asked = VehicleProxy.Ins.vehicleUpGradeRequest({ lv: 200 });
  await until(() => asked.outcome !== undefined);
  expect([asked.outcome, Ins.horseMainLevel]).toEqual([Outcome.Refused, level + 3]);
});

test("a hero who gets on gets off the other one, and takes it from its rider", async () => {
  const { Ins } = HorseModule;
  const [one, two] = HeroModule.Ins.uuidListOnPos as [string, string];
  const riders = (): (string | undefined)[] => [RACER, ROCKET].map((code) => Ins.getHorseByCode(code)?.heroUuid);
  for (const [heroUuid, code] of [[one, RACER], [two, ROCKET], [one, ROCKET]] as const) {
    VehicleProxy.Ins.vehiclePutOnRequest({ heroUuid, code });
    await until(() => Ins.getHeroPosHorse(heroUuid)?.code === code);
  }
  expect(riders()).toEqual(["", one]);
});

test("a vehicle's cell shows the level and stars of whoever owns it; one that nobody owns pays for nothing", () => {
  const cell = (more: object): unknown[] => {
    const loader = EntityDataLoader.Ins.getDataLoader({ type: Entity.EEntityTypeVehicle, code: CLOUD, num: 2, ...more })!;
    const { level, starInfo } = loader.getItemRenderData(BaseItemType.Normal);
    return [level, starInfo?.starLevel, loader.hasNum];
  };
  expect(cell({ code: ROCKET })).toEqual([HorseModule.Ins.getReallyLevel, HorseModule.Ins.getHorseByCode(ROCKET)!.starLv ?? 0, 1]);
  expect(cell({ originData: { code: CLOUD, starLv: 4 }, horseLevel: 19 })).toEqual([19, 4, 1]);
  expect(cell({})).toEqual([-1, 0, 2]);
  expect([CLOUD, ROCKET].map((code) => EntityDataLoader.Ins.checkEnough([[Entity.EEntityTypeVehicle, code, 1]]))).toEqual([false, true]);
});

test("parts build a vehicle once; what is left raises its star", async () => {
  const { Ins } = HorseModule;
  BagProxy.Ins.CompoundRequest({ code: CLOUD_PARTS, num: 1 }, [{ blockShowReward: true }]);
  await until(() => Ins.getHorseByCode(CLOUD));
  const held = BagModule.Ins.getItemNumByID(CLOUD_PARTS);
  VehicleProxy.Ins.vehicleUpStarLvRequest({ code: CLOUD });
  await until(() => Ins.getHorseByCode(CLOUD)?.starLv === 1);
  expect(BagModule.Ins.getItemNumByID(CLOUD_PARTS)).toBe(held - 10);
});

test("crates complete the parts for a star", async () => {
  const { Ins } = HorseModule;
  VehicleProxy.Ins.vehicleUpStarLvRequest({ code: ROCKET });
  await until(() => Ins.getHorseByCode(ROCKET)?.starLv === 1);
  expect([canAfford(Ins.upStarCosts(ROCKET)), Ins.hasUniversalHorseChip(ROCKET)]).toEqual([false, true]);
  UIMgr.Ins.open(HorseUpStarAutoExchangePanel, UILayerType.View, { horseCode: ROCKET });
  await onScreen(HorseUpStarAutoExchangePanel);
  const held = BagModule.Ins.getItemNumByID(ROCKET_PARTS);
  trigger((UIMgr.Ins.getView(HorseUpStarAutoExchangePanel) as HorseUpStarAutoExchangePanel).ui.btn_use);
  await closeReward();
  await until(() => BagModule.Ins.getItemNumByID(ROCKET_PARTS) > held);
  expect([BagModule.Ins.getItemNumByID(ROCKET_PARTS), Ins.checkHorseCanUpStar(ROCKET)]).toEqual([Ins.upStarCosts(ROCKET)[0]![2], true]);
});

test("the second of two quick taps on a vehicle doesn't choose the one that the list has moved there", async () => {
  const view = UIMgr.Ins.open<HorseView>(HorseView, UILayerType.View, { isSummoner: true });
  await until(() => UIMgr.Ins.isOpenAndShowed(HorseView));
  const { content } = view.ui;
  content.node.width = 330;
  step(1);
  const place = at(content.node, 110);
  const now = performance.now() + 1000;
  vi.spyOn(performance, "now").mockReturnValue(now);
  const [first, second, late] = [-100, 100, 600].map((later) => {
    tapAtTime(place, now + later);
    return view["shownCode"];
  });
  expect([second, late === second]).toEqual([first, false]);
});

test("a better skill is told from the one before by its level", async () => {
  UIMgr.Ins.open(HorseUpStarSuccessView, UILayerType.View, HorseUpStarSuccessView.demo);
  await until(() => UIMgr.Ins.isOpenAndShowed(HorseUpStarSuccessView));
  const cells = UIMgr.Ins.getView(HorseUpStarSuccessView)!.root.getComponentsInChildren(HorseSkillItemComp);
  expect(cells.map(({ ui: { skillName, posLb } }) => [skillName.string, posLb.string])).toEqual([["点火升空", "1"], ["点火升空", "2"]]);
});

test("the last star of a vehicle is celebrated even if it never gets a skill", async () => {
  const rows = VehiclesSectionLO.rows.filter(({ code }) => code === ROCKET).map((row) => Object.create(row, { skill: { value: null } }));
  vi.spyOn(VehiclesSectionLO, "rows", "get").mockReturnValue(rows);
  const [preHorse, newHorse] = rows.slice(-2).map(({ id }) => ({ code: ROCKET, starLv: id }));
  UIMgr.Ins.open(HorseUpStarSuccessView, UILayerType.View, { preHorse, newHorse });
  await until(() => UIMgr.Ins.isOpenAndShowed(HorseUpStarSuccessView));
  expect(UIMgr.Ins.getView(HorseUpStarSuccessView)!.root.getComponentsInChildren(HorseSkillItemComp)).toEqual([]);
});

test("a vehicle that isn't there yet shows what its tuning and its next star will take", async () => {
  for (const page of ["HorseRefineSubView", "HorseUpStarSubView"]) {
    UIMgr.Ins.open(page, UILayerType.View, TUB);
    await onScreen(page);
    const { ui } = UIMgr.Ins.getView<HorseUpStarSubView>(page)!;
    expect([ui.btn_take.node.active, ui.maxLevelTips.node.active]).toEqual([true, false]);
    trigger(ui.btn_take);
    UIMgr.Ins.close(page);
  }
  expect(game.notices).toEqual(["未激活", "未激活"]);
});

test("the bar fills up and bursts before a new level begins", async () => {
  UIMgr.Ins.open(HorseUpLevelSubView, UILayerType.View, ROCKET);
  await onScreen(HorseUpLevelSubView);
  const { ui } = UIMgr.Ins.getView(HorseUpLevelSubView) as HorseUpLevelSubView;
  const shown = (): string[] => [ui.lb_level.string, ui.progress.progressLb!.string];
  const [level] = shown();
  trigger(ui.btn_take);
  await until(() => shown()[1] === "100/100");
  const burst = vi.spyOn(ui.burst, "restart");
  await until(() => burst.mock.calls.length);
  expect(shown()).toEqual([level, "100/100"]);
  const asked = vi.spyOn(VehicleProxy.Ins, "vehicleUpGradeRequest");
  trigger(ui.btn_take);
  expect(asked).not.toHaveBeenCalled();
  await until(() => shown()[0] !== level);
  expect(shown()[1]).toMatch(/^0\//);
  // Loot that changes nothing here holds up no tap.
  BagModule.Ins.dispatchEvent(BagModuleEventType.Update);
  step();
  trigger(ui.btn_take);
  expect(asked).toHaveBeenCalled();
});

test("who turns to another page while the bar fills up finds the new level on coming back", async () => {
  UIMgr.Ins.open(HorseView, UILayerType.View, { horseCode: ROCKET });
  await onScreen(HorseView);
  const { subViewContent } = UIMgr.Ins.getView(HorseView)!.ui;
  const page = subViewContent.open(HorseUpLevelSubView, ROCKET);
  await until(() => page.isInit);
  const level = page.ui.lb_level.string;
  trigger(page.ui.btn_take);
  await until(() => page.ui.progress.progressLb!.string === "100/100");
  subViewContent.open(HorseRefineSubView, ROCKET);
  subViewContent.open(HorseUpLevelSubView, ROCKET);
  expect([page.ui.lb_level.string === level, page.ui.progress.progressLb!.string]).toEqual([false, "0/100"]);
});

test("the gains of a level and of a refinement float up", async () => {
  const gains = vi.spyOn(PopAttrMgr.Ins, "showAttrTips");
  const upgradeOn = async (page: string): Promise<boolean> => {
    gains.mockClear();
    UIMgr.Ins.open(page, UILayerType.View, ROCKET);
    await onScreen(page);
    triggerOn(page, "btn_take");
    await settled();
    UIMgr.Ins.close(page);
    return gains.mock.calls.length > 0;
  };
  const { horseMainLevel, horseMainRefineLevel } = HorseModule.Ins;
  expect([await upgradeOn("HorseUpLevelSubView"), await upgradeOn("HorseRefineSubView")]).toEqual([true, true]);
  expect(HorseModule.Ins.horseMainLevel).toBeGreaterThan(horseMainLevel);
  expect(HorseModule.Ins.horseMainRefineLevel).toBeGreaterThan(horseMainRefineLevel);
});

test("a floating gain is as large as the rise of the shown number", async () => {
  const gains = vi.spyOn(PopAttrMgr.Ins, "showAttrTips");
  const page = UIMgr.Ins.open(HorseRefineSubView, UILayerType.View, ROCKET);
  await onScreen(HorseRefineSubView);
  const shownNumbers = (): number[] => page.ui.rows.dataProvider.map(({ leftAttr }) => leftAttr as number);
  for (const _refinement of [1, 2]) {
    gains.mockClear();
    const before = shownNumbers();
    triggerOn("HorseRefineSubView", "btn_take");
    await settled();
    const rises = shownNumbers().map((now, i) => now - before[i]!).filter(Boolean);
    expect(rises.length).toBeGreaterThan(0);
    expect(gains.mock.calls.map(([type, gain]) => GeneralConfig.getAttrValue(type, gain))).toEqual(rises);
  }
});

test("no more upgrades are offered than the list still has, however long the level's bar is", async () => {
  const last = HorseModule.Ins.horseMainLevel + 2;
  const rows = VehiclesUpgradeLO.rows.filter(({ level }) => level <= last);
  vi.spyOn(VehiclesUpgradeLO, "rows", "get").mockReturnValue(rows);
  UIMgr.Ins.open(HorseUpLevelSubView, UILayerType.View, ROCKET);
  await onScreen(HorseUpLevelSubView);
  expect((UIMgr.Ins.getView(HorseUpLevelSubView) as HorseUpLevelSubView).ui.btn_take.string).toBe("升级2次");
});

test("a reply changes what it tells and nothing else; a pushed list is whole", () => {
  const { Ins } = HorseModule;
  const state = (): number[] => [Ins.horseMainLevel, Ins.horseMainRefineLevel, Ins.getHorseList.length];
  const [level, refineLv, owned] = state();
  const vehicleList = List.of([{ code: RACER, heroUuid: "one" }]);
  VehicleProxy.Ins.vehiclePutOnRResponse!({ vehicleInfo: { vehicleList } }, []);
  expect([state(), Ins.getHeroPosHorse("one")?.code]).toEqual([[level, refineLv, owned], RACER]);
  VehicleProxy.Ins.vehicleUpGradeRResponse!({ vehicleInfo: { level: 7 } }, []);
  expect(state()).toEqual([7, refineLv, owned]);
  VehicleProxy.Ins.vehicleListPPush!({ vehicleInfo: { level: 9 } }, []);
  expect(state()).toEqual([9, 0, 0]);
});

test("who rides has no shadow of his own, who walks has one", async () => {
  UIMgr.Ins.open(HorseView, UILayerType.View, { horseCode: ROCKET });
  await onScreen(HorseView);
  const { horseSummonerItem } = (UIMgr.Ins.getView(HorseView) as HorseView).ui;
  const trainer = horseSummonerItem.ui.summonerModuel.getComponent(RoleSpine)!;
  await until(() => trainer.isLoaded);
  const { bones, slots } = trainer.pose!.rig;
  const shadow = slots.findIndex(({ bone }) => bones[bone]!.name === "yinying");
  expect(trainer.visibleShare(shadow)).toBe(0);
  horseSummonerItem.data = 0;
  expect(trainer.visibleShare(shadow)).toBe(1);
});

test("a vehicle's details tell of its skills themselves: no panel opens over them", async () => {
  await openScreen("HorseDetailView", until);
  await until(() => tryTap("skillItem"));
  await settled();
  expect(UIMgr.Ins.isOpen("SkillDetailPanel")).toBe(false);
});

test("the steps of each level add up to the shown one, up to the last", () => {
  const shown = (steps: number): number => vehicleLevel(steps, ownRows).level;
  expect([1, 4, 5, 14, 15, 195, 999].map(shown)).toEqual([0, 0, 1, 1, 2, 20, 20]);
});
