import "@/component/effects/LightMoveEffect";
import "@/component/effects/CustomShadowEffect";
import type { ShopLO } from "@/config/shop";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../common/openScreen";
import { lockReason } from "./goodsOf";
import { ShopModule } from "./ShopModule";

export interface ShopGoodsCellData {
  /** Id of the goods. */
  alterOptiId: number;
  data: ShopLO;
  shopType: number;
  grid: number;
  /** Purchases so far. */
  buyNum: number;
  /** Special goods glow. */
  effect: boolean;
  limitTips: string;
  add10: boolean;
}

/** Goods on sale: item, price, and how many are left. */
@RefClass
export class ShopUIItem extends bind(BaseComponent<ShopGoodsCellData>, {
  baseItemNode: BaseItem,
  gp_effect: Node,
  special: GameSpine,
  gp_discount: Node,
  blb_discount: GameLabel,
  lab_name: GameLabel,
  node_purchase: ColorCostBtnComponent,
  lb_limit: GameLabel,
  sold: Node,
}) {
  override onEnable(): void {
    this.onPress(this.ui.node_purchase, this.buy);
  }

  override setData(goods: ShopGoodsCellData): void {
    super.setData(goods);
    const { data: config, effect, limitTips } = goods;
    const { baseItemNode, gp_effect, special, gp_discount, blb_discount, lab_name, node_purchase, lb_limit, sold } = this.ui;
    const item = config.reward.entites.get(0) ?? null;
    baseItemNode.loader = item;
    lab_name.string = config.name || (item?.name ?? "");
    gp_effect.active = effect;
    special.source = config.isSpecial;
    special.repeat(config.isSpecial.split("/").at(-1)!);
    gp_discount.active = config.discount > 0 && config.discount < 10;
    blb_discount.string = ZoneUtils.Ins.getDiscount(config.discount * 10);
    node_purchase.cost = config.costs.triples;
    node_purchase.color = lockReason(config) ? BTN_COLOR.SMALL_GREY : BTN_COLOR.SMALL_YELLOW;
    const { remainingNum } = this;
    node_purchase.node.active = remainingNum > 0;
    sold.active = !remainingNum;
    lb_limit.string = Number.isFinite(remainingNum) ? `${limitTips || i18n("剩余")} ${remainingNum}` : limitTips;
  }

  private get remainingNum(): number {
    return Math.max(ShopModule.Ins.getMaxNum(this.data.alterOptiId) - this.data.buyNum, 0);
  }

  /** Buys a single item at once; for several the player chooses how many. */
  private buy(): void {
    const { data: config, alterOptiId: id, shopType: type, grid, add10 } = this.data;
    const lock = lockReason(config);
    if (lock) return PopMgr.Ins.show(lock);
    if (this.remainingNum > 1) {
      openScreen("ShopBuyNumView", { shopConfig: config, type, id, grid, costs: config.costs.entites, buyNum: 1, add10 });
    } else if (config.costs.checkEnough(true)) {
      ShopModule.Ins.buyGoods(id, grid, 1);
    }
  }
}
