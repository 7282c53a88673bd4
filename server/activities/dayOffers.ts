import { dayOffers } from "@/rules/activity/dayOffers";
import { operations } from "../activity/operations";

export default operations(dayOffers)({
  inMoney: (offers, { price }) => offers.map(([id, goods, rewards, unused, alsoUnused, oldPrice]) => [
    id, goods, rewards, unused, alsoUnused, price(oldPrice),
  ]),
});
