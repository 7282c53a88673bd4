import { FishingBoxUpgradeLO } from "@/config/fishing";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { type GrowthContent, GrowthSuccessView } from "../hero/views/GrowthSuccessView";
import type { FishTankUpInfoItemVo } from "./components/FishTankUpInfoItem";
import { bonusLine, levelLine, slotLines } from "./tankLines";

/** Result of a tank's upgrade: its current values, and those at the next level. */
@RefClass
export class FishTankUpgradeResultView extends bind(GrowthSuccessView<{ level: number }, FishTankUpInfoItemVo>, { fullLevel_img: Node }) {
  static override readonly demo = { level: 3 };
  override skinName = "fish_tank/prefabs/fish_tank_upgrade_result_view";

  protected getContent({ level }: { level: number }): GrowthContent<FishTankUpInfoItemVo> {
    const now = FishingBoxUpgradeLO.get(level)!;
    const next = FishingBoxUpgradeLO.get(now.nextLevel);
    this.ui.fullLevel_img.active = !next;
    return {
      title: i18n("升阶成功"),
      picture: "fishing/new_ui/tank",
      name: next ? i18n("下一级") : "",
      rows: [levelLine(now, next), ...slotLines(now, next), ...(now.attributeBonuses ? [bonusLine(now, next)] : [])],
    };
  }
}
