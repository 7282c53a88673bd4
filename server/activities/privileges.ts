import { privileges } from "@/rules/activity/privileges";
import { operations } from "../activity/operations";
import { tally } from "../activity/tally";

export default operations(privileges)({
  took({ data }, { id, of }, num) {
    if (of === "pack") tally(data.giftMap, { id }, { num });
    else data.dailyGiftRecords.push(id);
  },
});
