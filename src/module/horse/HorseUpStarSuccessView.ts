import { Layout } from "@/engine/components/Layout";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Vehicle_GameDef_S2C as Vehicle } from "@/proxy/proto/GameDefProto";
import { ownRows } from "@/rules/rows";
import { vehicleStar } from "@/rules/vehicles";
import { changesByType } from "../hero/items/HeroUpgradeAttrItem";
import { type GrowthContent, GrowthSuccessView } from "../hero/views/GrowthSuccessView";
import { nextStarSkills } from "./horseSkills";
import { HorseSummonerItemComp } from "./HorseSummonerItemComp";

/** Before and after the new star. */
interface Growth {
  preHorse: Vehicle;
  newHorse: Vehicle;
}

/** Distances between skills: all of them, or a replaced one and its successor. */
const SKILL_GAPS = { all: 50, replaced: 180 };

const isLastStar = (code: number, star: number): boolean => !vehicleStar(code, star, ownRows)?.costs.length;

/** Success screen for a vehicle's new star. */
@RefClass
export class HorseUpStarSuccessView extends bind(GrowthSuccessView<Growth>, { horseSummonerItem: HorseSummonerItemComp }) {
  static override readonly demo: Growth = { preHorse: { code: 190030001, starLv: 4 }, newHorse: { code: 190030001, starLv: 5 } };
  override skinName = "horse/prefabs/horseUpStarSuccessView";

  override updateView(data: Growth): void {
    super.updateView(data);
    const { horseSummonerItem, skills } = this.ui;
    const { code = 0, starLv = 0 } = data.newHorse;
    horseSummonerItem.data = code;
    skills.getComponent(Layout)!.spacingX = isLastStar(code, starLv) ? SKILL_GAPS.all : SKILL_GAPS.replaced;
  }

  protected getContent({ preHorse, newHorse }: Growth): GrowthContent {
    const { code = 0, starLv: previousStar = 0 } = preHorse;
    const { starLv: newStar = 0 } = newHorse;
    const previousRow = vehicleStar(code, previousStar, ownRows);
    const newRow = vehicleStar(code, newStar, ownRows)!;
    const { isNew, skills } = nextStarSkills(code, previousStar);
    const shownSkills = isLastStar(code, newStar) && !isNew ? (newRow.skill ?? []) : skills;
    return {
      title: i18n("升星成功"),
      stars: { starLevel: newStar },
      hasNewStar: true,
      rows: [
        { name: i18n("星级："), leftAttr: previousStar, rightAttr: newStar, showBackground: true },
        ...changesByType(previousRow?.attr, newRow.attr).filter(({ leftAttr, rightAttr }) => leftAttr !== rightAttr),
      ],
      skillsTitle: isNew ? i18n("解锁新技能") : "",
      skills: shownSkills.map((skill) => ({ code: skill })),
    };
  }
}
