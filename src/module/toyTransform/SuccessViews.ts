import { SkillBaseLO } from "@/config/battle";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { ReformStep } from "@/rules/reform";
import { customStars } from "../common/customStars";
import type { StarInfo } from "../common/entites/BaseItemRenderData";
import { striped } from "../hero/items/HeroUpgradeAttrItem";
import { type GrowthContent, GrowthFinishView, GrowthSuccessView } from "../hero/views/GrowthSuccessView";
import { nextChange, skillTitle, stageTitle } from "./Steps";
import { ToyTarget, type TransformTarget } from "./Targets";

/** Returns the shining blue stars of a transformed target. */
export function blueStars({ loader: { starInfo } }: TransformTarget): StarInfo {
  return { ...starInfo, isBig: true, ...customStars(5, "common_img_xxlan_01", "ui_daxing") };
}

interface Done {
  target: TransformTarget;
}

const demo = (sectionLevel: number): ToyTarget => new ToyTarget({ code: 60000412, level: 10 * (sectionLevel + 1), sectionLevel });

/** Success screen for a stage or a treasure's star. */
@RefClass
export class ToyTransformBreakView extends GrowthSuccessView<Done & { before: TransformTarget }> {
  static override readonly demo = () => ({ before: demo(2), target: demo(3) });
  override skinName = "toyTransform/prefabs/toyTransformBreakView";

  protected getContent({ before, target }: Done & { before: TransformTarget }): GrowthContent {
    const { rows, skills } = nextChange(before, i18n("等级限制"));
    return {
      title: before.step === ReformStep.Star ? i18n("突破成功") : stageTitle(target),
      picture: target.picture,
      stars: blueStars(target),
      rows: striped(rows),
      skillsTitle: skillTitle(skills),
      skills: skills.map((code) => ({ code, showSkillType: false })),
      skillDesc: skills.length === 1 ? SkillBaseLO.get(skills[0]!)?.desc : undefined,
    };
  }
}

/** The transformation is complete. */
@RefClass
export class ToyTransformFinishView extends GrowthFinishView {
  static override readonly demo = () => ({ target: demo(4) });

  protected getContent({ target }: Done): GrowthContent {
    return { title: i18n("改造完成"), picture: target.picture, name: target.loader.name, stars: blueStars(target), rows: [] };
  }
}
