import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import type { Triple } from "@/config/table/columns";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { type Jackpot, JackpotRewardType as Type } from "@/rules/activity/luckyWheel";

interface Cell {
  index: number;
  prize: Jackpot;
  /** How many of a limited prize are left. */
  stock: number | undefined;
}

const CELLS = 10;
const RADIUS = 186;
const WHITE = 0xffffff;
/** Looks of limited prizes. */
const TAGS: Partial<Record<Type, { tag: string; amount: number; tip: number }>> = {
  [Type.Only]: { tag: "common_img_biaoqian1", amount: WHITE, tip: 0xfff601 },
  [Type.Limit]: { tag: "common_img_biaoqian2", amount: 0x67ff57, tip: WHITE },
};

/** Shows a prize with its amount. */
export function showPrize(item: BaseItem, prize: Triple | undefined, color = WHITE): void {
  const entity = GeneralConfig.entityOf(prize);
  item.data = entity;
  if (!item.num || !entity) return;
  item.num.string = NumberFormatUtils.formatNumStyle1(entity.num, "X");
  item.num.node.color = color;
}

/** A prize on the wheel, which stays upright as that turns. */
@RefClass
export class ActView413RewardItem extends bind(ListItemRenderComponent<Cell>, {
  rewardIcon: BaseItem, limitBg: GameSprite, limitTipLb: GameLabel,
}) {
  override setData(cell: Cell): void {
    super.setData(cell);
    const { rewardIcon, limitBg, limitTipLb } = this.ui;
    const { index, prize: { type, reward }, stock } = cell;
    const turn = (2 * Math.PI * index) / CELLS;
    this.node.setPosition(-RADIUS * Math.sin(turn), RADIUS * Math.cos(turn));
    const look = TAGS[type];
    showPrize(rewardIcon, reward[0], look?.amount);
    UIUtils.setGrey(this.node, stock === 0);
    limitBg.node.active = !!look;
    if (!look) return;
    limitBg.source = `resources/new_ui/common/common/${look.tag}`;
    limitTipLb.node.color = look.tip;
    limitTipLb.string = type === Type.Only ? i18n("唯一") : i18n`限:${stock ?? 0}`;
  }
}
