import { dayOffers } from "@/rules/activity/dayOffers";
import { operations } from "../operations";

export default operations(dayOffers)({
  begin: () => ({ targeted: [] }),
  took: ({ data }, { id }) => void data.targeted.push(id),
});
