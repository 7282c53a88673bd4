import { ConfigMgr } from "@/core/config/ConfigMgr";
import { PerformType } from "@/core/constant/ClientEnum";
import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import type { SdkRecord } from "@/platform/host";
import { Json } from "@/extension/basecore/Json";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { RechargeInfo_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { letterGift } from "@/rules/activity/letterGift";
import { GOODS_KIND } from "@/rules/recharge";
import { ActivityModule, ActivityModuleEventType } from "../activity/ActivityModule";
import { BagModule } from "../bag/BagModule";
import { HangUpModule } from "../hangup/HangUpModule";
import { openScreen } from "../common/openScreen";
import { RESOURCE_BAR_WAY_CONFIG } from "../common/ResourceBarConfig";
import { PlayerModule } from "../player/PlayerModule";
import { RechargeMgr } from "./RechargeMgr";

export enum RechargeModuleEventType {
  GoodListUpdated = 0,
  RechargeMainViewClose = 1,
  RechargeActivityChanged = 2,
  /** An order has been paid; its id. */
  PushRechargeSuccessPPush = 3,
  /** A recharge has been credited. */
  PushRechargePPush = 4,
}

export const isMoneyPack = ({ module_id }: RechargeGoods): boolean => Number(module_id) === GOODS_KIND.diamonds;
export const isMoneyOnly = ({ module_id }: RechargeGoods): boolean => Number(module_id) === GOODS_KIND.moneyOnly;

/** Goods sold for money, as the account server lists them. */
export interface RechargeGoods {
  id: number | string;
  price: number | string;
  /** Replace the price, and the whole text of the price. */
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
  /** Method called on the platform; "buy" by default. */
  action?: string;
  isMonthCard?: boolean;
}

/** Leaves out fields that are null or "": account servers may list all, whether they have a value or not. */
const withoutBlanks = (goods: RechargeGoods): RechargeGoods =>
  Object.fromEntries(Object.entries(goods).filter(([, value]) => value !== null && value !== "")) as unknown as RechargeGoods;

/** What a feature adds to a purchase. */
export interface ModulePayExt {
  activityType?: number | string;
  code?: number;
  productName?: string | undefined;
  reward?: readonly (readonly number[])[] | undefined;
}

/** A purchase from its order to the end of its payment. The platform knows it by these names. */
export interface PurchaseVO {
  count: number;
  itemId: number | string;
  itemSDKId: string;
  itemName: string;
  itemPrice: number;
  /** The price that the player has seen. */
  price_show: number | string;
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
    // Only the day's total comes in hundredths.
    Object.assign(this, { count, totalMoney, monthTotal, dailyTotal: dailyTotal / 100, hadVoucher });
    this.record = (Json.parse(record || "{}") ?? {}) as RechargeInfo["record"];
  }
}

/** Whether vouchers buy goods in this region. */
export const takesVouchers = (): boolean => [ZoneType.KR, ZoneType.EN, ZoneType.SEA].includes(ZoneUtils.Ins.area);
const hasVoucherSwitch = (): boolean => !!SDKMgr.Ins.getPerformConfig<unknown>(PerformType.RechargeVouchers, 1);

@MVCRegister
export class RechargeModule extends BaseModule {
  static get Ins(): RechargeModule {
    return ins(RechargeModule);
  }

  declare readonly events: Carries<RechargeModuleEventType, {
    [RechargeModuleEventType.RechargeActivityChanged]: [code: number];
    [RechargeModuleEventType.PushRechargeSuccessPPush]: [orderId?: string];
  }>;

