import { cakes } from "@/rules/activity/cakes";
import { operations } from "../activity/operations";

export default operations(cakes)({
  onClaim({ data }, { args }, num) {
    const { progress: step } = args!;
    if (step) data.rewardFlag |= 1 << Number(step);
    else data.score += num;
  },
});
