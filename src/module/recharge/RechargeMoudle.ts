import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";

export enum RechargeModuleEventType {
  GoodListUpdated = 0,
  RechargeMainViewClose = 1,
  RechargeActivityChanged = 2,
  /** An order has been paid; its id. */
  PushRechargeSuccessPPush = 3,
  /** A recharge has been credited. */
  PushRechargePPush = 4,
}

/** Goods sold for money, as the account server lists them. */
export interface RechargeGoods {
  id: number | string;
  price: number | string;
  diamond?: number;
}

@MVCRegister
export class RechargeModule extends BaseModule {
  static get Ins(): RechargeModule {
    return ins(RechargeModule);
  }

  private goods: RechargeGoods[] = [];

  get goodList(): readonly RechargeGoods[] {
    return this.goods;
  }

  set goodList(goods: readonly RechargeGoods[]) {
    this.goods = [...goods];
    this.dispatchEvent(RechargeModuleEventType.GoodListUpdated);
  }
}
