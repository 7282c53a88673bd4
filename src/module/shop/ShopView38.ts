import { ShopWorkLO } from "@/config/shop";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { ShopType_Shop_Enum as Type } from "@/proxy/proto/ShopProto";
import { ShopView, type ShopViewData } from "./ShopView";

/** Screen for a single shop. */
@RefClass
export class ShopView38 extends bind(ShopView, { lb_title: GameLabel }) {
  static override readonly demo: ShopViewData = { shopType: Type.ShopTypeHonour };
  override skinName = "shop/prefabs/shopView38";
  override isOpaque = true;

  override updateView(data: ShopViewData): void {
    super.updateView(data);
    this.ui.lb_title.string = ShopWorkLO.get(data.shopType)?.shopName ?? "";
  }
}
