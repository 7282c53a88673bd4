import { newGifts } from "@/rules/activity/newGifts";
import { operations } from "../operations";
import { tally } from "../tally";

export default operations(newGifts)({
  begin: () => ({ giftMap: [] }),
  took: ({ data }, { id }, num) => tally(data.giftMap, { id }, { num }),
});
