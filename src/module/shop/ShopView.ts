import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BaseView } from "@/core/view/BaseView";
import { EarlyTaps } from "@/engine/EarlyTaps";
import { bind } from "@/extension/view/ResBase";
import { ShopType_Shop_Enum as Type } from "@/proxy/proto/ShopProto";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { goodsOf } from "./goodsOf";
import { ShopModule, ShopModuleEventType, type SShopInfoVO } from "./ShopModule";
import type { ShopGoodsCellData } from "./ShopUIItem";

export interface ShopViewData {
  shopType: Type;
}

/** Scale of the resource bar with more than two currencies. */
const SMALL_SCALE = 0.72;

/** A shop's goods, and the currencies for them. */
export abstract class ShopView extends bind(BaseView, { list_items: ScrollerListComponent, resourceBar: ResourceBarComponent }) {
  protected curShopType = Type.ShopTypeRefresh;
  protected collect: ShopGoodsCellData[] = [];

  override addEvents(): void {
    this.listen(ShopModule.Ins, ShopModuleEventType.SHOP_INFO_UPDATE, (_event, [{ shopType }]) => {
      if (shopType === this.curShopType) this.draw();
    });
  }

  override updateView({ shopType }: ShopViewData): void {
    this.show(shopType);
  }

  /** A known shop is drawn at once. */
  protected show(shopType: Type): void {
    this.curShopType = shopType;
    this.ui.list_items.dataProvider = [];
    EarlyTaps.Ins.onScreenAppeared(this.ui.list_items.node);
    this.draw();
    if (!this.record) ShopModule.Ins.getShopInfo(shopType);
  }

  protected get record(): SShopInfoVO | undefined {
    return ShopModule.Ins.getLocalShopInfo(this.curShopType);
  }

  protected draw(): void {
    if (this.record) this.updateList(this.record);
  }

  private updateList(info: SShopInfoVO): void {
    this.collect = goodsOf(info);
    const { list_items, resourceBar } = this.ui;
    list_items.refill(this.collect);
    const prices = this.collect.flatMap(({ data }) => data.costs.triples.slice(0, 1));
    const currencies = new Map(prices.map(([type, code]) => [`${type}/${code}`, [type, code] as const]));
    resourceBar.setData({ data: [...currencies.values()] });
    resourceBar.node.scale = currencies.size > 2 ? SMALL_SCALE : 1;
  }
}
