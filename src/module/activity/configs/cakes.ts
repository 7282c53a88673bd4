import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { cakes } from "@/rules/activity/cakes";
import { activity } from "../ActivityConfig";

activity(cakes)([Act.SendCake], {});
