import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";

export interface SBuyRecordVO {
  /** Of the goods. */
  id: number;
  grid: number;
  num: number;
}

export interface SShopInfoVO {
  buyRecords: readonly SBuyRecordVO[];
}

/** The shops that the player has seen. None has opened yet. */
@MVCRegister
export class ShopModule extends BaseModule {
  static get Ins(): ShopModule {
    return ins(ShopModule);
  }

  getShopInfo(_shopType: number, _callback?: () => void): void {}

  getLocalShopInfo(_shopType: number): SShopInfoVO | undefined {
    return undefined;
  }
}
