import { gifts } from "@/rules/activity/gifts";
import { operations } from "../operations";
import { tally } from "../tally";

export default operations(gifts)({
  begin: () => ({ giftL: [] }),
  took: ({ data }, { id }, num) => tally(data.giftL, id, num),
});
