import { newGifts } from "@/rules/activity/newGifts";
import { operations } from "../operations";
import { tallyById } from "../tally";

export default operations(newGifts)({
  begin: () => ({ giftMap: [] }),
  took: ({ data }, { id }, num) => tallyById(data.giftMap, id, num),
});
