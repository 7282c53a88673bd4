import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { CommonModule, CommonModuleEventType } from "../../common/CommonModule";
import { canPay } from "../../common/entites/EntityDataLoader";
import { openScreen, stillHere } from "../../common/openScreen";
import { SkillItemComponent } from "../../heroSkill/SkillItemComponent";
import { HeroModule } from "../HeroModule";
import { HeroUtils } from "../HeroUtils";
import { attrChanges } from "../items/HeroUpgradeAttrItem";
import { previewOf } from "../preview";
import { HeroUpSectionSuccessView } from "./successViews";

/** Gains and price of a hero's next section. */
@RefClass
export class HeroUpSectionView extends bind(BasePanel, {
  rows: ListView,
  skillGroup: Node,
  skill: SkillItemComponent,
  upSectionButton: ColorCostBtnComponent,
}) {
  static override readonly demo = () => ({ hero: HeroModule.Ins.getHeroBySubType(1002) });

  override skinName = "hero/prefabs/heroUpSectionView";
  private hero: Hero = {};

  override addEvents(): void {
    this.onPress(this.ui.upSectionButton, this.upgrade);
    this.listen(CommonModule.Ins, CommonModuleEventType.ItemAccessJump, this.close);
  }

  override updateView({ hero }: { hero: Hero }): void {
    this.hero = hero;
    const { rows, skillGroup, skill, upSectionButton } = this.ui;
    const { code, sectionLevel = 0 } = hero;
    const next = previewOf(hero, { sectionLevel: sectionLevel + 1 });
    const cap = { name: i18n("等级上限："), leftAttr: HeroUtils.getHeroMaxLevel(hero), rightAttr: HeroUtils.getHeroMaxLevel(next) };
    const gains = attrChanges(hero, next).filter(({ leftAttr, rightAttr }) => leftAttr !== rightAttr);
    rows.dataProvider = [cap, ...gains].map((row, i) => ({ ...row, showBackground: i % 2 === 0 }));
    const newSkill = HeroUtils.getHeroActiveSkillBySecLevel(code, sectionLevel + 1);
    skillGroup.active = !!newSkill;
    skill.data = { code: newSkill };
    upSectionButton.cost = HeroUtils.getHeroUpSectionCost(sectionLevel);
  }

  private upgrade(): void {
    const { uuid = "", sectionLevel = 0 } = this.hero;
    if (!canPay(HeroUtils.getHeroUpSectionCost(sectionLevel))) return;
    const oldHero = HeroModule.Ins.getHero(uuid) ?? this.hero;
    const getNewHero = (): Hero | undefined => HeroModule.Ins.getHero(uuid);
    const isHere = stillHere();
    this.whenDone(HeroProxy.Ins.HeroUpSectionRequest({ uuid }), () => (getNewHero()?.sectionLevel ?? 0) > sectionLevel, () => {
      if (isHere()) openScreen(HeroUpSectionSuccessView, { oldHero, newHero: getNewHero()! });
      this.close();
    });
  }
}
