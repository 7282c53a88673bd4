import { DUST, RUNE, suits } from "../rune/runes";
import { creepColumns, leaders, recommended } from "./leaders";

const [DIAMOND, FINE_FOOD, FINE_TICKET] = [[1, 1], [3, 30000002], [3, 30000102]] as const;
/** Advances the mode's pass: three challenges a day bring a level. */
const PASS_EXP = [2, 18, 35] as const;
const NAMES = ["外墙", "回廊", "中庭", "高塔", "王座"];

/** The runes that shops sell too, finer ones further in. */
const RUNE_LEVELS = [1, 1, 2, 2, 3];

/** The chapters take turns, so that there is something for everybody on each day: each has runes of a type. */
export default NAMES.flatMap((stageName, i) =>
  [1, 2, 3].map((chapter) => {
    const stage = 18 + 3 * (3 * i + chapter);
    const rune = [RUNE, suits.filter(({ type }) => type === chapter)[i % 2]!.code(RUNE_LEVELS[i]!), 1] as const;
    return {
      code: chapter * 100 + i + 1, stageName, fightCapacity: recommended(stage),
      ...creepColumns(leaders(stage, i === NAMES.length - 1)),
      firstReward: [[[...DIAMOND, 50, 10000]], [[...FINE_FOOD, 3 * stage, 10000]], [[...FINE_TICKET, 2, 5000]], [[...rune, 10000]], [[...PASS_EXP, 10000]]],
      commonReward: [[...DIAMOND, 15], [...FINE_FOOD, stage], [3, DUST, 10 * stage], rune, PASS_EXP],
    };
  }),
);
