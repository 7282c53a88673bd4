import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GrayEffect } from "@/extension/components/GrayEffect";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { type Jackpot, JackpotRewardType as Type } from "@/rules/activity/luckyWheel";

interface Cell {
  index: number;
  prize: Jackpot;
  /** How many are left of a limited one. */
  left: number | undefined;
}

const CELLS = 10;
const RADIUS = 186;
const TAGS: Partial<Record<Type, string>> = { [Type.Only]: "common_img_biaoqian1", [Type.Limit]: "common_img_biaoqian2" };

/** A prize on the wheel, which stays upright as that turns. */
@RefClass
export class ActView413RewardItem extends bind(ListItemRenderComponent<Cell>, {
  rewardIcon: BaseItem, limitBg: GameSprite, limitTipLb: GameLabel,
}) {
  override setData(cell: Cell): void {
    super.setData(cell);
    const { rewardIcon, limitBg, limitTipLb } = this.ui;
    const { index, prize: { type, reward }, left } = cell;
    const turn = (2 * Math.PI * index) / CELLS;
    this.node.setPosition(-RADIUS * Math.sin(turn), RADIUS * Math.cos(turn));
    rewardIcon.data = GeneralConfig.entityOf(reward[0]);
    rewardIcon.getComponent(GrayEffect)!.enabled = left === 0;
    limitBg.source = TAGS[type] ? `resources/new_ui/common/common/${TAGS[type]}` : "";
    limitBg.node.active = !!TAGS[type];
    limitTipLb.string = type === Type.Only ? i18n("唯一") : i18n`限:${left ?? 0}`;
  }
}
