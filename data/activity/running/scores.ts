import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { scores } from "@/rules/activity/scores";
import { deed } from "../../task/deeds";
import { FEAST, SAUSAGE } from "../packs";
import { running } from "../running";
import { type Goal, rising } from "../taskRun";

const POINT = 50037301;
const GOALS: Goal[] = [
  [When.ChampionTimes, 1, 3, 5],
  [When.HangUpChallengeTimes, 5, 20, 50],
  [When.ReceiveHangUpRewardTimes, 3, 10, 20],
  [When.ShopBuyTimes, 3, 10, 20],
];
/** Points for the tasks of a chain. */
const POINTS = [10, 20, 30];
const STEPS = [30, 70, 120, 170, 220];

export default running(scores)({
  code: Act.PersonalRecharge, entrance: 20, after: 24, days: 7, title: "积分达人", banner: "完成项目攒积分，一路领到终点", look: ["hundred-points", "green"],
  config({ free }) {
    const [small, big]: Triple[][] = [free(0.52, 4, SAUSAGE), free(0.78, 1, FEAST)];
    const diamonds = rising(free, 0.7, STEPS.length, 1);
    return [
      GOALS.flatMap(([when, ...targets], chain) => targets.map((target, i) => {
        const [title, feature] = deed(when, target);
        return [1001 + 10 * chain + i, chain + 1, [target], title, POINTS[i]!, feature, when] as const;
      })),
      STEPS.map((points, i) => [i + 1, points, [...diamonds[i]!, ...(i < STEPS.length - 1 ? small! : big!)]]),
      null,
      [[3, POINT]],
    ];
  },
});
