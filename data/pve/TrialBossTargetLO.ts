import { earnings } from "../hangup/stages";

const [DIAMOND, FINE_FOOD, FINE_TICKET] = [[1, 1], [3, 30000002], [3, 30000102]] as const;
/** The stages that teams of such strength have reached. */
const STAGES = [25, 30, 40, 50, 60];

export default Array.from({ length: 7 }, (_, i) => i + 1).flatMap((bossCode) =>
  STAGES.map((stage, i) => ({
    id: bossCode * 100 + i + 1,
    bossCode,
    target: 100 * Math.round(50 * 1.08 ** stage),
    rewards: [[...DIAMOND, 10 * (i + 1)], [...FINE_FOOD, 2 * stage], earnings(stage)[0], ...(i > 2 ? [[...FINE_TICKET, i - 2]] : [])],
  })),
);
