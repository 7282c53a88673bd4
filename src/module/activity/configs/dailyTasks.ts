import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { tasks } from "@/rules/activity/tasks";
import { NoticeType } from "../../notice/NoticeType";
import { ActCommonListPanel } from "../ActCommonListPanel";
import { activity } from "../ActivityConfig";

activity(tasks)([Act.DailyCommonTask], { view: ActCommonListPanel, under: [NoticeType.ACT_MIDAUTUMN_ENTRANCE] });
activity(tasks)([Act.LanternDailyCommonTask], { view: ActCommonListPanel, under: [NoticeType.ACT_LANTERN_ENTRANCE] });
