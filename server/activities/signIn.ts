import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { signIn } from "@/rules/activity/signIn";
import { operations } from "../activity/operations";

export default operations(signIn)({ counters: { days: When.LoginDay } });
