import type { Triple } from "@/config/table";
import { earnings } from "../hangup/stages";

const [DIAMOND, FINE_FOOD, FINE_TICKET] = [[1, 1], [3, 30000002], [3, 30000102]] as const;

/** Each boss's targets: the damage of teams that have reached such stages, and what it pays. */
export const bossTargets = (bosses: number, stages: readonly number[], times: number, more: readonly Triple[] = []): object[] =>
  Array.from({ length: bosses }, (_, i) => i + 1).flatMap((bossCode) =>
    stages.map((stage, i) => {
      const [gold] = earnings(stage);
      const tickets = i > 2 ? [[...FINE_TICKET, times * (i - 2)]] : [];
      return {
        id: bossCode * 100 + i + 1,
        bossCode,
        target: 100 * Math.round(50 * 1.08 ** stage),
        rewards: [[...DIAMOND, 10 * times * (i + 1)], [...FINE_FOOD, 2 * times * stage], gold, ...tickets, ...more],
      };
    }),
  );
