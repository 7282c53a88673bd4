import { newGifts } from "@/rules/activity/newGifts";
import { operations } from "../activity/operations";
import { tally } from "../activity/tally";

export default operations(newGifts)({
  onClaim: ({ data }, { id }, num) => tally(data.giftMap, { id }, { num }),
});
