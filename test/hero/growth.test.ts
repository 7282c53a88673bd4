import { expect, test } from "vitest";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { BagModule } from "@/module/bag/BagModule";
import { openScreen } from "@/module/common/openScreen";
import { HeroModule } from "@/module/hero/HeroModule";
import { HeroQuickTrainSubViewType } from "@/module/hero/HeroQuickTrainView";
import { HeroUtils } from "@/module/hero/HeroUtils";
import { HeroDermaModule } from "@/module/hero_derma/HeroDermaModule";
import { HeroTransformModule } from "@/module/heroTransform/HeroTransformModule";
import { PlayerModule } from "@/module/player/PlayerModule";
import { WalletModule } from "@/module/wallet/WalletModule";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { potentialOf } from "@/rules/heroGrowth";
import { ownRows } from "@/rules/rows";
import { changeHero } from "../../server/hero/heroes";
import { settle } from "../../server/settle";
import { onScreen, until } from "../support/client";
import { expectSameHoldings, startGame } from "../support/game";
import { tap } from "../support/scene";

const HUSKY = 1002;
const DOBERMAN = 1005;
const [BONE, HUSKY_CHIP, COOKIE] = [30000001, 31001002, 31003001];

const game = startGame("demo", () => HeroModule.Ins.heroList.length);

const hero = (subType: number) => HeroModule.Ins.getHeroBySubType(subType)!;

/** Every change has come by then: the answer to a later request is there. */
async function settled(): Promise<void> {
  let answered = false;
  HeroProxy.Ins.GetHeroLastestInfoRequest({ uuids: [] }, [() => (answered = true)]);
  await until(() => answered);
  await expectSameHoldings(game.demo);
}

test("a hero rises to its gate, through it and on; the player's power follows", async () => {
  const { uuid = "", sectionLevel = 0, level = 0 } = hero(HUSKY);
  expect(HeroUtils.isUpSectionLevel(hero(HUSKY))).toBe(true);
  HeroProxy.Ins.HeroUpGradeRequest({ uuid, num: 1 });
  await until(() => game.notices.includes("已达上限"));
  expect(hero(HUSKY).level).toBe(level);

  const { fightCap: before } = PlayerModule.Ins.playerInfo!;
  HeroProxy.Ins.HeroUpSectionRequest({ uuid });
  await until(() => hero(HUSKY).sectionLevel === sectionLevel + 1);
  TestProxy.Ins.ModifyPlayerLevelRequest({ level: 50 });
  await until(() => PlayerModule.Ins.playerInfo!.level === 50);
  const steps = () => HeroUtils.getCanUpLevelAndCostInfo(level, HeroUtils.getHeroMaxLevelWithMaster(hero(HUSKY)));
  const { upLevel, cost } = steps();
  expect([upLevel, cost.length]).toEqual([5, 2]);
  const [gold, price] = [WalletModule.Ins.getCurrency(Currency.EPropertyTypeGold), cost.find(([type]) => type === 1)![2]];
  const offered = [0, price / 2, gold].map((held) => (WalletModule.Ins.setCurrency(Currency.EPropertyTypeGold, held), steps().upLevel));
  expect(offered, "as many as can be paid for").toEqual([1, 2, 5]);
  HeroProxy.Ins.HeroUpGradeRequest({ uuid, num: upLevel });
  await until(() => hero(HUSKY).level === level + upLevel);
  await until(() => PlayerModule.Ins.playerInfo!.fightCap! > before!);
  await settled();
});

test("stars wait for the awakening that they have opened", async () => {
  const { uuid = "", code = 0, awakeLevel = 0 } = hero(1001);
  expect(HeroModule.Ins.isHeroCanAwake(hero(1001))).toBe(true);
  HeroProxy.Ins.HeroUpStarRequest({ uuid });
  await until(() => game.notices.includes("条件未达成"));
  HeroProxy.Ins.AwakeHeroRequest({ uuid });
  await until(() => hero(1001).awakeLevel === awakeLevel + 1);
  expect(hero(1001).code).toBe(code);
  expect(HeroModule.Ins.isHeroCanUpStar(hero(1001))).toBe(true);
  HeroProxy.Ins.HeroUpStarRequest({ uuid });
  await until(() => hero(1001).code === code + 1);
  await settled();
});

test("the star page offers the next star as soon as there is gold for it", async () => {
  const { uuid = "", awakeLevel = 0 } = hero(1001);
  HeroProxy.Ins.AwakeHeroRequest({ uuid });
  await until(() => hero(1001).awakeLevel === awakeLevel + 1);
  const gold = WalletModule.Ins.getCurrency(Currency.EPropertyTypeGold);
  WalletModule.Ins.setCurrency(Currency.EPropertyTypeGold, 0);
  openScreen("HeroQuickTrainView", { hero: hero(1001), subViewType: HeroQuickTrainSubViewType.UpStar });
  await onScreen("HeroQuickTrainView");
  const button = () => UIMgr.Ins.getView("HeroQuickTrainView")!.root.find("upStarBtn")?.getComponent(ColorCostBtnComponent);
  await until(() => button()?.color === BTN_COLOR.GRAY);
  WalletModule.Ins.setCurrency(Currency.EPropertyTypeGold, gold);
  expect(button()!.color).toBe(BTN_COLOR.YELLOW);
});

