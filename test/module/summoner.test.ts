import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { Outcome } from "@/extension/socket/SentRequest";
import { BagModule } from "@/module/bag/BagModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { SummonerBattleSkillSetPanel } from "@/module/summoner/SummonerBattleSkillSetPanel";
import { SummonerMainPanel } from "@/module/summoner/SummonerMainPanel";
import { SummonerModule } from "@/module/summoner/SummonerModule";
import { SummonerUpLevelSubView } from "@/module/summoner/SummonerUpLevelSubView";
import { WalletModule } from "@/module/wallet/WalletModule";
import { SummonerProxy } from "@/proxy/proxy/SummonerProxy";
import { onScreen, until } from "../support/client";
import { startGame, trigger } from "../support/game";

startGame("demo", () => HeroModule.Ins.heroList.length);

const [GOLD, FOOD] = [2, 30000002];

test("a level of the trainer is paid for and makes taps and heroes stronger, as far as the heroes allow", async () => {
  const trainer = SummonerModule.Ins;
  const power = (): number => HeroModule.Ins.heroList.get(0)!.fightCap ?? 0;
  const before = { level: trainer.level, tap: trainer.clickAttack, gold: WalletModule.Ins.getCurrency(GOLD), power: power() };
  const price = trainer.nextCosts[0]![2];
  UIMgr.Ins.open(SummonerMainPanel, UILayerType.View);
  await onScreen(SummonerMainPanel);
  const stack = (UIMgr.Ins.getView(SummonerMainPanel) as SummonerMainPanel).ui.subViewContent;
  const page = stack.open(SummonerUpLevelSubView);
  await until(() => page.isInit);
  const { upLevelBtn } = page.ui;
  const warns = (): boolean => upLevelBtn.costNum!.node.color === upLevelBtn.notEnoughColor;
  for (const gold of [0, before.gold]) {
    WalletModule.Ins.setCurrency(GOLD, gold);
    await until(() => warns() === !gold);
  }
  trigger(upLevelBtn);
  await until(() => trainer.level > before.level && power() > before.power);
  expect([trainer.level, trainer.clickAttack]).toEqual([before.level + 1, before.tap + 7]);
  expect(before.gold - WalletModule.Ins.getCurrency(GOLD)).toBe(price);

  const { level, heroCap } = trainer;
  const asked = SummonerProxy.Ins.UpGradeSummonerRequest({ num: heroCap - level + 1 });
  await until(() => asked.outcome !== undefined);
  expect([asked.outcome, trainer.level]).toEqual([Outcome.Refused, level]);
});

test("a node of the manual is paid for and makes the heroes stronger; what it teaches is cast once it stands in the row", async () => {
  const trainer = SummonerModule.Ins;
  const power = (): number => HeroModule.Ins.heroList.get(0)!.fightCap ?? 0;
  const before = { num: trainer.destinyNum, food: BagModule.Ins.getItemNumByID(FOOD), power: power() };
  const price = trainer.destinyCosts[0]![2];
  SummonerProxy.Ins.ActivateDestinyRequest();
  await until(() => power() > before.power);
  expect([trainer.destinyNum, BagModule.Ins.getItemNumByID(FOOD)]).toEqual([before.num + 1, before.food - price]);

  UIMgr.Ins.open(SummonerBattleSkillSetPanel, UILayerType.View);
  await onScreen(SummonerBattleSkillSetPanel);
  const { skillSet } = (UIMgr.Ins.getView(SummonerBattleSkillSetPanel) as SummonerBattleSkillSetPanel).ui;
  const [first, second, third, unknown] = [14010010, 14010020, 14010030, 14010080];
  const row = (): number[] => [...trainer.battleSkillMap.getValues()];
  expect(row()).toEqual([first, second, 0, 0]);
  skillSet.toggle(first);
  await until(() => !row()[0]);
  skillSet.toggle(third);
  await until(() => row()[0]);
  expect(row()).toEqual([third, second, 0, 0]);

  for (const skills of [[third, third], [unknown], [0, 0, 0, 0, third]]) {
    const asked = SummonerProxy.Ins.ChangeDestinyFormationRequest({ skills });
    await until(() => asked.outcome !== undefined);
    expect([asked.outcome, row()]).toEqual([Outcome.Refused, [third, second, 0, 0]]);
  }
});
