import { puzzle } from "@/rules/activity/puzzle";
import { operations } from "../activity/operations";

export default operations(puzzle)({
  tasks: ({ config: [all] }) => all.map(([code, , when]) => [code, when]),
  took({ data }, { of, id, args }) {
    if (of === "piece") data.tasks.find(({ code }) => code === id)!.gReward = true;
    else if (of === "box") (data.gRewards ??= [])[Number(args!.code) - 1] = true;
    else data.bigReward = true;
  },
});
