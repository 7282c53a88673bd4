import { dayOffers } from "@/rules/activity/dayOffers";
import { operations } from "../activity/operations";

export default operations(dayOffers)({
  begin: () => ({ targeted: [] }),
});
