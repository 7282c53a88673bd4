import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import { LogMgr } from "@/extension/log/LogMgr";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { card, RUINS_CARD } from "@/rules/activity/card";
import { weekCard } from "@/rules/activity/weekCard";
import { ActivityConfig } from "../activity/ActivityConfig";
import { ActivityModule, activityPorts } from "../activity/ActivityModule";
import { priceOf } from "./RechargeItem";
import { RechargeMgr } from "./RechargeMgr";
import { type ModulePayExt, RechargeModule } from "./RechargeMoudle";

/** Type of the purchases in activities. */
const GIFT = 2;
const CARDS: readonly unknown[] = [card, weekCard];

activityPorts.purchase.fill(({ id, goods: goodsId, rewards }, { code, productName = "" }) => {
  const goods = RechargeModule.Ins.getGoodInfo(goodsId!);
  const isCard = CARDS.includes(ActivityConfig.Ins.getConfig(code)?.rule);
  if (!goods) {
    LogMgr.logError(`activity ${code} sells goods ${goodsId}, which aren't listed`);
    RechargeMgr.Ins.getGoodList();
    return PopMgr.Ins.show(isCard ? i18n("尚未获取信息，请稍后再试") : i18n("找不到商品信息"));
  }
  // New packs are named after their goods, the card for the ruins after its title.
  const names: Partial<Record<number, string>> = {
    [Act.NewGiftBuy]: goods.product_name, [Act.CustomizedGift]: "自选礼包",
    [RUINS_CARD]: ActivityConfig.Ins.getActivityImg(code)?.des_title,
  };
  const name = i18n(ActivityModule.Ins.getLang(names[code] || productName));
  // A card goes by its activity's code, which servers expect as text.
  const activityType = isCard ? String(code) : code;
  const soldCode = isCard ? code : id;
  const ext: ModulePayExt = { activityType, code: soldCode, productName: name, reward: rewards };
  RechargeMgr.Ins.purchase(goods, GIFT, String(soldCode), JSON.stringify(ext), ext);
});
activityPorts.price.fill((goodsId) => {
  const goods = RechargeModule.Ins.getGoodInfo(goodsId);
  if (goods) return priceOf(goods);
  RechargeMgr.Ins.getMissingGoods();
  return "";
});
activityPorts.vouchers.fill(() => (RechargeModule.Ins.showRechargeVouchersBarUI() ? RechargeModule.Ins.vouchersCode : 0));
