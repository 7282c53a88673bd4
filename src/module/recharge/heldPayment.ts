import { ItemLO, RechargeLevelLO } from "@/config/item";
import { BTN_COLOR, PerformType } from "@/core/constant/ClientEnum";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { readJson } from "@/extension/basecore/Json";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { ActivityModule } from "../activity/ActivityModule";
import { BagModule } from "../bag/BagModule";
import { ask, askFirst, CommonTipsAnswer } from "../common/CommonTipsDialog";
import { isUnderWay, requestOnce } from "../common/once";
import { isMoneyOnly, type ModulePayExt, type RechargeGoods, RechargeModule, takesVouchers } from "./RechargeMoudle";

interface HeldItem {
  code: number;
  num: number;
}

/** Price in recharge gold or in vouchers. */
const priceOf = ({ id }: RechargeGoods): number => RechargeLevelLO.get(Number(id))?.costs || 1;

/** Returns an item made for the goods, or else enough recharge gold. */
function payingItem(goods: RechargeGoods): HeldItem | undefined {
  if (!SDKMgr.Ins.getPerformConfig(PerformType.Coupon, 0) || isMoneyOnly(goods)) return undefined;
  const isFor = ({ id, type, effect }: ItemLO): boolean => {
    if (type !== ItemType.EPropTypeRecharge || !effect) return false;
    const paidGoods: unknown = readJson(effect);
    if (Array.isArray(paidGoods)) return paidGoods.includes(Number(goods.id));
    RechargeModule.Ins.logErrorOnce("unreadable goods of card", id);
    return false;
  };
  const card = ItemLO.rows.find((item) => isFor(item) && BagModule.Ins.getItemNumByID(item.id) > 0);
  if (card) return { code: card.id, num: 1 };
  const price = priceOf(goods);
  const gold = [...BagModule.Ins.getItemByType(ItemType.EPropTypeRechargeGold)].find(({ hasNum }) => hasNum >= price);
  return gold && { code: gold.code, num: price };
}

/** Returns a check whether a gift has been bought since, or has ended. Those of one price may share their goods, so its row tells. */
function giftChangedSinceNow(goods: number, { activityType, code }: ModulePayExt): () => boolean {
  const gift = (): string => {
    const rows = ActivityModule.Ins.contextOf(Number(activityType))?.rows.filter((row) => row.goods === goods) ?? [];
    return JSON.stringify(rows.find(({ id }) => id === code) ?? rows);
  };
  const before = gift();
  return () => gift() !== before;
}

/** Returns a check whether goods have been paid for with money since. */
function paidSinceNow({ id }: RechargeGoods): () => boolean {
  const timesBought = (): number => RechargeModule.Ins.getGoodInfo(id)?.buy_num ?? 0;
  const previousTimes = timesBought();
  const { totalMoney } = RechargeModule.Ins.getRechargeInfo();
  return () => timesBought() > previousTimes && RechargeModule.Ins.getRechargeInfo().totalMoney > totalMoney;
}

/** Returns a check whether goods have come for money since. A gift has to show that, too: until it does, it could be bought again. */
export function deliveredSinceNow(goods: RechargeGoods, ext: ModulePayExt): () => boolean {
  const isPaid = paidSinceNow(goods);
  const hasGiftChanged = giftChangedSinceNow(Number(goods.id), ext);
  return () => isPaid() && (!ext.activityType || hasGiftChanged());
}

/** Offers to pay with held items; `buy` pays with money. */
export function payWithHeld(goods: RechargeGoods, ext: ModulePayExt, use: (item: HeldItem) => SentRequest, buy: () => void): void {
  const { vouchersCode } = RechargeModule.Ins;
  const key = `pay for ${[goods.id, ext.activityType, ext.code].join(" ")}`;
  const isBeingPaid = isUnderWay(key);
  const pay = (item: HeldItem): SentRequest => requestOnce(key, () => use(item));
  const isBought = ext.activityType ? giftChangedSinceNow(Number(goods.id), ext) : paidSinceNow(goods);
  /** Returns a check whether the goods still have to be paid for, and the item suffices. It may be spent on others meanwhile. */
  const isDue = ({ code, num }: HeldItem): (() => boolean) => {
    const isSpent = BagModule.Ins.spentSinceNow(code);
    return () => BagModule.Ins.getItemNumByID(code) >= num && !(isBeingPaid && isSpent()) && !isBought();
  };
  const item = payingItem(goods);
  if (item && !(takesVouchers() && item.code === vouchersCode)) {
    const cost = [[Entity.EEntityTypeItem, item.code, item.num]];
    return askFirst({ cost, costTips: i18n("进行兑换?"), isDue: isDue(item) }, () => pay(item));
  }
  const heldVouchers = BagModule.Ins.getItemNumByID(vouchersCode);
  const knowsVouchers = !!heldVouchers || RechargeModule.Ins.getRechargeInfo().hadVoucher;
  if (!takesVouchers() || isMoneyOnly(goods) || !knowsVouchers) return buy();
  const price = priceOf(goods);
  const isEnough = heldVouchers >= price;
  ask({
    cost: [[Entity.EEntityTypeItem, vouchersCode, isEnough ? price : heldVouchers]],
    ...(!isEnough && { customTips: i18n("当前持有") }),
    costTips: isEnough ? i18n("购买商品") : i18n`，还需${price - heldVouchers}购买当前商品`,
    btnStyle: {
      cancel: { text: isEnough ? "其他支付" : "直接购买", color: BTN_COLOR.PURPLE },
      confirm: { text: isEnough ? "确 认" : "购买代金券", color: BTN_COLOR.YELLOW },
    },
    isDue: isDue({ code: vouchersCode, num: Math.min(price, heldVouchers) }),
    // Only the button that says so pays with money.
    closeDoneCallBack: true,
    clickCB({ type }) {
      if (type !== CommonTipsAnswer.Confirm) buy();
      else if (isEnough) pay({ code: vouchersCode, num: price });
      else RechargeModule.Ins.offerVouchers();
    },
  });
}
