import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { scores } from "@/rules/activity/scores";
import { activity } from "../ActivityConfig";

activity(scores)([Act.PersonalRecharge], {});
