import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { BattleHUD } from "@/module/battle/component/BattleHUD";
import { CrystalTowerModule } from "@/module/crystal_tower/CrystalTowerModule";
import { EndlessTowerModule } from "@/module/endlessTower/EndlessTowerModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { HorseModule } from "@/module/horse/HorseModule";
import { SummonerModule } from "@/module/summoner/SummonerModule";
import { SummonerTittleModule } from "@/module/summoner/SummonerTittleModule";
import { TrialBossModule } from "@/module/trial_boss/TrialBossModule";
import { AI_TORCH_ENTITY_ID } from "@/rules/battle/BattleClientDef";
import { until } from "../support/client";
import { logInAgain, scrollAndTapCard, startGame, waitAndTap } from "../support/game";
import { step } from "../support/scene";

const isReady = () => HeroModule.Ins.heroList.length && HorseModule.Ins.getHorseList.length && SummonerTittleModule.Ins.wornTittle;

const game = startGame("demo", isReady);

/** What a tap on the idle battle deals. */
async function strike(): Promise<number> {
  const shown = vi.spyOn(BattleHUD.prototype, "addDamage");
  const blows = (): number[] => shown.mock.calls.flatMap(([, source, , , , change]) => (source === AI_TORCH_ENTITY_ID ? -change : []));
  while (!blows().length) {
    await waitAndTap("touch");
    step(0.5);
  }
  const [blow] = blows();
  shown.mockRestore();
  return blow!;
}

test("the trainer grows, learns, dresses up and drives, and is found so the next time", async () => {
  const trainer = () => SummonerModule.Ins;
  const vehicles = () => HorseModule.Ins;
  const [CLOUD, ROCKET, PIRATE, RING] = [190020001, 190030001, 100003, 4];
  const { level, destinyNum } = trainer();
  const row = (): number[] => [...trainer().battleSkillMap.getValues()];
  const battleSkills = row();

  const before = await strike();
  await waitAndTap("英雄", "row", "升 级");
  await until(() => trainer().level > level);
  await waitAndTap("btn_close", "冒险");
  expect(await strike()).toBeGreaterThan(before);

  await waitAndTap("英雄", "row", "训练手册");
  for (let num = destinyNum + 1; num <= destinyNum + 3; num++) {
    await waitAndTap("学 习");
    await until(() => trainer().destinyNum === num);
  }
  expect(row()[2]).toBeGreaterThan(0);
  await waitAndTap("出战 设置", "选 择");
  await until(() => row()[3]);
  await waitAndTap("btn_close");

  await waitAndTap("培 养", "衣柜", "七海船长", "激活", "closeBtn", "穿戴");
  await until(() => trainer().info!.dermaCode === PIRATE);
  await waitAndTap("btn_close", "称号", "擂台常客", "激活", "穿戴");
  await until(() => SummonerTittleModule.Ins.wornTittle === RING);

  await waitAndTap("btn_close", "载具外观", "nextOneBtn", "激活", "展示外观");
  await until(() => vehicles().getSummonerHorseCode() === CLOUD);
  const shown = vehicles().getReallyLevel;
  while (vehicles().getReallyLevel === shown) {
    const { horseMainLevel } = vehicles();
    await waitAndTap("btn_take");
    await until(() => vehicles().horseMainLevel > horseMainLevel);
  }
  await waitAndTap("精炼", "btn_take");
  await until(() => vehicles().horseMainRefineLevel === 3);
  await waitAndTap("lastOneBtn", "升星", "btn_take", "点击空白处关闭", "addBtn", "btn_use", "点击空白区域关闭", "btn_take");
  await until(() => vehicles().getHorseByCode(ROCKET)!.starLv === 2);
  await waitAndTap("点击空白处关闭", "btn_close", "btn_close", "装备", "载具选择", "同步");
  await until(() => vehicles().getHeroPosHorse(HeroModule.Ins.uuidListOnPos[0]!));

  const whole = (): unknown => [
    trainer().info, vehicles().getHorseList, vehicles().horseMainLevel, vehicles().horseMainRefineLevel,
    SummonerTittleModule.Ins.wornTittle,
  ];
  expect(row().slice(0, 2)).toEqual(battleSkills.slice(0, 2));
  const left = structuredClone(whole());
  await logInAgain(isReady);
  expect(whole()).toEqual(left);
});

const FRIDAY = 5;

/** Fights, and leaves once the end is known. */
async function fight(start: string): Promise<void> {
  await waitAndTap(start, "btn_skip", "点击空白区域关闭");
}

test("a Friday among the game modes: the tower, the crystals and today's boss", async () => {
  game.server.world.skipToWeekday(FRIDAY);
  await logInAgain(isReady);
  await waitAndTap("副本");
  await scrollAndTapCard("杀戮都市");
  const tower = () => EndlessTowerModule.Ins.level;
  const floor = tower();
  for (let won = true; won; ) {
    const before = tower();
    // The trainer may still be climbing.
    step(3);
    await waitAndTap("challengeBtn");
    await fight("btn_challenge");
    won = tower() > before;
  }
  expect(tower()).toBeGreaterThan(floor);
  await waitAndTap("btn_close");

  const crystals = () => CrystalTowerModule.Ins;
  await waitAndTap("水晶");
  while (crystals().score.have < crystals().score.need) await waitAndTap("btn_ope", "点击空白区域关闭");
  await waitAndTap("exchange_btn", "点击空白区域关闭");
  expect(crystals().info!.targeted).toHaveLength(1);

  await waitAndTap("副本");
  await scrollAndTapCard("怪兽入侵");
  await waitAndTap("challenge_btn", "btn_skip", "点击空白处关闭");
  expect(TrialBossModule.Ins.info!.maxHurt).toBeGreaterThan(0);

  await waitAndTap("btn_close");
  await scrollAndTapCard("狗神保卫战");
  expect(UIMgr.Ins.isOpenAndShowed("CanyonMainView")).toBe(true);

  const found = (): unknown[] => [tower(), crystals().score.have, ...crystals().info!.targeted!, TrialBossModule.Ins.info!.maxHurt];
  const left = found();
  await logInAgain(() => isReady() && EndlessTowerModule.Ins.challengeInfo && crystals().info && TrialBossModule.Ins.info);
  expect(found()).toEqual(left);
});
