import { CLAIM_FLAGS, firstRecharge } from "@/rules/activity/firstRecharge";
import { operations } from "../activity/operations";

export default operations(firstRecharge)({
  onClaim({ data, now }, { day }) {
    const flag = CLAIM_FLAGS[day ?? 0];
    if (flag) data[flag] = true;
    else data.lDt ||= now;
  },
});
