import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { CommonModule, CommonModuleEventType } from "../../common/CommonModule";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { openScreen, stillHere } from "../../common/openScreen";
import { chargedCost, HeroModule } from "../HeroModule";
import { potentialChanges } from "../potential";
import { HeroUpPotentialitySuccessView } from "./successViews";

/** Gains and price of the next level of a hero's potential. */
@RefClass
export class HeroPotentialityLevelView extends bind(BasePanel, { rows: ListView, upgradeBtn: ColorCostBtnComponent }) {
  static override readonly demo: Hero = { code: 41000840 };

  override skinName = "hero/prefabs/heroPotentialityLevelView";
  private hero: Hero = {};

  override addEvents(): void {
    this.onPress(this.ui.upgradeBtn, this.upgrade);
    this.listen(CommonModule.Ins, CommonModuleEventType.ItemAccessJump, this.close);
  }

  override updateView(hero: Hero): void {
    this.hero = hero;
    const { lower, higher } = this;
    if (!lower || !higher) return;
    this.ui.rows.dataProvider = potentialChanges(lower, higher);
    this.ui.upgradeBtn.cost = chargedCost(lower.upgradeCosts);
  }

  private get lower() {
    return HeroModule.Ins.getHeroFosterCfg(this.hero.code ?? 0, this.hero.fosterLevel || 1);
  }

  private get higher() {
    return HeroModule.Ins.getHeroFosterCfg(this.hero.code ?? 0, (this.hero.fosterLevel || 1) + 1);
  }

  private upgrade(): void {
    const { uuid = "", fosterLevel = 0 } = this.hero;
    if (!EntityDataLoader.Ins.checkEnough(chargedCost(this.lower?.upgradeCosts ?? []), true)) return;
    const getNewHero = (): Hero | undefined => HeroModule.Ins.getHero(uuid);
    const isHere = stillHere();
    this.whenDone(HeroProxy.Ins.HeroFosterUpGradeRequest({ uuid }), () => (getNewHero()?.fosterLevel ?? 0) > fosterLevel, () => {
      if (isHere()) openScreen(HeroUpPotentialitySuccessView, getNewHero()!);
      this.close();
    });
  }
}
