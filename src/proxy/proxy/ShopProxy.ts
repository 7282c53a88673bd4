import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { settleAnswer } from "@/module/common/entites/EntityDataParser";
import { ShopModule } from "@/module/shop/ShopModule";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { MODULE_Common_Enum as Feature } from "../proto/CommonProto";
import * as ShopProto from "../proto/ShopProto";
import { type BuyGoodsR_Shop_S2C, type GetShopInfoR_Shop_S2C, ShopType_Shop_Enum as Type } from "../proto/ShopProto";
import { callBack, proxy } from "../proxy";

/** Whoever waits for the reply finds the new record. */
function take(reply: GetShopInfoR_Shop_S2C, args: EventArgs): void {
  ShopModule.Ins.updateShopInfo({ info: reply.shopInfo, type: reply.type ?? 0 });
  callBack(reply, args);
}

const settle = (reply: BuyGoodsR_Shop_S2C, args: EventArgs): void => settleAnswer(reply, () => take(reply, args));

export class ShopProxy extends proxy("Shop", ShopProto, {
  GetShopInfoRResponse: take,
  SetAutoBuyGoodsRResponse: take,
  SetAutoSwitchRResponse: take,
  BuyGoodsRResponse: settle,
  BuyGoodsBatchRResponse: settle,
  RefreshGoodsRResponse: settle,

  /** A late reply has lost who asked. */
  RefreshGoodsByADRResponse({ shopInfo, type = 0 }, [asked]) {
    PopMgr.Ins.addMidMsg(i18n("刷新成功"));
    ShopModule.Ins.updateShopInfo({ info: shopInfo, type: asked?.type ?? type });
  },

  ShopRefreshPPush({ type }) {
    const { ShopTypeHeroChallenge } = Type;
    if (type !== ShopTypeHeroChallenge || !UnlockMgr.Ins.checkPass(Feature.ShopMystical).allow) return;
    ShopModule.Ins.getShopInfo(ShopTypeHeroChallenge, () => {});
  },
}) {}
