import { pop } from "@/component/effects/pop";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";

export interface PotentialRow {
  type: number;
  value: number;
  curBarMaxValue: number;
  /** Gain of the last cultivation. */
  count?: number;
}

const BARS = ["red", "green", "blue", "yellow"];

/** Progress of an attribute to its cap. */
@RefClass
export class HeroUpPotentialityAttrItem extends bind(BaseComponent<PotentialRow>, {
  icon: GameSprite,
  lb_attr: GameLabel,
  bar: GameSprite,
  progress: commonProgressBar,
  gain: Node,
  lb_gain: GameLabel,
  effect: GameSpine,
  shine: GameSpine,
}) {
  private shownValues = "";

  override setData(row: PotentialRow): void {
    super.setData(row);
    const { type, value, curBarMaxValue, count } = row;
    // A running animation isn't restarted.
    const values = [type, value, curBarMaxValue, count].join();
    if (values === this.shownValues) return;
    this.shownValues = values;
    const { icon, lb_attr, bar, progress, gain, lb_gain, effect, shine } = this.ui;
    icon.source = GeneralConfig.getAttrIcon(type);
    lb_attr.string = GeneralConfig.getAttrName(type);
    lb_attr.node.color = shine.node.color = GeneralConfig.getAttrColor(type);
    bar.source = `resources/new_ui/common/progress_bar/${BARS[type - 1] ?? "green"}`;
    progress.init(value - (count ?? 0), curBarMaxValue);
    gain.active = !!count;
    lb_gain.string = count ? `+${count}` : "";
    if (!count) return;
    progress.curValue = value;
    pop(gain);
    effect.restart("ui_sx");
    shine.restart("ui_sg");
  }
}
