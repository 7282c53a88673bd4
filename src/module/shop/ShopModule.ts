import { RefreshShopLO, ShopLO, ShopWorkLO } from "@/config/shop";
import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { LastSent } from "@/core/manager/LastSent";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { ins } from "@/extension/basecore/state";
import type { SentRequest } from "@/extension/socket/SentRequest";
import type { Fill } from "@/extension/socket/fields";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { type BuyInfo_Shop_S2C, ShopType_Shop_Enum as Type, type SShopInfo_Shop_S2C } from "@/proxy/proto/ShopProto";
import { ShopProxy } from "@/proxy/proxy/ShopProxy";
import { requestOnce } from "../common/once";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { ShopConfig } from "./ShopConfig";
import { ShopMgr } from "./ShopMgr";

export enum ShopModuleEventType {
  SHOP_INFO_UPDATE,
}

/** Goods on sale. `num`: how many the player has bought. */
export interface SBuyRecordVO {
  id: number;
  grid: number;
  num: number;
}

export interface SAutoBuyInfoVO {
  autoSwitch: boolean;
  autoBuyIds: readonly number[];
  /** Time of the last automatic purchase; 0 while it's due for the current goods. */
  autoBuyDt: number;
}

/** The server's record of a shop. */
export class SShopInfoVO {
  buyRecords: readonly SBuyRecordVO[] = [];
  /** Free refreshes left, and paid ones made. */
  count = 0;
  buyCount = 0;
  adRefreshTimes = 0;
  adRefreshDt = 0;
  /** When the goods change by themselves, or the next free refresh comes. */
  refreshDt = 0;
  autoBuyInfo: SAutoBuyInfoVO = { autoSwitch: false, autoBuyIds: [], autoBuyDt: 0 };

  constructor(readonly type: number) {}

  update({ buyRecords, autoBuyInfo, count = 0, buyCount = 0, ...info }: SShopInfo_Shop_S2C): void {
    const { autoSwitch = false, autoBuyIds, autoBuyDt = 0 } = autoBuyInfo ?? {};
    const { adRefreshTimes = 0, adRefreshDt = 0, refreshDt = 0 } = info;
    Object.assign(this, { count, buyCount, adRefreshTimes, adRefreshDt, refreshDt });
    this.buyRecords = Array.from(buyRecords ?? [], ({ id = 0, grid = 0, num = 0 }) => ({ id, grid, num }));
    this.autoBuyInfo = { autoSwitch, autoBuyIds: [...(autoBuyIds ?? [])], autoBuyDt };
  }
}

/** The day on which each shop was last opened. */
class ShopCacheVo {
  days: Record<number, string> = {};
}

/** The shops that the player has seen. The market is `ShopMystical`, its type `ShopTypeRefresh`. */
@MVCRegister
export class ShopModule extends BaseModule {
  static get Ins(): ShopModule {
    return ins(ShopModule);
  }

