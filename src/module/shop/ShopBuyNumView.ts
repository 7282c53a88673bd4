import { ShopLO } from "@/config/shop";
import type { Triple } from "@/config/table";
import { i18n } from "@/extension/language/i18n";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ShopType_Shop_Enum as Type } from "@/proxy/proto/ShopProto";
import { BuyPanel, type BuyRecord, buyText } from "../common/BuyPanel";
import type { IEntityData } from "../common/entites/BaseEntityDataLoader";
import { buyUnlessPending } from "../common/once";
import { ShopModule, ShopModuleEventType } from "./ShopModule";

export interface ShopBuyNumData extends BuyRecord {
  shopConfig: ShopLO;
  type: number;
  id: number;
  grid: number;
  /** The price of one piece. */
  costs: Iterable<IEntityData>;
}

/** Asks how many of a shop's goods to buy. */
@RefClass
export class ShopBuyNumView extends BuyPanel<ShopBuyNumData> {
  static override readonly demo = (): ShopBuyNumData => {
    const type = Type.ShopTypeRefresh;
    const { id, grid } = ShopModule.Ins.getLocalShopInfo(type)!.buyRecords[0]!;
    const shopConfig = ShopLO.get(id)!;
    return { shopConfig, type, id, grid, costs: shopConfig.costs.entites, add10: true };
  };

  override addEvents(): void {
    super.addEvents();
    this.listen(ShopModule.Ins, ShopModuleEventType.SHOP_INFO_UPDATE, (_event, [{ shopType }]) => {
      if (shopType === this.record.type) this.follow();
    });
  }

  /** The shop may have changed its goods. */
  private follow(): void {
    const { id, type, grid } = this.record;
    const isSold = ShopModule.Ins.getLocalShopInfo(type)!.buyRecords.some((record) => record.id === id && record.grid === grid);
    if (isSold) this.updateView({ ...this.record, buyNum: this.count });
    else this.end(i18n("商品已更换"));
  }

  override updateView(goods: ShopBuyNumData): void {
    const { id, type, grid, shopConfig, costs } = goods;
    const maxBuyNum = ShopModule.Ins.getMaxNum(id);
    const hasBuyNum = ShopModule.Ins.getPurchasedNum(type, id, grid);
    const bottom_tips = Number.isFinite(maxBuyNum) ? i18n`剩余${maxBuyNum - hasBuyNum}次` : "";
    const itemCfg = shopConfig.reward.entites.get(0) ?? undefined;
    const prices = Array.from(costs, ({ type: kind, code, num = 0 }): Triple => [kind, code, num]);
    super.updateView({ ...goods, itemCfg, prices, maxBuyNum, hasBuyNum, bottom_tips, caption: buyText() });
  }

  protected override buy(count: number): void {
    const { id, grid, shopConfig } = this.record;
    // Only the first piece has to be checked: the panel offers no more than the player can pay.
    if (!shopConfig.costs.checkEnough(true)) return;
    // The same purchase wouldn't be sent again before the answer.
    if (buyUnlessPending(`goods ${id} ${grid} ${count}`, () => ShopModule.Ins.buyGoods(id, grid, count))) this.close();
  }
}
