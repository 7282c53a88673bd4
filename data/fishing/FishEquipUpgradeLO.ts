import { stepCodes } from "./steps";
import { HOOK, level, LINE, LUCK, shells, SIZE } from "./waters";

const LEVELS = 10;
/** What each piece gives a level. */
const gear: readonly (readonly [name: string, type: number, value: number])[] = [["鱼竿", SIZE, 200], ["鱼钩", HOOK, 150], ["鱼线", LINE, 150], ["浮漂", LUCK, 200]];

export default gear.flatMap(([name, type, value], i) =>
  level(1, LEVELS).map((at) => ({
    code: i + 1, level: at, name, color: 1 + Math.ceil(at / 2), attr: [[type, value * at]],
    unlockTask: at === 6 ? stepCodes(0)[i] : 0,
    // The price of the level itself: the first is the player's from the start.
    costs: at > 1 ? [shells(Math.round(3 * at ** 2) * 10)] : [],
  })),
);
