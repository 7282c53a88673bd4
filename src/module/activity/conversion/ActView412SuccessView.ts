import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { HeroDataLoader } from "../../hero/HeroEntity";
import { HeroUtils } from "../../hero/HeroUtils";
import { type GrowthContent, GrowthSuccessView } from "../../hero/views/GrowthSuccessView";
import { type Growth, growthOf, growthRows } from "../../hero/views/successViews";

/** Celebrates a converted hero. */
@RefClass
export class ActView412SuccessView extends GrowthSuccessView<Growth> {
  static override readonly demo = growthOf(1005, { code: 41000639 });

  protected getContent(growth: Growth): GrowthContent {
    const { oldHero, newHero } = growth;
    const loader = HeroDataLoader.of(newHero);
    HeroUtils.playHeroVoice(newHero.code ?? 0);
    return {
      title: i18n("转换成功"),
      model: loader.model,
      stars: loader.starInfo(true),
      hasNewStar: true,
      rows: growthRows(i18n("等级："), oldHero.level ?? 0, newHero.level ?? 0, growth),
    };
  }
}
