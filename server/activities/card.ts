import { card, cardDays, cardOf } from "@/rules/activity/card";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { operations } from "../activity/operations";

export default operations(card)({
  begin: (run) => (cardOf(run).days ? { buyDt: 0, giftDt: 0 } : { isBuy: false, isGift: false, giftDt: 0 }),

  refresh({ data, now }) {
    if (!data.giftDt || startOfServerDay(data.giftDt) === startOfServerDay(now)) return;
    data.giftDt = 0;
    if ("isGift" in data) data.isGift = false;
  },

  took(own, { of }) {
    const { data, now } = own;
    const { days } = cardOf(own);
    if (of === "gift") {
      data.giftDt = now;
      if (!days) data.isGift = true;
    } else if (!days) data.isBuy = true;
    // A running card goes on for as many days more.
    else data.buyDt = cardDays(days, data.buyDt, now) ? data.buyDt! + days * DAY : now;
  },
});