  /** The current purchase. */
  purchaseInfo: PurchaseVO | undefined;
  private goods: RechargeGoods[] = [];

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Feature.Recharge, () => RechargeMgr.Ins.openRechargeView());
    const itemWays = RESOURCE_BAR_WAY_CONFIG.value[Entity.EEntityTypeItem] ?? {};
    itemWays[this.vouchersCode] = { openDetail: () => this.offerVouchers() };
    RESOURCE_BAR_WAY_CONFIG.value[Entity.EEntityTypeItem] = itemWays;
    SDKMgr.Ins.addListener(SDKMgrEvents.PayCB, (_event, [answer]) => this.onPayment(answer));
    this.addListener(RechargeModuleEventType.PushRechargeSuccessPPush, (_event, [orderId]) => this.endPurchase(orderId));
    const onActivityChange = (code: number): void => {
      if (code === Act.Vouchers2) this.dispatchEvent(RechargeModuleEventType.RechargeActivityChanged, code);
    };
    ActivityModule.Ins.addListener(ActivityModuleEventType.INFO_UPDATE, (_event, [code]) => onActivityChange(code));
    // Activities show prices.
    this.addListener(RechargeModuleEventType.GoodListUpdated, () => ActivityModule.Ins.refresh());
    ActivityModule.Ins.addListener(ActivityModuleEventType.INFOS_UPDATE, () => onActivityChange(Act.Vouchers2));
  }

  /** A purchase may have been delivered meanwhile. */
  override onUpdateData(): void {
    RechargeMgr.Ins.getGoodList();
  }

  /** Code of the voucher. */
  get vouchersCode(): number {
    return ConfigMgr.getConstJson<number>("VouchersCode") ?? 0;
  }

  /** Opens the page where vouchers are sold: the list of goods, or a page of their own. */
  offerVouchers(): void {
    if (this.goods.some(isMoneyOnly)) openScreen("RechargeView", { index: 1 });
    else ActivityModule.Ins.openThridRecharge();
  }

  /** Config of the vouchers' activity. */
  get vouchersInfo(): { t_const?: { sectionId?: number } } | undefined {
    return ActivityModule.Ins.configOf(Act.Vouchers2, letterGift);
  }

  /** Vouchers are offered to the player. */
  isRechargeVouchersOpen(): boolean {
    return ZoneUtils.Ins.area === ZoneType.KR && hasVoucherSwitch() && !!this.vouchersInfo && this.isPastVoucherSection();
  }

  /** Whether resource bars show the number of vouchers. */
  showRechargeVouchersBarUI(): boolean {
    if (!hasVoucherSwitch()) return false;
    if (ZoneUtils.Ins.area === ZoneType.GAT) return HangUpModule.Ins.sectionId >= (ConfigMgr.getConstJson<number>("TwGoldShow") ?? 0);
    if (!takesVouchers()) return false;
    return this.vouchersInfo ? this.isPastVoucherSection() : BagModule.Ins.getItemNumByID(this.vouchersCode) > 0;
  }

  private isPastVoucherSection(): boolean {
    return HangUpModule.Ins.sectionId > (this.vouchersInfo?.t_const?.sectionId ?? 0);
  }

  get goodList(): readonly RechargeGoods[] {
    return this.goods;
  }

  set goodList(goods: readonly RechargeGoods[]) {
    this.goods = goods.map((listed) => {
      const item = withoutBlanks(listed);
      // VIP levels and sums are based on yuan, so `price` stays.
      if (item.price_currency_code !== "CNY") return item;
      return { price_show: ZoneUtils.Ins.fromYuan(Number(item.price)), ...item };
    });
    this.dispatchEvent(RechargeModuleEventType.GoodListUpdated);
    ActivityModule.Ins.refresh();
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

  /** The answer may refer to a payment page or a QR code. */
  private onPayment({ orderID, payUrl, qrCode, isTest }: SdkRecord = {}): void {
    const price = this.purchaseInfo?.price_show;
    if (payUrl !== undefined) openScreen("QQIOSRechargePanel", { url: payUrl, price: price ?? "" });
    if (qrCode) openScreen("QrcodePanel", { qrCode });
    if (isTest && orderID === this.purchaseInfo?.orderID) RechargeMgr.Ins.testBuy();
    this.endPurchase(orderID);
  }

  /** Ends the current purchase, unless the answer names another order. */
  private endPurchase(orderId?: string): void {
    if (!orderId || orderId === this.purchaseInfo?.orderID) this.purchaseInfo = undefined;
  }
}
