import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import { ActivityModule, activityPorts } from "../activity/ActivityModule";
import { priceOf } from "./RechargeItem";
import { RechargeMgr } from "./RechargeMgr";
import { type ModulePayExt, RechargeModule } from "./RechargeMoudle";

/** The kind of purchase that activities make. */
const GIFT = 2;

activityPorts.purchase.fill(({ id, goods, rewards, title }, { code, productName = "" }) => {
  const found = RechargeModule.Ins.getGoodInfo(goods!);
  if (!found) return PopMgr.Ins.show(i18n("找不到商品信息"));
  const name = i18n(ActivityModule.Ins.getLang(title || productName));
  const ext: ModulePayExt = { activityType: code, code: id, productName: name, reward: rewards };
  RechargeMgr.Ins.purchase(found, GIFT, String(id), JSON.stringify(ext), ext);
});
activityPorts.price.fill((goods) => {
  const found = RechargeModule.Ins.getGoodInfo(goods);
  return found ? priceOf(found) : "";
});
activityPorts.vouchers.fill(() => (RechargeModule.Ins.showRechargeVouchersBarUI() ? RechargeModule.Ins.vouchersCode : 0));
