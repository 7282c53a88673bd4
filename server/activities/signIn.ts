import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { signIn } from "@/rules/activity/signIn";
import { operations } from "../operations";

export default operations(signIn)({
  begin: () => ({ days: 0, taken: [] }),
  counted: ({ data }, kind, num) => void (data.days += kind === When.LoginDay ? num : 0),
  took: ({ data }, { id }) => void data.taken.push(id),
});
