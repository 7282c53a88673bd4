import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { snowman } from "@/rules/activity/snowman";
import { activity } from "../ActivityConfig";
import { elementOf } from "../linked";

activity(snowman)([Act.BeachDiaoBao], { bar: ({ config }) => config[0], litBy: elementOf });
