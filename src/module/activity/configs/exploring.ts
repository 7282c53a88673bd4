import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { exploring } from "@/rules/activity/exploring";
import { activity } from "../ActivityConfig";
import { elementOf } from "../linked";

activity(exploring)([Act.NewMagpie, 1348, 2348], {
  bar: ({ config: [, , [[, , cost]]] }) => cost.slice(0, 1),
  litBy: elementOf,
});
