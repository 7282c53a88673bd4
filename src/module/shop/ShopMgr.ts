import { ins } from "@/extension/basecore/state";
import type { ShopType_Shop_Enum } from "@/proxy/proto/ShopProto";
import { openScreen } from "../common/openScreen";

/** The way to the shops. */
export class ShopMgr {
  static get Ins(): ShopMgr {
    return ins(ShopMgr);
  }

  openByType(data: { shopType: ShopType_Shop_Enum }): void {
    openScreen("ShopRefreshView", data);
  }
}
