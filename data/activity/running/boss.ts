import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { boss } from "@/rules/activity/boss";
import { creepCode } from "../../hangup/enemies";
import { type Plan, running } from "../running";

/** The stages that the layers are as strong as. */
const LEVELS = [24, 28, 32, 36, 40, 44, 48, 52, 56, 60];
/** Whoever ends a week's tower is the strongest of all. */
const BOSSES = [2202, 2201, 2208, 2206, 2203, 2210, 2209, 2205, 2212, 2207];

const NIAN = Array<number>(LEVELS.length).fill(2213);

const tower = (run: Plan, bosses = BOSSES) =>
  running(boss)({
    ...run, after: 24, days: 7, help: "1.逐关挑战首领，胜利后立即获得奖励。\n2.挑战失败没有损失，变强后再来。\n3.活动结束后关卡重置。",
    config({ free }) {
      const rewards = free(1.5, LEVELS.length);
      const bossOf = (level: number, i: number) => ({ code: creepCode(bosses[i]!), level, life: 4, atk: 1.5, isBoss: true });
      return [0, [[1, LEVELS.map((level, i) => ({ id: i + 1, boss: bossOf(level, i), rewards }))]]];
    },
  });

export default [
  tower({ code: Act.ExtremeBattle, entrance: 16, title: "惊魂挑战", banner: "一关比一关更惊险", look: ["ghost", "purple"] }),
  tower({ code: ActCodeEnum.Act11027, entrance: 19, title: "年兽来袭", banner: "赶走年兽，迎来春天", look: ["dragon-face", "red"] }, NIAN),
];
