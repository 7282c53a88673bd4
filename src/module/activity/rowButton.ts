import type { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { i18n } from "@/extension/language/i18n";
import type { Row } from "@/rules/activity";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { activityPorts } from "./ActivityModule";

const { GREEN, YELLOW, GRAY } = BTN_COLOR;
const BUTTONS: Partial<Record<Status, readonly [caption: string, color: BTN_COLOR]>> = {
  [Status.UNAVAILABLE]: ["未完成", GRAY],
  [Status.FADE_AVAILABLE]: ["未解锁", GRAY],
  [Status.RECEIVED]: ["已领取", GRAY],
  [Status.CANBUY]: ["兑 换", YELLOW],
  [Status.HASBUY]: ["已兑换", GRAY],
  [Status.GO_RECHARGE]: ["充值", YELLOW],
  [Status.UNAVAILABLE_BUY]: ["兑 换", YELLOW],
};

/** Whether the row costs something. */
export const isForSale = ({ status }: Row): boolean => BUTTONS[status]?.[1] === YELLOW;

/** Sets a button's caption and colour by its row's status and price. `words` replaces captions. */
export function showRowButton(button: CommonButtonComponent, row: Row, words: Partial<Record<Status, string>> = {}): void {
  const { status, jumpId, goods } = row;
  const leads = status === Status.UNAVAILABLE && !!jumpId;
  const [caption, color] = leads ? (["前往", YELLOW] as const) : (BUTTONS[status] ?? (["领 取", GREEN] as const));
  const price = goods && isForSale(row) ? activityPorts.price(goods) || i18n("商品信息错误") : "";
  button.color = color;
  button.string = (leads ? undefined : words[status]) ?? (price || i18n(goods && status === Status.HASBUY ? "已购买" : caption));
}
