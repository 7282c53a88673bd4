import type { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import type { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import type { Triple } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { i18n } from "@/extension/language/i18n";
import type { Row } from "@/rules/activity";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { activityPorts } from "./ActivityModule";

const { GREEN, YELLOW, GRAY } = BTN_COLOR;
const BUTTONS: Partial<Record<Status, { caption: string; color: BTN_COLOR }>> = {
  [Status.UNAVAILABLE]: { caption: "未完成", color: GRAY },
  [Status.FADE_AVAILABLE]: { caption: "未解锁", color: GRAY },
  [Status.RECEIVED]: { caption: "已领取", color: GRAY },
  [Status.CANBUY]: { caption: "兑 换", color: YELLOW },
  [Status.HASBUY]: { caption: "已兑换", color: GRAY },
  [Status.GO_RECHARGE]: { caption: "充值", color: YELLOW },
  [Status.UNAVAILABLE_BUY]: { caption: "兑 换", color: YELLOW },
};
const CLAIM = { caption: "领 取", color: GREEN };
const GO_TO_TASK = { caption: "前往", color: YELLOW };
/** Height and greatest size of a price at its button's top, and in place of a caption. */
const PRICE = { above: { y: 40, scale: 1 }, alone: { y: 2, scale: 1.3 } };

/** Whether the row costs something. */
export const isForSale = ({ status }: Row): boolean => BUTTONS[status]?.color === YELLOW;

/** Leaves the caption out where the row has a price in currencies or items: the button then shows that alone. */
export const priceOnly = <R extends Row>(row: R): R & { btnLabel?: string } =>
  row.status === Status.CANBUY && row.costs?.length ? { ...row, btnLabel: "" } : row;

/** Sets a button's caption and colour by its row's status and price. `captions` replaces the usual ones. */
export function showRowButton(button: CommonButtonComponent, row: Row, captions: Partial<Record<Status, string>> = {}): void {
  const { status, jumpId, goods } = row;
  if (status === Status.UNAVAILABLE && jumpId) {
    button.color = GO_TO_TASK.color;
    button.string = i18n(GO_TO_TASK.caption);
    return;
  }
  const { caption, color } = BUTTONS[status] ?? CLAIM;
  const price = goods && isForSale(row) ? activityPorts.price(goods) || i18n("商品信息错误") : "";
  const usualCaption = goods && status === Status.HASBUY ? "已购买" : caption;
  button.color = color;
  button.string = captions[status] ?? (price || i18n(usualCaption));
}

/** Shows the price on a button that has its caption already. */
export function showPrice(button: ColorCostBtnComponent, costs: readonly Triple[]): void {
  button.cost = costs;
  const hasCaption = !!button.string;
  const { y, scale } = hasCaption ? PRICE.above : PRICE.alone;
  const price = button.costNode!;
  price.y = y;
  price.scale = Math.min(scale, button.node.width / price.width);
  button.costBg!.enabled = hasCaption;
}
