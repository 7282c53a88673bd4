import { tasks } from "@/rules/activity/tasks";
import { operations } from "../activity/operations";

export default operations(tasks)({
  begin: () => ({ tasks: [] }),
  tasks: ({ config: [, all] }) => all.map(([code, , , when]) => [code, when]),
});
