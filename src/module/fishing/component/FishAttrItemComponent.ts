import { FishingAttrDescLO } from "@/config/fishing";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { MathLabel } from "@/extension/game/MathLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";

export interface FishAttr {
  type?: number;
  value?: number;
  toFixed?: number;
  formatValue?: boolean;
  /** Start of the animated value. */
  initValue?: number;
  /** The `direct` fields replace what the type defines. */
  directNameTxt?: string;
  directValue?: number | string;
  directValueSuffix?: string;
  directIconSource?: string;
  valuePrefix?: string;
  showAttrIcon?: boolean;
  showAttrName?: boolean;
  showBackgroung?: boolean;
  typeTxtColor?: string;
  typeTxtSize?: number;
  valueTxtColor?: string;
  valueTxtSize?: number;
}

/** An attribute of the fisher. */
@RefClass
export class FishAttrItemComponent extends bind(BaseComponent<FishAttr>, {
  iconSprite: GameSprite,
  attrName: GameLabel,
  attrValue: MathLabel,
  backgroung: Node,
}) {
  override setData(attr: FishAttr): void {
    super.setData(attr);
    const { iconSprite, attrName, backgroung } = this.ui;
    const { type = 0, directIconSource = "", directNameTxt, showAttrIcon = true, showAttrName = true, showBackgroung = false } = attr;
    iconSprite.node.active = showAttrIcon && !!directIconSource;
    iconSprite.source = directIconSource;
    attrName.node.active = showAttrName;
    const name = directNameTxt === undefined ? (FishingAttrDescLO.get(type)?.name ?? "") : i18n(directNameTxt);
    attrName.string = i18n`${name}：`;
    setStyle(attrName, attr.typeTxtColor, attr.typeTxtSize);
    backgroung.active = showBackgroung;
    this.showValue(attr);
  }

  private showValue(attr: FishAttr): void {
    const { attrValue } = this.ui;
    const { type = 0, value, toFixed = 0, directValue, formatValue, initValue, valuePrefix = "" } = attr;
    setStyle(attrValue, attr.valueTxtColor, attr.valueTxtSize);
    if (value === undefined && directValue === undefined) {
      attrValue.string = "";
      return;
    }
    const prefix = valuePrefix && i18n(valuePrefix);
    const suffix = attr.directValueSuffix ?? "%";
    const textOf = (shown: number | string): string => {
      const number = typeof shown === "number" && formatValue ? NumberFormatUtils.formatNumStyle1(shown) : shown;
      return `${prefix}${number}${suffix}`;
    };
    if (typeof directValue === "string") {
      attrValue.string = textOf(directValue);
      return;
    }
    attrValue.format = (shown) => textOf(directValue === undefined ? GeneralConfig.getFishingAttrValue(type, shown, toFixed) : shown);
    attrValue.jump(directValue ?? value ?? 0, initValue);
  }
}

function setStyle(label: GameLabel | MathLabel, color?: string, size?: number): void {
  if (color) label.node.color = parseColor(color);
  if (size) label.fontSize = size;
}
