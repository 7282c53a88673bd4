import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { convene } from "@/rules/activity/convene";
import { NoticeType } from "../../notice/NoticeType";
import { activity } from "../ActivityConfig";

/** The sign-in's page shows this activity's invitation code. */
activity(convene)([Act.RegressionConvene], { parentDots: [NoticeType.makeActivityType(Act.RegressionSignin)] });
