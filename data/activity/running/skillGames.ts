import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { bird } from "@/rules/activity/skillGames";
import { running, type Till } from "../running";

const WEEK = 7;
const fair = { after: 24, days: WEEK } as const;

/** The best result of a week pays each mark once, the later ones more. */
function steps({ free }: Till, marks: readonly number[], percent = 3): [id: number, mark: number, rewards: Triple[]][] {
  const parts = marks.map((_, i) => i + 2);
  const all = parts.reduce((sum, part) => sum + part, 0);
  return marks.map((mark, i) => [i + 1, mark, free((percent * parts[i]!) / all)]);
}

export default [
  running(bird)({
    ...fair, code: Act.BirdieJump, entrance: 16, title: "飞天狗将", banner: "扇扇翅膀，穿过骨头丛林", look: ["dove", "blue"],
    help: "点一下屏幕，训练师就往上飞一下。穿过一对骨头得一分，碰到骨头或飞出天空就结束。\n<@title>奖励\n最好成绩每达到一个目标，奖励立即到手。想玩几次都可以。",
    config: (till) => [steps(till, [5, 10, 20, 40, 70]), [["点一下屏幕，往上飞一下", "从骨头中间穿过去", "最好成绩越高，奖励越多"]]],
  }),
];
