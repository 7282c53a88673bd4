import type { Attribute } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { MathLabel } from "@/extension/game/MathLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EAttrType_Battle_Enum as Attr } from "@/proxy/proto/BattleProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";

/** An attribute with its old and its new value. */
export interface AttrChange {
  icon?: string;
  name: string;
  nameColor?: number;
  leftAttr: number;
  rightAttr: number;
  leftAttrSuffix?: string;
  rightAttrSuffix?: string;
  formatValue?: boolean;
  showBackground?: boolean;
  /** Whether there is no new value. */
  needHide?: boolean;
  /** Text in place of the values. */
  words?: string;
  /** Whether the value is animated from the old to the new one. */
  runs?: boolean;
}

@RefClass
export class HeroUpgradeAttrItem extends bind(BaseComponent<AttrChange>, {
  background: Node,
  icon: GameSprite,
  lb_attrName: GameLabel,
  lb_left: GameLabel,
  arrow: Node,
  lb_right: MathLabel,
}) {
  override setData(change: AttrChange): void {
    super.setData(change);
    const { background, icon, lb_attrName, lb_left, arrow, lb_right } = this.ui;
    const text = (value: number): string => (change.formatValue ? NumberFormatUtils.formatNumStyle1(value) : String(value));
    const { words } = change;
    background.active = !!change.showBackground;
    lb_right.node.active = !change.needHide;
    arrow.active = !change.needHide && words === undefined;
    icon.source = change.icon ?? "";
    lb_attrName.string = change.name;
    lb_attrName.node.color = change.nameColor ?? 0xffffff;
    lb_left.string = words === undefined ? text(change.leftAttr) + (change.leftAttrSuffix ?? "") : "";
    lb_right.format = (value) => words ?? text(value) + (change.rightAttrSuffix ?? "");
    lb_right.jump(change.rightAttr, change.runs ? change.leftAttr : undefined);
    lb_right.node.color = change.rightAttr > change.leftAttr ? 0x9df27a : 0xffffff;
  }
}

/** Returns the change of an attribute. The values are those of records. */
export function attrChange(type: number, before: number | undefined, now: number | undefined): AttrChange {
  const suffix = GeneralConfig.getAttrSuffix(type);
  return {
    name: i18n`${GeneralConfig.getAttrName(type)}：`,
    leftAttr: GeneralConfig.getAttrValue(type, before),
    rightAttr: GeneralConfig.getAttrValue(type, now),
    leftAttrSuffix: suffix,
    rightAttrSuffix: suffix,
    formatValue: true,
  };
}

/** Returns the changes between two steps, whose attributes may differ. `look` may add an icon or a colour to an attribute's row. */
export const changesByType = (
  before: readonly Attribute[] = [],
  now: readonly Attribute[] = before,
  look?: (type: number) => Partial<AttrChange>,
): AttrChange[] =>
  now.map(([type, value]) => {
    const [, oldValue] = before.find(([oldType]) => oldType === type) ?? [];
    return { ...attrChange(type, oldValue, value), ...look?.(type) };
  });

/** A hero's basic attributes, in the order of lists. */
export const BASIC_ATTRS = [Attr.Atk, Attr.Life, Attr.Defence, Attr.Speed] as const;

/** Returns their changes between two records. */
export const attrChanges = (before: Hero, now: Hero): AttrChange[] =>
  BASIC_ATTRS.map((type) => attrChange(type, before.attr?.getValue(type), now.attr?.getValue(type)));

/** Gives every second row a background. */
export const striped = (rows: readonly AttrChange[]): AttrChange[] =>
  rows.map((row, i) => ({ ...row, showBackground: i % 2 === 1 }));
