import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { isWaiting } from "@/rules/activity";
import { gifts } from "@/rules/activity/gifts";
import { activity } from "../ActivityConfig";
import { isOffered, lookOf } from "../gifts/packs";

activity(gifts)([Act.RegressionGift], {
  noticeFunc: ({ rows }) => rows.some((row) => isWaiting(row) && !lookOf(row)[0] && isOffered(row)),
});
