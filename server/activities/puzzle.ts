import { puzzle } from "@/rules/activity/puzzle";
import { operations } from "../activity/operations";

export default operations(puzzle)({
  tasks: ({ config: { pieces } }) => pieces.map(({ code, when }) => [code, when]),
  onClaim({ data }, { kind, id, args }) {
    if (kind === "piece") data.tasks.find(({ code }) => code === id)!.gReward = true;
    else if (kind === "box") {
      data.gRewards ??= [];
      data.gRewards[Number(args!.code) - 1] = true;
    } else data.bigReward = true;
  },
});
