import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { puzzle } from "@/rules/activity/puzzle";
import { deed } from "../../task/deeds";
import { HERO_BOX, SAUSAGE } from "../packs";
import { type Plan, running } from "../running";
import type { Goal } from "../taskRun";

/** A row of pieces each. */
const ROWS: Goal[] = [
  [When.TouchGoldHand, 1, 3, 5],
  [When.HangUpChallengeTimes, 5, 20, 50],
  [When.ReceiveHangUpRewardTimes, 3, 10, 20],
];
const help = "<@title>拼图\n完成任务，点亮一块拼图并领取奖励。\n<@title>宝箱\n一组拼图全部点亮后，可以打开宝箱。全部宝箱打开后，还有终极大奖。";

const run = (plan: Omit<Plan, "days" | "after">) =>
  running(puzzle)({
    ...plan, after: 24, days: 7, help,
    config({ free }) {
      const [ofPiece, ofBox, prize] = [free(1, 9), free(0.7, 3, SAUSAGE), free(1.3, 1, HERO_BOX)];
      const id = (row: number, i: number): number => 1001 + 10 * row + i;
      return [
        ROWS.flatMap(([when, ...targets], row) => targets.map((target, i) => {
          const [title, feature] = deed(when, target);
          return [id(row, i), [target], when, title, ofPiece, feature] as const;
        })),
        ROWS.map(([, ...targets], row) => [row + 1, ofBox, targets.map((_, i) => id(row, i))] as const),
        prize,
      ];
    },
  });

export default [
  run({ code: Act.SdBlessing, entrance: 13, title: "团圆拼图", banner: "拼好月亮，就能团圆", look: ["puzzle-piece", "purple"] }),
  run({ code: ActCodeEnum.Act3346, entrance: 16, title: "糖果拼图", banner: "不给糖就拼图", look: ["candy", "orange"] }),
  run({ code: ActCodeEnum.Act4346, entrance: 18, title: "新春拼图", banner: "拼出一个好年头", look: ["fireworks", "red"] }),
  run({ code: ActCodeEnum.Act5346, entrance: 19, title: "雪夜拼图", banner: "雪夜里，灯火一块一块亮起来", look: ["christmas-tree", "green"] }),
];
