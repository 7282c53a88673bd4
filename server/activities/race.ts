import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { race } from "@/rules/activity/race";
import { operations } from "../activity/operations";

/** What a piece of energy brings a player on. */
const STRIDE = 10;

export default operations(race)({
  begin: () => ({ mileage: 0, targeted: [] }),
  counted: ({ data }, kind, num) => void (data.mileage += kind === When.ActivityCommonStandard ? STRIDE * num : 0),
});
