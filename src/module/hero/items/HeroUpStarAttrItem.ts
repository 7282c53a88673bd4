import { GeneralConfig } from "@/core/config/GeneralConfig";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";

/** An attribute with what the next star adds to it. */
@RefClass
export class HeroUpStarAttrItem extends bind(BaseComponent<{ type: number; value: number; gain: number }>, {
  icon: GameSprite,
  lb_attr: GameLabel,
  lb_now: GameLabel,
  lb_gain: GameLabel,
  lb_next: GameLabel,
}) {
  override setData(row: { type: number; value: number; gain: number }): void {
    super.setData(row);
    const { type, value, gain } = row;
    const { icon, lb_attr, lb_now, lb_gain, lb_next } = this.ui;
    const now = GeneralConfig.getAttrValue(type, value);
    const next = GeneralConfig.getAttrValue(type, value + gain);
    const text = NumberFormatUtils.formatNumStyle1;
    icon.source = GeneralConfig.getAttrIcon(type);
    lb_attr.string = GeneralConfig.getAttrName(type);
    lb_now.string = text(now);
    lb_gain.string = `(+${text(next - now)})`;
    lb_next.string = text(next);
  }
}
