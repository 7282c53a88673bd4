import { TimerManager } from "@/core/manager/TimerManager";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { ShopType_Shop_Enum as Type } from "@/proxy/proto/ShopProto";
import { NoticeType } from "../notice/NoticeType";
import { ShopModule } from "./ShopModule";

export interface ShopTypeInfo {
  /** Feature that sets the prices of paid refreshes. */
  moduleId: Feature;
  NoticeTypes?: number | readonly number[];
  checkRed?(): boolean;
}

export const shopDay = (): string => TimerManager.Ins.getFormatBySecond4(TimerManager.Ins.getServerTime());

const isNewToday = (): boolean => ShopModule.Ins.getShopCache(Type.ShopTypeRefresh) !== shopDay();

/** Settings of individual shops. */
export const ShopConfig = {
  ShopInfo: {
    [Type.ShopTypeRefresh]: { moduleId: Feature.ShopMystical, NoticeTypes: NoticeType.SHOP_ShopTypeRefresh, checkRed: isNewToday },
    [Type.ShopTypeMystery]: { moduleId: Feature.ShopMystical2 },
  } as Readonly<Partial<Record<Type, ShopTypeInfo>>>,
};
