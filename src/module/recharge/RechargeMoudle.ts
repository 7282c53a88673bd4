import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { Json } from "@/extension/basecore/Json";
import { ins } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import type { RechargeInfo_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { PlayerModule } from "../player/PlayerModule";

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
  /** In place of the price, and in place of its whole text. */
  price_show?: number | string;
  price_name?: string;
  price_currency_code?: string;
  product_id?: string;
  product_name?: string;
  diamond?: number;
  give?: number;
  buy_num?: number;
  module_id?: number | string;
  /** JSON text of triples. */
  rewards?: string;
  /** What the platform is asked to do; "buy" without it. */
  action?: string;
  isMonthCard?: boolean;
}

/** What a feature sells through a purchase. */
export interface ModulePayExt {
  activityType?: number | string;
  code?: number;
  productName?: string;
  reward?: readonly (readonly number[])[];
}

/** A purchase from its order to the end of its payment. The platform knows it by these names. */
export interface PurchaseVO {
  count: number;
  itemId: number | string;
  itemSDKId: string;
  itemName: string;
  itemPrice: number;
  gold: number;
  goldEx: number;
  price_currency_code: string;
  action: string;
  orderID: string;
  isMonthCard: boolean;
  playerName: string;
  playerId: number;
  serverId: string;
  serverName: string;
  type: number;
  userID: string;
  code: string;
  modulePayExt: ModulePayExt;
  purchaseCB?: (() => void) | undefined;
  getOrderCB?: (() => void) | undefined;
  orderDt?: unknown;
  sdkExt?: unknown;
  prepare_id?: unknown;
}

/** What the player has paid so far. */
export class RechargeInfo {
  count = 0;
  record: { gifts?: number[] } = {};
  totalMoney = 0;
  monthTotal = 0;
  dailyTotal = 0;
  hadVoucher = false;

  update({ count = 0, record, totalMoney = 0, monthTotal = 0, dailyTotal = 0, hadVoucher = false }: RechargeInfo_PlayerInfo_S2C): void {
    Object.assign(this, { count, totalMoney, monthTotal, dailyTotal: dailyTotal / 100, hadVoucher });
    this.record = (Json.parse(record || "{}") ?? {}) as RechargeInfo["record"];
  }
}

@MVCRegister
export class RechargeModule extends BaseModule {
  static get Ins(): RechargeModule {
    return ins(RechargeModule);
  }

  /** The one that is under way. */
  purchaseInfo: PurchaseVO | undefined;
  private goods: RechargeGoods[] = [];

  override onEnterGame(): void {
    SDKMgr.Ins.addListener(SDKMgrEvents.PayCB, (_event: number, [answer]: EventArgs) => this.release(answer?.orderID));
    this.addListener(RechargeModuleEventType.PushRechargeSuccessPPush, (_event: number, [orderId]: EventArgs) => this.release(orderId));
  }

  get goodList(): readonly RechargeGoods[] {
    return this.goods;
  }

  set goodList(goods: readonly RechargeGoods[]) {
    this.goods = [...goods];
    this.dispatchEvent(RechargeModuleEventType.GoodListUpdated);
  }

  getGoodInfo(id: number | string): RechargeGoods | undefined {
    return this.goods.find((goods) => String(goods.id) === String(id));
  }

  getRechargeInfo(): RechargeInfo {
    const info = new RechargeInfo();
    const record = PlayerModule.Ins.playerVip?.rechargeInfo;
    if (record) info.update(record);
    return info;
  }

  /** A payment is over, whichever way; an answer that names another order isn't for the present one. */
  private release(orderId?: string): void {
    if (!orderId || orderId === this.purchaseInfo?.orderID) this.purchaseInfo = undefined;
  }
}
