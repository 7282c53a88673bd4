import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { festiveSignIn } from "@/rules/activity/festiveSignIn";
import { operations } from "../activity/operations";

export default operations(festiveSignIn)({
  counters: { days: When.LoginDay },
  tasks: ({ config }) => config.tasks[1].map(([code, , , when]) => [code, when]),
});
