import { scores } from "@/rules/activity/scores";
import { operations } from "../activity/operations";

export default operations(scores)({
  tasks: ({ config: { tasks } }) => tasks.map(({ code, when }) => [code, when!]),
  onClaim({ data }, { id, kind, score = 0, args }) {
    if (kind === "step") {
      data.scoreRewardFlag |= 1 << Number(args!.code);
      return;
    }
    data.tasks.find(({ code }) => code === id)!.targeted = true;
    data.score += score;
  },
});
