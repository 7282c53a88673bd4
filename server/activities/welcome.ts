import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { welcome } from "@/rules/activity/welcome";
import { operations } from "../activity/operations";
import { returnOf } from "../activity/returns";

export default operations(welcome)({
  firstData: ({ player }) => ({ recallMoney: returnOf(player).money }),
  counters: { count: When.LoginDay },
});
