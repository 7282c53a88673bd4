import { share } from "../hangup/stages";

/** What the party pays, worth five diamonds each; it's danced within twelve weeks. */
export const GLOW_STICK = 34800001;
const PARTY = 346;

/** The waves of each level, and the percent of their targets that have to be hit: by chance it would be half. */
const dances: readonly (readonly [name: string, waves: readonly number[], percent: number])[] = [
  ["热身舞", [2, 3, 3, 4], 70],
  ["摇尾巴", [3, 3, 4, 4, 4], 70],
  ["转圈圈", [3, 4, 4, 5, 5], 72],
  ["踢踏舞", [4, 4, 5, 5, 6], 74],
  ["骨头舞", [4, 5, 5, 6, 6], 76],
  ["月光华尔兹", [4, 5, 6, 6, 7], 78],
  ["灯笼舞", [5, 6, 6, 7, 7], 80],
  ["狂欢节", [5, 6, 7, 7, 8], 82],
  ["汪汪迪斯科", [6, 7, 7, 8, 8], 85],
  ["派对之王", [6, 8, 8, 9, 10], 90],
];
const passReward = share(PARTY, 0.3, { times: dances.length / 84, goods: [3, GLOW_STICK, 5] });

export default dances.map(([name, ...dance], i) => ({ id: i + 1, name, passReward, dance: JSON.stringify(dance) }));
