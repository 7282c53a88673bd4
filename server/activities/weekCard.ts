import { weekCard } from "@/rules/activity/weekCard";
import { operations } from "../activity/operations";

export default operations(weekCard)({
  onClaim({ data }, { id, goods }) {
    if (goods) data.isBuy = true;
    else data.targeted.push(id);
  },
});
