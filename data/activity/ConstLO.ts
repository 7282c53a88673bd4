import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { configOf } from "@/rules/activity";
import type { Task } from "@/rules/activity/tasks";
import { festivals } from "./festivals";
import { runs } from "./runs";

const JSON_TEXT = 1;
/** The first id of such buttons. */
const BUTTONS = 3000000;

/** They tell of each task that is done. */
const TELLING: number[] = [Act.MergeServerJar, Act.RegressionSignin, Act.RegressionTask];
const told = runs.filter(({ code }) => TELLING.includes(code)).flatMap((run) => (configOf(run.rule, run) as { tasks: Task[] }).tasks);

const decked = festivals.find(({ background }) => background);

export default [
  { name: "ActivityTipsTaskSubType", valueType: JSON_TEXT, constValue: [...new Set(told.map(({ when }) => when))] },
  { name: "ActivityBattleBackground", valueType: JSON_TEXT, constValue: decked ? [decked.jump, decked.background] : [] },
  ...festivals.flatMap(({ entrance, title, stands, poster, jump }) => [
    { name: `ActivityEntrance${BUTTONS + entrance}`, valueType: JSON_TEXT, constValue: [`festival${entrance}`, title, stands === false ? "" : "1", stands ? 0 : 1] },
    ...(poster ? [{ name: `PLT${BUTTONS + entrance}`, valueType: JSON_TEXT, constValue: ["", "", poster, jump ?? 0] }] : []),
  ]),
];
