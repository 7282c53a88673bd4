import { pumpkins } from "@/rules/activity/pumpkins";
import { operations } from "../activity/operations";

export default operations(pumpkins)({
  firstData: ({ config: { days } }) => ({ dayInfo: days.map((_, i) => [i + 1, false]) }),
  tasks: ({ config: { days } }) => days.flatMap(({ tasks }) => tasks.map(({ code, when }) => [code, when] as const)),
  onClaim({ data }, { day }) {
    data.dayInfo![day - 1] = [day, true];
  },
});
