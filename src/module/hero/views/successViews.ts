import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroSkillAwakeComp } from "../../heroSkill/HeroSkillAwakeComp";
import { HeroDataLoader } from "../HeroEntity";
import { HeroUtils } from "../HeroUtils";
import { type AttrChange, attrChanges, striped } from "../items/HeroUpgradeAttrItem";
import { HeroModule } from "../HeroModule";
import { potentialChanges } from "../potential";
import { previewOf } from "../preview";
import { type GrowthContent, GrowthSuccessView } from "./GrowthSuccessView";

/** The records before and after. */
export interface Growth {
  oldHero: Hero;
  newHero: Hero;
}

/** Returns demo data: an upgrade of one of the player's heroes. */
export const growthOf = (subType: number, change: Partial<Hero>) => (): Growth => {
  const oldHero = HeroModule.Ins.getHeroBySubType(subType)!;
  return { oldHero, newHero: previewOf(oldHero, change) };
};

/** Returns a first row, then the basic attributes. */
export const growthRows = (name: string, leftAttr: number, rightAttr: number, { oldHero, newHero }: Growth): AttrChange[] => [
  { name, leftAttr, rightAttr, showBackground: true },
  ...striped(attrChanges(oldHero, newHero)),
];

@RefClass
export class HeroUpSectionSuccessView extends GrowthSuccessView<Growth> {
  static override readonly demo = growthOf(1002, { sectionLevel: 5 });

  protected getContent(growth: Growth): GrowthContent {
    const { oldHero, newHero } = growth;
    const skill = HeroUtils.getHeroActiveSkillBySecLevel(oldHero.code, newHero.sectionLevel);
    return {
      title: i18n("升阶成功"),
      model: HeroDataLoader.of(newHero).model,
      rows: growthRows(i18n("等级上限："), HeroUtils.getHeroMaxLevel(oldHero), HeroUtils.getHeroMaxLevel(newHero), growth),
      skillsTitle: i18n("解锁新技能"),
      skills: skill ? [{ code: skill }] : [],
    };
  }
}

@RefClass
export class HeroUpStarSuccessView extends GrowthSuccessView<Growth> {
  static override readonly demo = growthOf(1001, { code: 41000009 });

  protected getContent(growth: Growth): GrowthContent {
    const { oldHero, newHero } = growth;
    const loader = HeroDataLoader.of(newHero);
    const starOf = (hero: Hero): number => HeroDataLoader.of(hero).config?.initStar ?? 0;
    return {
      title: i18n("升星成功"),
      model: loader.model,
      stars: loader.starInfo(true),
      hasNewStar: true,
      rows: growthRows(i18n("星级："), starOf(oldHero), starOf(newHero), growth),
    };
  }
}

interface Awakening extends Growth {
  oldSkill: number;
  newSkill: number;
}

@RefClass
export class HeroAwakeSuccessView extends bind(GrowthSuccessView<Awakening>, { awakeSkill: HeroSkillAwakeComp }) {
  static override readonly demo = () => ({ ...growthOf(1001, { awakeLevel: 2 })(), oldSkill: 12010011, newSkill: 12010016 });
  override skinName = "hero/prefabs/heroAwakeSuccessView";

  override updateView(awakening: Awakening): void {
    super.updateView(awakening);
    this.ui.awakeSkill.data = { code: awakening.newSkill, heroCurAwakedLevel: 1, skillAwakeLevel: 1, isShowAwakeLb: true };
  }

  protected getContent({ oldHero, newHero, oldSkill }: Awakening): GrowthContent {
    return {
      title: i18n("觉醒成功"),
      model: HeroDataLoader.of(newHero).model,
      rows: striped(attrChanges(oldHero, newHero)),
      skillsTitle: i18n("技能觉醒"),
      skills: [{ code: oldSkill }],
    };
  }
}

/** Opened with the hero as it is now. */
@RefClass
export class HeroUpPotentialitySuccessView extends GrowthSuccessView<Hero> {
  static override readonly demo: Hero = { code: 41000840, fosterLevel: 2 };

  protected getContent(hero: Hero): GrowthContent {
    const { code = 0, fosterLevel = 1 } = hero;
    const lower = HeroModule.Ins.getHeroFosterCfg(code, fosterLevel - 1);
    const higher = HeroModule.Ins.getHeroFosterCfg(code, fosterLevel);
    return {
      title: i18n("突破成功"),
      model: HeroDataLoader.of(hero).model,
      rows: lower && higher ? potentialChanges(lower, higher) : [],
    };
  }
}
