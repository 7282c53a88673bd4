import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { HeroDataLoader } from "../HeroEntity";
import { HeroUtils } from "../HeroUtils";
import { attrChanges, striped } from "../items/HeroUpgradeAttrItem";
import { type GrowthContent, GrowthSuccessView } from "../views/GrowthSuccessView";
import { type Growth, growthOf } from "../views/successViews";

/** Changes of a void hero after a bond was made or ended. */
@RefClass
export class HeroVoidBindSuccessPanel extends GrowthSuccessView<Growth & { isBind: boolean }> {
  static override readonly demo = () => ({ ...growthOf(1011, { code: 41001040, starLevel: 40, transformLevel: 30 })(), isBind: true });

  protected getContent({ oldHero, newHero, isBind }: Growth & { isBind: boolean }): GrowthContent {
    const skill = HeroUtils.getHeroActiveSkillBySecLevel(oldHero.code, newHero.sectionLevel);
    const loader = HeroDataLoader.of(newHero);
    return {
      title: isBind ? i18n("羁绊达成") : i18n("解除羁绊"),
      model: loader.model,
      stars: newHero.starLevel ? loader.starInfo(true) : undefined,
      rows: striped(attrChanges(oldHero, newHero)),
      skillsTitle: i18n("解锁新技能"),
      skills: skill ? [{ code: skill }] : [],
    };
  }
}
