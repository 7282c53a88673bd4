import { privileges } from "@/rules/activity/privileges";
import { operations } from "../activity/operations";
import { tally } from "../activity/tally";

export default operations(privileges)({
  onClaim({ data }, { id, kind }, num) {
    if (kind === "pack") tally(data.giftMap, { id }, { num });
    else data.dailyGiftRecords.push(id);
  },
});
