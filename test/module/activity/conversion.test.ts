import { expect, test } from "vitest";
import { HeroLO } from "@/config/hero";
import { UIMgr } from "@/core/manager/UIMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import type { ActView419Transfrom } from "@/module/activity/conversion/ConversionPreview";
import { EHeroEventType } from "@/module/hero/EHeroEventType";
import { HeroModule } from "@/module/hero/HeroModule";
import { HeroUtils } from "@/module/hero/HeroUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { onScreen, until } from "../../support/client";
import { closeReward, diamonds, logInAgain, startGame, waitAndTap, waitAndTrigger } from "../../support/game";
import { tryTap } from "../../support/walk";

const [DOBERMAN, PRINCESS] = [1005, 1007];
const isReady = () =>
  [Act.HeroEncounter, Act.ConvertHero].every((code) => ActivityModule.Ins.getData(code)) &&
  HeroModule.Ins.getCommonInfo() && HeroModule.Ins.heroList.length;
const game = startGame("demo", isReady);

const hero = (subType: number) => HeroModule.Ins.getHeroBySubType(subType)!;
const nameOf = (subType: number): string => HeroModule.Ins.getHeroNameFromCode(hero(subType).code!)!;
/** What a conversion leaves with the hero. */
const kept = (uuid: string): unknown => {
  const { code = 0, level, pos, awakeLevel, sectionLevel } = HeroModule.Ins.getHero(uuid)!;
  return [HeroLO.get(code)!.initStar, level, pos, awakeLevel, sectionLevel];
};
const closeSuccess = async (): Promise<void> => {
  await onScreen("ActView412SuccessView");
  UIMgr.Ins.close("ActView412SuccessView", true);
};

test("two heroes trade their species, keep all that has grown, and trade back", async () => {
  const [left, right] = [hero(DOBERMAN).uuid!, hero(PRINCESS).uuid!];
  const species = () => [left, right].map((uuid) => HeroLO.get(HeroModule.Ins.getHero(uuid)!.code!)!.subType);
  const before = [left, right].map(kept);
  const known = HeroModule.Ins.historyHeroInfo.getKeys().getArray().length;
  const paid = diamonds();

  ActivityModule.Ins.openViewByCode(Act.ConvertHero);
  await waitAndTap("btn_main");
  expect(game.notices).toEqual(["请先选择转换英雄"]);
  await waitAndTap("leftAdd", nameOf(DOBERMAN), "rightAdd", nameOf(PRINCESS), "btn_main");

  // A look changes nothing, nor does the handbook forget anybody.
  await waitAndTap("btn_close");
  expect([species(), diamonds()]).toEqual([[DOBERMAN, PRINCESS], paid]);

  await waitAndTap("btn_main", "btn_preview");
  await closeSuccess();
  expect([species(), [left, right].map(kept), diamonds() - paid]).toEqual([[PRINCESS, DOBERMAN], before, -1000]);
  expect(HeroModule.Ins.historyHeroInfo.getKeys().getArray().length).toBeGreaterThanOrEqual(known);
  expect(HeroModule.Ins.containsHeroInHistroy(HeroUtils.getHeroCodeByStar(1001, 8)!)).toBe(true);

  await logInAgain(isReady);
  expect([species(), [left, right].map(kept)]).toEqual([[PRINCESS, DOBERMAN], before]);
  ActivityModule.Ins.openViewByCode(Act.ConvertHero);
  await waitAndTap("btn_main", "btn_confirm");
  await closeSuccess();
  expect([species(), [left, right].map(kept), diamonds() - paid]).toEqual([[DOBERMAN, PRINCESS], before, -1300]);
  await until(() => !ActivityModule.Ins.getData(Act.ConvertHero).lHeroUuid);
  // Both places are free for others.
  await until(() => tryTap("leftAdd"));
  UIMgr.Ins.close("ActView419HeroList", true);
  await until(() => tryTap("rightAdd"));
});

