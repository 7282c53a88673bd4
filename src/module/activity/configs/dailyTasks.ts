import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { tasks } from "@/rules/activity/tasks";
import { ActCommonListPanel } from "../ActCommonListPanel";
import { activity } from "../ActivityConfig";

activity(tasks)([Act.DailyCommonTask, Act.LanternDailyCommonTask], { view: ActCommonListPanel });
