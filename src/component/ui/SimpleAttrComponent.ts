import { GeneralConfig } from "@/core/config/GeneralConfig";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";

interface SimpleAttr {
  type: number;
  /** Text after the name. */
  appendTxt?: string;
  toFixed?: number;
  valueTxtColor?: number;
  [valueKey: string]: number | string | undefined;
}

/** An attribute with a value from the record's field `valueKey`. */
@RefClass
export class SimpleAttrComponent extends bind(BaseComponent<SimpleAttr>, {
  iconSprite: GameSprite,
  attrName: GameLabel,
  attrValue: GameLabel,
}) {
  valueKey = "value";

  override setData(attr: SimpleAttr): void {
    super.setData(attr);
    const { iconSprite, attrName, attrValue } = this.ui;
    iconSprite.source = GeneralConfig.getAttrIcon(attr.type);
    attrName.string = GeneralConfig.getAttrName(attr.type) + (attr.appendTxt ?? "");
    attrValue.string = GeneralConfig.getAttrValueStr(attr.type, Number(attr[this.valueKey] ?? 0), attr.toFixed);
    attrValue.node.color = attr.valueTxtColor ?? 0xffffff;
  }
}
