import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { boss, type Layer } from "@/rules/activity/boss";
import { creepCode } from "../../hangup/enemies";
import { share } from "../../hangup/stages";
import { type Run, running } from "../running";

const DAYS = 7;
/** The stages that the layers are as strong as. */
const LEVELS = [24, 28, 32, 36, 40, 44, 48, 52, 56, 60];
/** Whoever ends a week's tower is the strongest of all. */
const BOSSES = [2202, 2201, 2208, 2206, 2203, 2210, 2209, 2205, 2212, 2207];

function tower(run: Pick<Run, "code" | "entrance" | "title" | "banner" | "look">): Run {
  const rewards = share(100000 + run.code, 1.5, { times: LEVELS.length / DAYS });
  const layers = LEVELS.map((level, i): Layer => ({
    id: i + 1, boss: { code: creepCode(BOSSES[i]!), level, life: 4, atk: 1.5, isBoss: true }, rewards,
  }));
  return running(boss)({
    ...run, after: 24, days: DAYS, config: [0, [[1, layers]]],
    help: "1.逐关挑战首领，胜利后立即获得奖励。\n2.挑战失败没有损失，变强后再来。\n3.活动结束后关卡重置。",
  });
}

export default [
  tower({ code: Act.ExtremeBattle, entrance: 2, title: "惊魂挑战", banner: "一关比一关更惊险", look: ["ghost", "purple"] }),
  tower({ code: ActCodeEnum.Act11027, entrance: 14, title: "年兽来袭", banner: "赶走年兽，迎来春天", look: ["dragon-face", "red"] }),
];
