import { expect, test, vi } from "vitest";
import { BattleHUD } from "@/module/battle/component/BattleHUD";
import { HeroModule } from "@/module/hero/HeroModule";
import { HorseModule } from "@/module/horse/HorseModule";
import { SummonerModule } from "@/module/summoner/SummonerModule";
import { SummonerTittleModule } from "@/module/summoner/SummonerTittleModule";
import { AI_TORCH_ENTITY_ID } from "@/rules/battle/BattleClientDef";
import { until } from "../support/client";
import { comeBack, startGame, touch } from "../support/game";
import { step } from "../support/scene";

const isReady = () => HeroModule.Ins.heroList.length && HorseModule.Ins.horseList.length && SummonerTittleModule.Ins.wornTittle;

startGame("demo", isReady);

/** What a tap on the idle battle deals. */
async function strike(): Promise<number> {
  const shown = vi.spyOn(BattleHUD.prototype, "addDamage");
  const blows = (): number[] => shown.mock.calls.flatMap(([, , source, , , change]) => (source === AI_TORCH_ENTITY_ID ? -change : []));
  while (!blows().length) {
    await touch("touch");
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
  const { level, destinyNum, battleSkills } = trainer();

  const before = await strike();
  await touch("英雄", "row", "升 级");
  await until(() => trainer().level > level);
  await touch("btn_close", "冒险");
  expect(await strike()).toBeGreaterThan(before);

  await touch("英雄", "row", "训练手册");
  for (let num = destinyNum + 1; num <= destinyNum + 3; num++) {
    await touch("学 习");
    await until(() => trainer().destinyNum === num);
  }
  await touch("出战 设置", "选 择");
  await until(() => trainer().battleSkills[2]);
  await touch("选 择");
  await until(() => trainer().battleSkills[3]);
  await touch("btn_close");

  await touch("培 养", "衣柜", "七海船长", "激活", "closeBtn", "穿戴");
  await until(() => trainer().info!.dermaCode === PIRATE);
  await touch("btn_close", "称号", "擂台常客", "激活", "穿戴");
  await until(() => SummonerTittleModule.Ins.wornTittle === RING);

  await touch("btn_close", "载具外观", "nextOneBtn", "激活", "展示外观");
  await until(() => vehicles().getSummonerHorseCode() === CLOUD);
  const shown = vehicles().getReallyLevel;
  while (vehicles().getReallyLevel === shown) {
    const { horseMainLevel } = vehicles();
    await touch("btn_take");
    await until(() => vehicles().horseMainLevel > horseMainLevel);
  }
  await touch("精炼", "btn_take");
  await until(() => vehicles().horseMainRefineLevel === 3);
  await touch("lastOneBtn", "升星", "btn_take", "点击空白处关闭", "btn_take", "btn_use", "点击空白区域关闭", "btn_take");
  await until(() => vehicles().getHorseByCode(ROCKET)!.starLv === 2);
  await touch("点击空白处关闭", "btn_close", "btn_close", "装备", "btn_choose", "同步");
  await until(() => vehicles().getHeroPosHorse(HeroModule.Ins.uuidListOnPos[0]!));

  const whole = (): unknown => [
    trainer().info, vehicles().horseList, vehicles().horseMainLevel, vehicles().horseMainRefineLevel, SummonerTittleModule.Ins.wornTittle,
  ];
  expect(trainer().battleSkills.slice(0, 2)).toEqual(battleSkills.slice(0, 2));
  const left = structuredClone(whole());
  await comeBack(isReady);
  expect(whole()).toEqual(left);
});