test.each<[string, Partial<Hero>]>([["the left hero", {}], ["a hero without an id", { uuid: undefined }]])(
  "a conversion can be previewed with a server that tells of %s only",
  async (_what, changes) => {
    ActivityModule.Ins.openViewByCode(Act.ConvertHero);
    await waitAndTap("leftAdd", nameOf(DOBERMAN), "rightAdd", nameOf(PRINCESS));
    game.server.world.faults.delay = 1e9;
    await waitAndTap("btn_main");
    await onScreen("ActView419Transfrom");
    HeroModule.Ins.dispatchEvent(EHeroEventType.HeroPreview, [{ ...hero(DOBERMAN), ...changes }]);
    expect(UIMgr.Ins.getView<ActView419Transfrom>("ActView419Transfrom")!.ui.gp_newHero.opacity).toBe(255);
    game.server.world.faults.delay = 0;
  },
);

test("a server that tells of the heroes before it answers has converted them, too", async () => {
  ActivityModule.Ins.openViewByCode(Act.ConvertHero);
  await waitAndTap("leftAdd", nameOf(DOBERMAN), "rightAdd", nameOf(PRINCESS), "btn_main");
  game.server.world.faults.delay = 1e9;
  await waitAndTrigger("ActView419Transfrom", "btn_preview");
  await until(() => {
    HeroModule.Ins.dispatchEvent(EHeroEventType.HeroTransform, {});
    return UIMgr.Ins.isOpenAndShowed("ActView412SuccessView");
  });
  game.server.world.faults.delay = 0;
});

test("what has been turned back meanwhile isn't converted anew", async () => {
  const jsonArgs = JSON.stringify({ id: 2, luuid: hero(DOBERMAN).uuid, ruuid: hero(PRINCESS).uuid });
  const convert = () => void ActivityModule.Ins.doCommonOperation({ code: Act.ConvertHero, jsonArgs });
  const stands = (): boolean => !!ActivityModule.Ins.getData(Act.ConvertHero).lHeroUuid;
  convert();
  await until(stands);
  const paid = diamonds();
  ActivityModule.Ins.openViewByCode(Act.ConvertHero);
  await waitAndTap("btn_main");
  await waitAndTrigger("CommonTipsDialog", "btn_confirm");
  convert();
  await until(() => !stands() && tryTap("btn_main"));
  expect([stands(), diamonds() - paid]).toEqual([false, -300]);
});

test("a heart full of favour pays, and lets an own hero become whoever it belongs to", async () => {
  const { holdings } = game.demo;
  const data = () => ActivityModule.Ins.getData(Act.HeroEncounter);
  const { uuid = "" } = hero(DOBERMAN);
  const species = (): number => HeroLO.get(HeroModule.Ins.getHero(uuid)!.code!)!.subType;
  const before = kept(uuid);
  ActivityModule.Ins.openViewByCode(Act.HeroEncounter);
  await waitAndTap("btn_main");
  expect(game.notices).toEqual(["请先选择赠送道具"]);
  const food = holdings.items[30000203]!;
  await waitAndTap(String(food));
  // Each tap gives one, also before the answer to the last.
  await until(() => tryTap("btn_main"));
  for (let gifts = 2; gifts <= 7; gifts++) tryTap("btn_main");
  await until(() => data().heroMap[0]?.intimacy === 60 * 7);
  expect(food - game.demo.holdings.items[30000203]!).toBe(7);

  await waitAndTap("btn_reward", "领取");
  await closeReward();
  expect(data().giftMap).toEqual([101]);
  await waitAndTap("btn_close");

  await waitAndTap("btn_main", nameOf(DOBERMAN), "btn_preview");
  await onScreen("ActView412TransformPreview");
  await waitAndTap("btn_preview");
  await closeSuccess();
  expect([species(), kept(uuid)]).toEqual([PRINCESS, before]);
  await waitAndTap("btn_main", "btn_back");
  await closeSuccess();
  expect([species(), kept(uuid)]).toEqual([DOBERMAN, before]);
});
