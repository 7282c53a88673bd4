import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { UILayerType } from "@/extension/view/ViewEnums";
import { Outcome } from "@/extension/socket/Asked";
import { HeroModule } from "@/module/hero/HeroModule";
import { SummonerMainPanel } from "@/module/summoner/SummonerMainPanel";
import { SummonerModule } from "@/module/summoner/SummonerModule";
import { SummonerUpLevelSubView } from "@/module/summoner/SummonerUpLevelSubView";
import { WalletModule } from "@/module/wallet/WalletModule";
import { SummonerProxy } from "@/proxy/proxy/SummonerProxy";
import { until } from "../support/client";
import { startGame } from "../support/game";

startGame("demo", () => HeroModule.Ins.heroList.length);

const GOLD = 2;

test("a level of the trainer is paid for and makes taps and heroes stronger, as far as the heroes allow", async () => {
  const trainer = SummonerModule.Ins;
  const power = (): number => HeroModule.Ins.heroList.get(0)!.fightCap ?? 0;
  const before = { level: trainer.level, tap: trainer.clickAttack, gold: WalletModule.Ins.getCurrency(GOLD), power: power() };
  const price = trainer.nextCosts[0]![2];
  UIMgr.Ins.open(SummonerMainPanel, UILayerType.View);
  await until(() => UIMgr.Ins.isOpenAndShowed(SummonerMainPanel));
  const stack = (UIMgr.Ins.getView(SummonerMainPanel) as SummonerMainPanel).ui.subViewContent;
  const page = stack.open(SummonerUpLevelSubView);
  await until(() => page.isInit);
  page.ui.upLevelBtn.dispatchEvent(BtnEventType.OnTouchTap);
  await until(() => trainer.level > before.level && power() > before.power);
  expect([trainer.level, trainer.clickAttack]).toEqual([before.level + 1, before.tap + 3]);
  expect(before.gold - WalletModule.Ins.getCurrency(GOLD)).toBe(price);

  const { level, heroCap } = trainer;
  const asked = SummonerProxy.Ins.UpGradeSummonerRequest({ num: heroCap - level + 1 });
  await until(() => asked.outcome !== undefined);
  expect([asked.outcome, trainer.level]).toEqual([Outcome.Refused, level]);
});
