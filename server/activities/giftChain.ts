import { giftChain } from "@/rules/activity/giftChain";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { operations } from "../activity/operations";

export default operations(giftChain)({
  onClaim({ data, now }, { status }) {
    // A gift paid for twice counts once.
    if (status === Status.CANBUY) Object.assign(data, { days: data.days + 1, buyDt: now });
  },
});
