import { ins } from "@/extension/basecore/state";
import { ShopType_Shop_Enum as Type } from "@/proxy/proto/ShopProto";
import { openScreen } from "../common/openScreen";

/** Shops that have a tab on the large screen. */
export const SHOP_TABS: readonly Type[] = [Type.ShopTypeRefresh, Type.ShopTypeMystery];

/** Opens shops. */
export class ShopMgr {
  static get Ins(): ShopMgr {
    return ins(ShopMgr);
  }

  openByType(data: { shopType: Type }): void {
    openScreen(SHOP_TABS.includes(data.shopType) ? "ShopRefreshView" : "ShopView38", data);
  }
}
