import { FishingBoxUpgradeLO } from "@/config/fishing";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { GrowthSuccessView, type Success } from "../hero/views/GrowthSuccessView";
import { tankLines } from "./tankLines";

/** A tank has grown: what it has now, and what comes next. */
@RefClass
export class FishTankUpgradeResultView extends GrowthSuccessView<{ level: number }> {
  static override readonly demo = { level: 3 };

  protected describe({ level }: { level: number }): Success {
    const now = FishingBoxUpgradeLO.get(level)!;
    const next = FishingBoxUpgradeLO.get(now.nextLevel);
    return {
      title: i18n("升阶成功"),
      picture: "fishing/new_ui/tank",
      name: next ? i18n("下一级") : i18n("已满级"),
      rows: tankLines(now, next),
    };
  }
}
