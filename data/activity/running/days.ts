import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { type Task, tasks } from "@/rules/activity/tasks";
import type { Triple } from "../../../src/config/table";
import { share } from "../../hangup/stages";
import { SAUSAGE, TICKET } from "../packs";
import { running } from "../running";

const WEEK = 7;

/** A reward for each day of a week, the last one the best. */
function week(code: number, percent: number): Triple[] {
  const gift = (part: number, days: number, goods?: Triple): Triple => share(100000 + code, percent * part, { times: days / WEEK, goods })[0]!;
  const [diamonds, sausages, tickets] = [gift(0.3, 3), gift(0.2, 3, SAUSAGE), gift(0.5, 1, TICKET)];
  return [diamonds, sausages, diamonds, sausages, diamonds, sausages, tickets];
}

const days = (code: number, percent: number): readonly Task[] =>
  week(code, percent).map((reward, i): Task => [1001 + i, [i + 1], [reward], When.LoginDay, "登录游戏"]);

export default [
  // Whenever a player begins, the week is whole.
  running(tasks)({
    code: Act.SevenLoginDay, after: 5, day: 1, title: "七日签到", look: ["calendar", "orange"], config: [1, days(Act.SevenLoginDay, 4)],
  }),
  running(tasks)({
    code: ActCodeEnum.Act8010, after: 24, days: WEEK, title: "中秋签到", look: ["moon-cake", "purple"], config: [1, days(ActCodeEnum.Act8010, 2.5)],
  }),
];
