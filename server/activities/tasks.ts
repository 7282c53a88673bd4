import { challenges, prizeTasks, tasks } from "@/rules/activity/tasks";
import { operations } from "../activity/operations";

export default [tasks, prizeTasks, challenges].map((rule) =>
  operations(rule)({
    tasks: ({ config: { tasks } }) => tasks.map(({ code, when }) => [code, when]),
  }),
);
