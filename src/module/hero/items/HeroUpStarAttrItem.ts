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
    const text = (amount: number): string => NumberFormatUtils.formatNumStyle1(GeneralConfig.getAttrValue(type, amount));
    icon.source = GeneralConfig.getAttrIcon(type);
    lb_attr.string = GeneralConfig.getAttrName(type);
    lb_now.string = text(value);
    lb_gain.string = `(+${text(gain)})`;
    lb_next.string = text(value + gain);
  }
}
