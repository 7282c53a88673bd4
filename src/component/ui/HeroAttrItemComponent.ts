import { GeneralConfig } from "@/core/config/GeneralConfig";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";

export interface HeroAttr {
  type: number;
  /** As records hold it. */
  value?: number;
  /** "+" for a gain. */
  valuePrefix?: string;
  toFixed?: number;
  typeTxtColor?: number;
  valueTxtColor?: number;
  /** Said in place of the attribute's name. */
  directNameTxt?: string;
  /** And in place of its value. */
  directValue?: string;
  /** What it stands on. */
  showBackgroung?: boolean;
  showAttrIcon?: boolean;
}

/** An attribute: its icon, name and value. */
@RefClass
export class HeroAttrItemComponent extends bind(BaseComponent<HeroAttr>, {
  iconSprite: GameSprite,
  attrName: GameLabel,
  attrValue: GameLabel,
  backgroung: Node,
}) {
  override setData(attr: HeroAttr): void {
    super.setData(attr);
    const { type, value = 0, valuePrefix = "", toFixed, showAttrIcon = true, showBackgroung = true } = attr;
    const { iconSprite, attrName, attrValue, backgroung } = this.ui;
    iconSprite.source = showAttrIcon ? GeneralConfig.getAttrIcon(type) : "";
    attrName.string = attr.directNameTxt ?? GeneralConfig.getAttrName(type);
    attrName.node.color = attr.typeTxtColor ?? 0xffffff;
    attrValue.string = valuePrefix + (attr.directValue ?? GeneralConfig.getAttrValueStr(type, value, toFixed));
    attrValue.node.color = attr.valueTxtColor ?? 0xffffff;
    backgroung.active = showBackgroung;
  }
}
