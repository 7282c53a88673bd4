import { firstRecharge, TAKEN } from "@/rules/activity/firstRecharge";
import { operations } from "../activity/operations";

export default operations(firstRecharge)({
  took({ data, now }, { day }) {
    const taken = TAKEN[day ?? 0];
    if (taken) data[taken] = true;
    else data.lDt ||= now;
  },
});
