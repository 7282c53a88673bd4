import { RefClass } from "@/extension/basecore/ClassUtils";
import { ShopType_Shop_Enum as Type } from "@/proxy/proto/ShopProto";
import { ShopView, type ShopViewData } from "./ShopView";

/** One shop, without others beside it. */
@RefClass
export class ShopView38 extends ShopView {
  static override readonly demo: ShopViewData = { shopType: Type.ShopTypeHonour };
  override skinName = "shop/prefabs/shopView38";
}
