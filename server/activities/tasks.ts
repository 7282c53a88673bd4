import { type TaskData, tasks } from "@/rules/activity/tasks";
import { reached } from "../deeds";
import { operations } from "../operations";

function stateOf({ tasks: all }: TaskData, code: number): TaskData["tasks"][number] {
  const known = all.find((task) => task.code === code);
  if (!known) all.push({ code, key: 0, targeted: false });
  return known ?? all.at(-1)!;
}

export default operations(tasks)({
  begin: () => ({ tasks: [] }),
  counted({ config: [, all], data }, kind, num) {
    for (const [code, , , when] of all) if (when === kind) stateOf(data, code).key += num;
  },
  refresh({ config: [, all], data, player }) {
    for (const [code, , , when] of all) stateOf(data, code).key = reached(player, when) ?? stateOf(data, code).key;
  },
  took: ({ data }, { id }) => void (stateOf(data, id).targeted = true),
});
