import { cakes, Operation } from "@/rules/activity/cakes";
import { operations } from "../activity/operations";

export default operations(cakes)({
  onClaim({ data }, { args }, num) {
    const { id, progress } = args!;
    if (id === Operation.Give) data.score += num;
    else data.rewardFlag |= 1 << Number(progress);
  },
});
