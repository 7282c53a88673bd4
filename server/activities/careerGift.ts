import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { careerGift } from "@/rules/activity/careerGift";
import { firstRecharge } from "@/rules/activity/firstRecharge";
import { activityData } from "../activity/activities";
import { operations } from "../activity/operations";

export default operations(careerGift)({
  refresh({ data, player, world }) {
    const firstRechargeDt = activityData(firstRecharge, Act.Newfirstrecharge, player, world)?.lDt;
    data.isLocked = !firstRechargeDt;
  },
  /** Adds an id only once: the page closes when there are as many ids as gifts. */
  onClaim({ data }, { id }) {
    if (!data.targeted.includes(id)) data.targeted.push(id);
  },
});
