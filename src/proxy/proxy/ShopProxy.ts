import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import { ShopModule } from "@/module/shop/ShopModule";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { MODULE_Common_Enum as Feature } from "../proto/CommonProto";
import * as ShopProto from "../proto/ShopProto";
import { type GetShopInfoR_Shop_S2C, ShopType_Shop_Enum as Type } from "../proto/ShopProto";
import { proxy } from "../proxy";

const update = ({ shopInfo: info, type = 0 }: GetShopInfoR_Shop_S2C): void => ShopModule.Ins.updateShopInfo({ info, type });

export class ShopProxy extends proxy("Shop", ShopProto, {
  GetShopInfoRResponse: update,
  SetAutoBuyGoodsRResponse: update,
  SetAutoSwitchRResponse: update,
  BuyGoodsRResponse: update,
  BuyGoodsBatchRResponse: update,
  RefreshGoodsRResponse: update,

  /** A late reply lacks the request's arguments. */
  RefreshGoodsByADRResponse({ shopInfo, type = 0 }, [options]) {
    PopMgr.Ins.addMidMsg(i18n("刷新成功"));
    ShopModule.Ins.updateShopInfo({ info: shopInfo, type: options?.type ?? type });
  },

  ShopRefreshPPush({ type }) {
    const { ShopTypeHeroChallenge } = Type;
    if (type !== ShopTypeHeroChallenge || !UnlockMgr.Ins.checkPass(Feature.ShopMystical).allow) return;
    ShopModule.Ins.getShopInfo(ShopTypeHeroChallenge);
  },
}) {}
