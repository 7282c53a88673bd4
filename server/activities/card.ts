import { card, cardDays } from "@/rules/activity/card";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { operations } from "../activity/operations";

export default operations(card)({
  refresh({ data, now }) {
    if (data.giftDt && startOfServerDay(data.giftDt) !== startOfServerDay(now)) Object.assign(data, { giftDt: 0, isGift: false });
  },

  onClaim({ config: { days }, data, now }, { kind }) {
    const isPermanent = !days;
    if (kind === "gift") {
      data.giftDt = now;
      if (isPermanent) data.isGift = true;
    } else if (isPermanent) data.isBuy = true;
    // Extends a card that is still running.
    else data.buyDt = cardDays(days, data.buyDt, now) ? data.buyDt + days * DAY : now;
  },
});
