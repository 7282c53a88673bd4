import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { shown } from "@/rules/activity/shown";
import { activity } from "../ActivityConfig";
import { energyOf } from "../linked";

activity(shown)([Act.ThanksgivingFeast], {
  bar: energyOf,
  noticeFunc: (given) => energyOf(given).some(([type, item]) => given.held(type, item) > 0),
});
