import { dayOffers } from "@/rules/activity/dayOffers";
import { operations } from "../operations";

export default operations(dayOffers)({
  begin: () => ({ targeted: [] }),
});
