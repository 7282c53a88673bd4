import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { BagModule } from "@/module/bag/BagModule";
import { BattleFormationModule } from "@/module/battleFormation/BattleFormationModule";
import { CommonModule } from "@/module/common/CommonModule";
import { openScreen } from "@/module/common/openScreen";
import { HeroModule } from "@/module/hero/HeroModule";
import { HeroEquipModule } from "@/module/heroEquip/HeroEquipModule";
import { HeroEquipDetailView } from "@/module/heroEquip/HeroEquipDetailView";
import type { HeroEquipMainView } from "@/module/heroEquip/HeroEquipMainView";
import { HeroEquipSubViewItem } from "@/module/heroEquip/HeroEquipSubViewItem";
import { EquipStep, HeroEquipUtils } from "@/module/heroEquip/HeroEquipUtils";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { EquipProxy } from "@/proxy/proxy/EquipProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { changeHoldings } from "../../server/Player";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { GuideModule } from "@/module/guide/GuideModule";
import { onScreen, until } from "../support/client";
import { expectSameHoldings, startGame, waitAndTap } from "../support/game";

const SHIBA = 1001;
const STONE = 32000001;
/** Stones that a piece takes for its first section, and for its second. */
const [FIRST, SECOND] = [5, 10];

const game = startGame("demo", () => HeroEquipModule.Ins.getHeroEquips(HeroModule.Ins.getHeroBySubType(SHIBA)?.uuid));

const hero = () => HeroModule.Ins.getHeroBySubType(SHIBA)!;
const pieces = () => HeroEquipModule.Ins.getHeroEquips(hero().uuid)!;
const levels = () => pieces().map(({ level = 0, sectionLevel = 0 }) => [level, sectionLevel]);

test("the gear board raises all four pieces at one tap, for what the button says", async () => {
  const before = levels().map(([level]) => level!);
  CommonModule.Ins.switchMainState(Feature.Equip);
  await until(() => UIMgr.Ins.isOpenAndShowed("HeroEquipMainView"));
  const stones = BagModule.Ins.getItemNumByID(STONE);
  const { btn_all } = UIMgr.Ins.getView<HeroEquipMainView>("HeroEquipMainView")!.ui;
  const { code, num = 0 } = btn_all.cost!;
  const guideTarget = (): unknown => GuideModule.Ins.runOperation("enhanceButton()");
  expect([btn_all.color, !!guideTarget()]).toEqual([BTN_COLOR.YELLOW, true]);
  await waitAndTap("全部强化");
  await until(() => levels().every(([level], i) => level! > before[i]!));
  expect([code, BagModule.Ins.getItemNumByID(STONE)]).toEqual([STONE, stones - num]);
  // All wait for their hero now.
  expect([btn_all.color, !!guideTarget()]).toEqual([BTN_COLOR.GRAY, false]);
});

test("a piece rises to its section's end, through it and no further than its hero; its hero grows with it and gets all back", async () => {
  const { uuid = "" } = pieces()[2]!;
  const piece = () => HeroEquipModule.Ins.getEquipByUuid(uuid)!;
  expect([piece().level, HeroEquipUtils.nextStep(piece()).step]).toEqual([20, EquipStep.Section]);
  EquipProxy.Ins.EquipUpGradeRequest({ uuid, num: 1 });
  await until(() => game.notices.includes("已达上限"));

  const [before, stones, power] = [levels(), BagModule.Ins.getItemNumByID(STONE), hero().fightCap!];
  EquipProxy.Ins.EquipUpSectionRequest({ uuid });
  await until(() => piece().sectionLevel === 1);
  expect(BagModule.Ins.getItemNumByID(STONE)).toBe(stones - FIRST);
  TestProxy.Ins.addMoneyRequest({ code: Currency.EPropertyTypeGold, num: 10 ** 7 });
  EquipProxy.Ins.EquipOneKeyUpGradeRequest({ heroUuid: hero().uuid });
  await until(() => hero().fightCap! > power);
  expect([before, levels()]).toEqual([[[40, 1], [32, 1], [20, 0], [44, 2]], Array(4).fill([45, 2])]);
  expect([hero().level, HeroEquipUtils.nextStep(pieces()[3]!).step]).toEqual([45, EquipStep.Wait]);

  let returned = 0;
  EquipProxy.Ins.OneKeyRollBackEquipPreviewRequest({ heroUuid: hero().uuid }, [
    ({ rewardPreview }) => (returned = [...rewardPreview!.rewards!].find(({ code }) => code === STONE)!.num!),
  ]);
  await until(() => returned);
  expect(returned).toBe(4 * (FIRST + SECOND));
  EquipProxy.Ins.OneKeyRollBackEquipRequest({ heroUuid: hero().uuid });
  await until(() => hero().fightCap! < power);
  expect(levels()).toEqual([[0, 0], [0, 0], [0, 0], [0, 0]]);
  const left = stones - (FIRST + 3 * SECOND) + returned;
  expect(game.demo.holdings.items[STONE]).toBe(left);
  EquipProxy.Ins.OneKeyRollBackEquipRequest({ heroUuid: hero().uuid });
  await until(() => game.notices.length > 1);
  expect(game.demo.holdings.items[STONE]).toBe(left);
  UIMgr.Ins.close("CommonRewardView", true);
  await expectSameHoldings(game.demo);

  changeHoldings(game.demo, { items: { ...game.demo.holdings.items, [STONE]: FIRST } });
  EquipProxy.Ins.EquipOneKeyUpGradeRequest({ heroUuid: hero().uuid });
  await until(() => levels()[3]![0]);
  expect(levels()).toEqual([[40, 1], [20, 0], [20, 0], [20, 0]]);
});

test("a piece that is about to rise isn't reset from there", async () => {
  openScreen("HeroEquipUpSectionPanel", { equip: pieces()[2]! });
  await waitAndTap("nextEquip");
  await onScreen(HeroEquipDetailView);
  expect(UIMgr.Ins.getView(HeroEquipDetailView)!.ui.btn_reset.node.active).toBe(false);
});

test("a new piece has no level yet, and nothing to reset", async () => {
  openScreen(HeroEquipDetailView, { equip: { ...pieces()[0]!, level: 0 } });
  await onScreen(HeroEquipDetailView);
  const { lb_level, btn_reset } = UIMgr.Ins.getView(HeroEquipDetailView)!.ui;
  expect([lb_level, btn_reset].map(({ node }) => node.active)).toEqual([false, false]);
});

test("on a numbered team's page the piece that has been enhanced stays chosen", async () => {
  openScreen("BattleFormationTeamHeroTrainView", { teamId: 1, heroUuid: hero().uuid! });
  await onScreen("BattleFormationTeamHeroTrainView");
  await waitAndTap("装备", "equipItem2");
  const team = BattleFormationModule.Ins.getTeam(1);
  await waitAndTap("upLevelBtn");
  await until(() => BattleFormationModule.Ins.getTeam(1) !== team);
  const items = UIMgr.Ins.getView("BattleFormationTeamHeroTrainView")!.root.getComponentsInChildren(HeroEquipSubViewItem);
  expect(items.map(({ data }) => data.selected)).toEqual([false, true, false, false]);
});