test("the last star opens no further one; potential is cultivated up to its caps, and paid for as far as it helped", async () => {
  const { uuid = "" } = hero(DOBERMAN);
  HeroProxy.Ins.HeroUpStarRequest({ uuid });
  await until(() => HeroUtils.isHeroMaxStar(hero(DOBERMAN).code));
  HeroProxy.Ins.HeroFosterRequest({ uuid, count: 1 });
  await until(() => game.notices.includes("条件未达成"));
  changeHero(game.demo, uuid, { transformLevel: 30, fosterAttr: { 1: 499, 2: 4000, 3: 200, 4: 5 } });
  await settled();
  expect(HeroModule.Ins.isPotentialityOpen(hero(DOBERMAN))).toBe(true);
  const held = BagModule.Ins.getItemNumByID(COOKIE);
  HeroProxy.Ins.HeroFosterRequest({ uuid, count: 10 });
  await until(() => hero(DOBERMAN).fosterAttr?.getValue(1) === 500);
  expect([held - BagModule.Ins.getItemNumByID(COOKIE), HeroModule.Ins.addFosterAttr]).toEqual([15, { 1: 1 }]);
  HeroProxy.Ins.HeroFosterUpGradeRequest({ uuid });
  await until(() => hero(DOBERMAN).fosterLevel === 2);
  await settled();
});

test("every tap on the potential's buttons cultivates, also before the answer to the last one", async () => {
  const { uuid = "" } = hero(DOBERMAN);
  changeHero(game.demo, uuid, { code: 41000440, transformLevel: 30 });
  await settled();
  openScreen("HeroQuickTrainView", { hero: hero(DOBERMAN), subViewType: HeroQuickTrainSubViewType.UpStar });
  await onScreen("HeroQuickTrainView");
  const button = () => UIMgr.Ins.getView("HeroQuickTrainView")!.root.find("btn_ten");
  await until(button);
  const [, food, num] = potentialOf(hero(DOBERMAN), ownRows)!.row.fosterCosts[0]!;
  const before = BagModule.Ins.getItemNumByID(food);
  tap(button()!);
  tap(button()!);
  await settled();
  expect(before - BagModule.Ins.getItemNumByID(food)).toBe(2 * 10 * num);
});

test("a species that is held comes as the chips that it took, with its stars; a new one takes a free place", async () => {
  const chips = BagModule.Ins.getItemNumByID(HUSKY_CHIP);
  TestProxy.Ins.addHeroRequest({ code: 41000101, num: 2 });
  await until(() => BagModule.Ins.getItemNumByID(HUSKY_CHIP) === chips + 2 * 30);
  // Its stars took 10, 20 and 30 chips.
  TestProxy.Ins.addHeroRequest({ code: 41000104, num: 1 });
  await until(() => BagModule.Ins.getItemNumByID(HUSKY_CHIP) === chips + 3 * 30 + (10 + 20 + 30));
  TestProxy.Ins.addHeroRequest({ code: 41000301, num: 1 });
  await until(() => HeroModule.Ins.hasHeroBySubType(1004));
  await settled();
});

test("what raised a hero comes back whole", async () => {
  const { uuid = "" } = hero(HUSKY);
  const bones = BagModule.Ins.getItemNumByID(BONE);
  let promised: number | undefined;
  HeroProxy.Ins.HeroRollbackPreviewRequest({ uuid, type: 0 }, [
    ({ rewardPreview }) => (promised = [...rewardPreview!.rewards!].find(({ code }) => code === BONE)!.num),
  ]);
  await until(() => promised);
  HeroProxy.Ins.HeroRollbackRequest({ uuid, type: 0 });
  await until(() => hero(HUSKY).level === 1);
  // Each of its 49 levels took five bones more than the one before.
  expect([promised, BagModule.Ins.getItemNumByID(BONE)]).toEqual([(49 * 50 * 5) / 2, bones + promised!]);
  await settled();
});

test("a reward that is taken late leaves its hero as it has become since", async () => {
  const DALMATIAN = 1004;
  TestProxy.Ins.AddRewardsRequest({ rewards: JSON.stringify([[Entity.EEntityTypeHero, 41000301, 1]]) });
  await until(() => UIMgr.Ins.isOpen("CommonRewardView") && HeroModule.Ins.hasHeroBySubType(DALMATIAN));
  changeHero(game.demo, hero(DALMATIAN).uuid!, { level: 7 });
  HeroModule.Ins.getLastestHeroInfo([hero(DALMATIAN).uuid!]);
  await until(() => hero(DALMATIAN).level === 7);
  UIMgr.Ins.close("CommonRewardView", true);
  await settled();
  expect(hero(DALMATIAN).level).toBe(7);
});

test("who was cut off finds heroes, skins and transformation as they have become", async () => {
  const SKIN = 1105;
  await until(() => HeroTransformModule.Ins.getTransformInfo());
  for (const session of game.server.sessions) session.close();
  const { uuid = "" } = hero(DOBERMAN);
  changeHero(game.demo, uuid, { level: 9 });
  settle(game.demo, [], [[Entity.EEntityTypeDerma, SKIN, 1]]);
  Object.assign(game.demo.records.TransformHero!, { uuid });
  await until(() => hero(DOBERMAN).level === 9 && HeroDermaModule.Ins.getDermaInfoByCode(SKIN));
  await until(() => HeroTransformModule.Ins.getTransformInfo()!.heroUuid === uuid);
});
