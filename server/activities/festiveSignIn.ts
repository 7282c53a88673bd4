import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { festiveSignIn } from "@/rules/activity/festiveSignIn";
import { operations } from "../operations";

export default operations(festiveSignIn)({
  begin: ({ config }) => ({ days: 0, taken: [], tasks: config.tasks[1].map(([code]) => ({ code, key: 0, targeted: false })) }),
  counted({ config, data }, kind, num) {
    if (kind === When.LoginDay) data.days += num;
    for (const [i, [, , , when]] of config.tasks[1].entries()) if (when === kind) data.tasks[i]!.key += num;
  },
  took({ data }, { id, isHidden }) {
    const task = data.tasks.find(({ code }) => code === id);
    if (task) task.targeted = true;
    else if (isHidden) data.taken.push(id);
  },
});
