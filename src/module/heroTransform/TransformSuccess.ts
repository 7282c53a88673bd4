import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroModule } from "../hero/HeroModule";
import { changesByType, striped } from "../hero/items/HeroUpgradeAttrItem";
import { type GrowthContent, GrowthFinishView, GrowthSuccessView } from "../hero/views/GrowthSuccessView";
import { HeroTransformUtil } from "./HeroTransformUtil";

interface StepDone {
  heroUuid?: string;
  /** Level before the step. */
  heroTransformLevel: number;
  preLabel: string;
  nextLabel: string;
  /** The part has no stage before. */
  justNextLabel: boolean;
}

/** Success screen for a body part's next stage. */
@RefClass
export class HeroTransformBreakView extends GrowthSuccessView<StepDone> {
  static override readonly demo = (): StepDone => ({
    heroUuid: HeroModule.Ins.getHeroBySubType(1009)?.uuid,
    heroTransformLevel: 7,
    preLabel: "",
    nextLabel: HeroTransformUtil.getTransformName(8),
    justNextLabel: true,
  });

  protected getContent({ heroUuid, heroTransformLevel: level, preLabel, nextLabel, justNextLabel }: StepDone): GrowthContent {
    const hero = HeroModule.Ins.getHero(heroUuid) ?? {};
    const loader = HeroDataLoader.of(hero);
    const before = HeroTransformUtil.getHeroTransformCurCfg(hero.code, level)?.attr;
    const now = HeroTransformUtil.getHeroTransformCurCfg(hero.code, level + 1)?.attr;
    return {
      title: justNextLabel ? nextLabel : `${preLabel} → ${nextLabel}`,
      model: loader.model,
      stars: loader.starInfo(true),
      rows: striped(changesByType(before, now)),
    };
  }
}

/** The hero is fully transformed. */
@RefClass
export class HeroTransformFinishView extends GrowthFinishView {
  static override readonly demo = () => ({ heroInfo: HeroModule.Ins.getHeroBySubType(1009) });

  protected getContent({ heroInfo }: { heroInfo: Hero }): GrowthContent {
    const loader = HeroDataLoader.of(heroInfo);
    return { title: i18n("改造完成"), model: loader.model, name: loader.name, stars: loader.starInfo(true), rows: [] };
  }
}
