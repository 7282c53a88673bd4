import { carnival } from "@/rules/activity/carnival";
import { operations } from "../activity/operations";
import { tally } from "../activity/tally";

export default operations(carnival)({
  tasks: ({ config }) => config.t_task.map(({ code, subType }) => [code, subType!]),
  onClaim({ config, data }, { id, kind, score = 0 }, num) {
    if (kind === "gift") tally(data.giftBuyRecord, { id }, { num });
    else if (kind === "step") data.taskProgRecord.push(config.t_prog_reward[id - 1]!.id);
    else {
      data.tasks.find(({ code }) => code === id)!.targeted = true;
      data.taskScore += score;
    }
  },
});
