import { pop } from "@/component/effects/pop";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { MathLabel } from "@/extension/game/MathLabel";
import { bind } from "@/extension/view/ResBase";

export interface HeroAttr {
  type: number;
  /** Raw value, as in records. */
  value?: number;
  /** "+" for a gain. */
  valuePrefix?: string;
  toFixed?: number;
  typeTxtColor?: number;
  valueTxtColor?: number;
  /** Text in place of the attribute's name. */
  directNameTxt?: string;
  /** Text in place of the value. */
  directValue?: string;
  showBackgroung?: boolean;
  showAttrIcon?: boolean;
  /** Value from which the number counts up. */
  initValue?: number;
  /** Id of the hero. When the same hero's value rises, the number counts up to it. */
  owner?: string;
}

/** Colour of a value that is counting up. */
const RISING_COLOR = 0x9df27a;
/** Width of a text in the value's place, in pixels. */
const TEXT_WIDTH = 160;

/** An attribute: its icon, name and value. */
@RefClass
export class HeroAttrItemComponent extends bind(BaseComponent<HeroAttr>, {
  iconSprite: GameSprite,
  attrName: GameLabel,
  attrValue: MathLabel,
  backgroung: Node,
}) {
  private shown: HeroAttr | undefined;
  /** Width of a value in the prefab. */
  private valueWidth: number | undefined;

  override setData(attr: HeroAttr): void {
    const previous = this.shown;
    this.shown = attr;
    super.setData(attr);
    const { type, value = 0, valuePrefix = "", toFixed, showAttrIcon = true, showBackgroung = true } = attr;
    const { iconSprite, attrName, attrValue, backgroung } = this.ui;
    backgroung.active = showBackgroung;
    iconSprite.node.active = showAttrIcon;
    iconSprite.source = showAttrIcon ? GeneralConfig.getAttrIcon(type) : "";
    attrName.string = attr.directNameTxt ?? GeneralConfig.getAttrName(type);
    attrName.node.color = attr.typeTxtColor ?? 0xffffff;
    const isSame = !!attr.owner && previous?.owner === attr.owner && previous.type === type;
    // The number may still be counting up.
    if (isSame && value === previous.value) return;
    attrValue.format = (shown) => valuePrefix + (attr.directValue ?? GeneralConfig.getAttrValueStr(type, shown, toFixed));
    this.valueWidth ??= attrValue.node.width;
    attrValue.node.width = attr.directValue === undefined ? this.valueWidth : TEXT_WIDTH;
    attrValue.node.color = attr.valueTxtColor ?? 0xffffff;
    if (isSame && value > (previous.value ?? 0)) this.countUp(value);
    else attrValue.jump(value, attr.initValue);
  }

  private countUp(value: number): void {
    const { attrValue } = this.ui;
    const { node } = attrValue;
    const { color } = node;
    node.color = RISING_COLOR;
    attrValue.value = value;
    pop(node, 1);
    const restoreColor = (): void => {
      node.color = color;
    };
    this.scheduleOnce(restoreColor, 2 * attrValue.duration);
  }
}
