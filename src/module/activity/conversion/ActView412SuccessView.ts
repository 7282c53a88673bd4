import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { HeroDataLoader } from "../../hero/HeroEntity";
import { attrChanges } from "../../hero/items/HeroUpgradeAttrItem";
import { type GrowthContent, GrowthSuccessView } from "../../hero/views/GrowthSuccessView";
import { type Growth, growthOf } from "../../hero/views/successViews";

/** Celebrates a converted hero. */
@RefClass
export class ActView412SuccessView extends GrowthSuccessView<Growth> {
  static override readonly demo = growthOf(1005, { code: 41000639 });

  protected getContent({ oldHero, newHero }: Growth): GrowthContent {
    const loader = HeroDataLoader.of(newHero);
    const level = { name: i18n("等级："), leftAttr: oldHero.level ?? 0, rightAttr: newHero.level ?? 0, showBackground: true };
    return {
      title: i18n("转换成功"),
      model: loader.model,
      stars: loader.starInfo(true),
      hasNewStar: true,
      rows: [level, ...attrChanges(oldHero, newHero)],
    };
  }
}
