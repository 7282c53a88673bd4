import { VehiclesLO } from "@/config/summoner";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import type { Vehicle_GameDef_S2C as Vehicle } from "@/proxy/proto/GameDefProto";
import { ownRows } from "@/rules/rows";
import { vehicleStar } from "@/rules/vehicles";
import { stepChanges } from "../hero/items/HeroUpgradeAttrItem";
import { GrowthSuccessView, type Success } from "../hero/views/GrowthSuccessView";

/** The records before and after. */
interface Growth {
  preHorse: Vehicle;
  newHorse: Vehicle;
}

/** What another star has made of a vehicle. */
@RefClass
export class HorseUpStarSuccessView extends GrowthSuccessView<Growth> {
  static override readonly demo: Growth = { preHorse: { code: 190030001, starLv: 4 }, newHorse: { code: 190030001, starLv: 5 } };

  protected describe({ preHorse, newHorse: { code = 0, starLv = 0 } }: Growth): Success {
    const before = preHorse.starLv ?? 0;
    const [old, now] = [before, starLv].map((star) => vehicleStar(code, star, ownRows));
    const skills = (now?.skill ?? []).filter((skill) => !old?.skill?.includes(skill));
    return {
      title: i18n("升星成功"),
      picture: ResPathUtils.getShuzhiPath(VehiclesLO.get(code)?.icon2 ?? ""),
      stars: { starLevel: starLv },
      hasNewStar: true,
      rows: [{ name: i18n("星级："), leftAttr: before, rightAttr: starLv, showBackground: true }, ...stepChanges(old?.attr, now?.attr)],
      skillsTitle: i18n("解锁新技能"),
      skills: skills.map((skill) => ({ code: skill })),
    };
  }
}
