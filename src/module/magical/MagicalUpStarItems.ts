import { GeneralConfig } from "@/core/config/GeneralConfig";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { entryInfo_GameDef_S2C as Entry } from "@/proxy/proto/GameDefProto";
import { MagicalUtil } from "./MagicalUtil";
import { entryRow, iconOf } from "./treasureRows";

const COLORS = { white: 0xffffff, dark: 0x999999 };

export interface EntryCell {
  pos: number;
  info: Entry;
  /** The entry has more stars than the treasure. */
  actived: boolean;
  selected: boolean;
  onClickItem(pos: number): void;
}

/** An entry of the treasure. */
@RefClass
export class MagicalUpStarSubViewAttrItem extends bind(BaseComponent<EntryCell>, {
  activeLine: Node,
  selectEffect: GameSpine,
  icon: GameSprite,
  attrName: GameLabel,
  starLabel: GameLabel,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.onClickItem(this.data.pos));
  }

  override setData(cell: EntryCell): void {
    super.setData(cell);
    const { pos, info, actived, selected } = cell;
    const { activeLine, selectEffect, icon, attrName, starLabel } = this.ui;
    const { level = 0 } = info;
    const hasNextLevel = !!MagicalUtil.getMagicalUpStarPosCfg(pos, level + 1);
    activeLine.active = actived;
    selectEffect.node.active = selected && hasNextLevel;
    if (selected && hasNextLevel) selectEffect.repeat("ui_sx_xz");
    const row = entryRow(info);
    this.getComponent(GameButton)!.enabled = !!row;
    icon.source = row ? iconOf(row) : "";
    attrName.string = info.isShow ? "" : i18n("无");
    starLabel.string = `★${level}`;
    icon.node.color = attrName.node.color = selected && !actived ? COLORS.dark : COLORS.white;
    for (const { node } of [icon, attrName]) UIUtils.setGrey(node, !selected && !actived);
  }
}

export interface StarRow {
  type: number;
  leftValue: number;
  rightValue: number;
  rightValueTxtColor: number;
}

/** An attribute of the stars, now and after the next step. */
@RefClass
export class MagicalUpStarAttrItem extends bind(BaseComponent<StarRow>, {
  icon: GameSprite,
  attrName: GameLabel,
  leftValue: GameLabel,
  rightValue: GameLabel,
}) {
  override setData(row: StarRow): void {
    super.setData(row);
    const { icon, attrName, leftValue, rightValue } = this.ui;
    icon.source = GeneralConfig.getAttrIcon(row.type);
    attrName.string = GeneralConfig.getAttrName(row.type);
    leftValue.string = GeneralConfig.getAttrValueStr(row.type, row.leftValue);
    rightValue.string = GeneralConfig.getAttrValueStr(row.type, row.rightValue);
    rightValue.node.color = row.rightValueTxtColor;
  }
}
