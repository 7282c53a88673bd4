import { CLAIM_FLAGS, firstRecharge } from "@/rules/activity/firstRecharge";
import { operations } from "../activity/operations";

export default operations(firstRecharge)({
  onClaim({ data, now }, { day }) {
    const taken = CLAIM_FLAGS[day ?? 0];
    if (taken) data[taken] = true;
    else data.lDt ||= now;
  },
});
