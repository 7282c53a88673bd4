import { newGifts } from "@/rules/activity/newGifts";
import { operations } from "../operations";

export default operations(newGifts)({
  begin: () => ({ giftMap: [] }),
  took({ data: { giftMap } }, { id }, num) {
    const known = giftMap.find((gift) => gift.id === id);
    if (known) known.num += num;
    else giftMap.push({ id, num });
  },
});
