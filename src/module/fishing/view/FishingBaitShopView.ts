import { RefClass } from "@/extension/basecore/ClassUtils";
import { ShopType_Shop_Enum as Type } from "@/proxy/proto/ShopProto";
import { ShopView, type ShopViewData } from "../../shop/ShopView";

/** Shop for bait and whetstones. */
@RefClass
export class FishingBaitShopView extends ShopView {
  override skinName = "fishing/prefabs/fishingBaitShopView";
  private onCloseCB: (() => void) | undefined;

  override updateView({ onCloseCB }: Partial<ShopViewData> & { onCloseCB?: () => void } = {}): void {
    this.onCloseCB = onCloseCB;
    this.show(Type.ShopTypeBait);
  }

  override onClose(): void {
    this.onCloseCB?.();
  }
}