  override readonly moduleId = Feature.ShopMystical;
  override readonly isDaily = true;
  declare readonly events: { [ShopModuleEventType.SHOP_INFO_UPDATE]: [shop: { shopType: number }] };
  /** The shop whose goods are refreshed by the current ad. */
  adShop = Type.ShopTypeRefresh;
  private readonly shops = new Dictionary<number, SShopInfoVO>();
  private readonly sentAutoBuyIds = new LastSent<readonly number[]>();

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Feature.ShopMystical, () => this.jumpToMystical());
    JumpMgr.Ins.addModuleJumpConfig(Feature.ShopRaceGashapon, () => ShopMgr.Ins.openByType({ shopType: Type.ShopTypeRaceGashapon }));
    JumpMgr.Ins.addModuleJumpConfig(Feature.ShopMystical2, () => ShopMgr.Ins.openByType({ shopType: Type.ShopTypeMystery }));
    NoticeMgr.Ins.registerCB(NoticeType.SHOP_ShopTypeRefresh, () => this.noticeCheck(Type.ShopTypeRefresh), this, Feature.ShopMystical);
    NoticeMgr.Ins.registerCB(NoticeType.MIDAUTUMN_STORE, this.checkStoreRedPoint, this);
    SDKMgr.Ins.onAdWatched(ADV_FUNTION_NAME.ShopRefreshCount, () => {
      const type = this.adShop;
      ShopProxy.Ins.RefreshGoodsByADRequest({ type }, [{ type }]);
    });
  }

  /** Reloads the market and all shops seen before, whose limits reset daily. */
  override askData(): void {
    const { ShopTypeRefresh, ShopTypeFestivalActivity: festival } = Type;
    for (const type of new Set([ShopTypeRefresh, ...this.shops.getKeys()])) if (type !== festival) this.getShopInfo(type);
    if (ShopWorkLO.get(festival)) this.requesetMidAutumuInfo();
  }

  getShopInfo(type: number, callback?: () => void): SentRequest {
    return ShopProxy.Ins.GetShopInfoRequest({ type }, callback && [callback]);
  }

  getLocalShopInfo(shopType: number): SShopInfoVO | undefined {
    return this.shops.getValue(shopType);
  }

  updateShopInfo({ info, type }: { info?: SShopInfo_Shop_S2C; type: number }): void {
    if (!info) return;
    const shop = this.shops.getValue(type) ?? new SShopInfoVO(type);
    this.shops.add(type, shop);
    shop.update(info);
    this.dispatchEvent(ShopModuleEventType.SHOP_INFO_UPDATE, { shopType: type });
    if ((type as Type) === Type.ShopTypeFestivalActivity) this.updateMidAutumnRed();
    NoticeMgr.Ins.updateNotice(ShopConfig.ShopInfo[type as Type]?.NoticeTypes ?? 0);
  }

  getPurchasedNum(shopType: number, goodsId: number, grid = 0): number {
    return this.getLocalShopInfo(shopType)?.buyRecords.find((record) => record.id === goodsId && record.grid === grid)?.num ?? 0;
  }

  /** Purchase limit per period. `limit` has its kind, then the number. */
  getMaxNum(goodsId: number): number {
    return RefreshShopLO.get(goodsId)?.timesLimit || ShopLO.get(goodsId)?.limit?.get(1) || Infinity;
  }

  buyGoods(id: number, grid: number, num: number): SentRequest {
    return ShopProxy.Ins.BuyGoodsRequest({ id, grid, num });
  }

  BuyGoodsBatch(type: number, infos: readonly Fill<BuyInfo_Shop_S2C>[]): SentRequest {
    return ShopProxy.Ins.BuyGoodsBatchRequest({ type, infos });
  }

  /** Renews a shop's goods, for free or for the next price. */
  buyRefreshCount(type: number, callback: () => void): void {
    requestOnce(`goods ${type}`, () => ShopProxy.Ins.RefreshGoodsRequest({ type }, [callback]));
  }

  setAutoBuySwitch(type: number, autoSwitch: boolean): void {
    ShopProxy.Ins.SetAutoSwitchRequest({ type, autoSwitch });
  }

  getAutoBuyIds(type: number): readonly number[] {
    return this.sentAutoBuyIds.of(type) ?? this.getLocalShopInfo(type)?.autoBuyInfo.autoBuyIds ?? [];
  }

  setAutoBuyGoods(type: number, ids: readonly number[]): void {
    this.sentAutoBuyIds.keep(ShopProxy.Ins.SetAutoBuyGoodsRequest({ type, ids }), ids, type);
  }

  // Whether the player has looked in today

  getShopCache(shopType: number): string | undefined {
    return this.cacheData(ShopCacheVo).days[shopType];
  }

  setShopCache(shopType: number, day: string): void {
    this.cacheData(ShopCacheVo).days[shopType] = day;
    this.saveCacheData();
  }

  noticeCheck(shopType: Type): boolean {
    if (!this.getLocalShopInfo(shopType)) return false;
    return ShopConfig.ShopInfo[shopType]?.checkRed?.() ?? false;
  }

  // The festival's store

  checkStoreRedPoint(): boolean {
    const type = Type.ShopTypeFestivalActivity;
    return !!this.getLocalShopInfo(type)?.buyRecords.some(({ id, num }) => {
      const price = ShopLO.get(id)?.costs.entites.get(0);
      return !!price && price.hasNum >= price.num && num < this.getMaxNum(id);
    });
  }

  updateMidAutumnRed(): void {
    NoticeMgr.Ins.updateNotice(NoticeType.MIDAUTUMN_STORE);
  }

  requesetMidAutumuInfo(): void {
    this.getShopInfo(Type.ShopTypeFestivalActivity);
  }

  private jumpToMystical(): void {
    const { allow, ext } = UnlockMgr.Ins.checkPass(Feature.ShopMystical);
    if (!allow) return PopMgr.Ins.show(ext.tips);
    UIMgr.Ins.closeAllViewAndPanel();
    ShopMgr.Ins.openByType({ shopType: Type.ShopTypeRefresh });
  }
}
