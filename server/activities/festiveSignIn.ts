import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { festiveSignIn } from "@/rules/activity/festiveSignIn";
import { operations } from "../activity/operations";

export default operations(festiveSignIn)({
  counters: { days: When.LoginDay },
  tasks: ({ config }) => config.tasks.map(({ code, when }) => [code, when]),
});
