import type { Triple } from "@/config/table";
import { ORANGE_CHIP } from "../activity/packs";
import { share } from "../hangup/stages";

/** What the party pays, worth five diamonds each; it's danced within twelve weeks. */
export const GLOW_STICK = 34800001;
const PARTY = 346;

/** The waves of each level, and the percent of their targets that have to be hit: by chance it would be half. */
const dances: readonly (readonly [name: string, waves: readonly number[], percent: number])[] = [
  ["热身舞", [2, 3, 3, 4], 70],
  ["摇尾巴", [3, 3, 4, 4, 4], 72],
  ["转圈圈", [3, 4, 4, 5, 5], 80],
  ["踢踏舞", [4, 4, 5, 5, 6], 80],
  ["骨头舞", [4, 5, 5, 6, 6], 82],
  ["月光华尔兹", [4, 5, 6, 6, 7], 84],
  ["灯笼舞", [5, 6, 6, 7, 7], 85],
  ["狂欢节", [5, 6, 7, 7, 8], 86],
  ["汪汪迪斯科", [6, 7, 7, 8, 8], 88],
  ["派对之王", [6, 8, 8, 9, 10], 90],
];
/** Each pays more than the one before, and the last one the prize that the party shows from the first day. */
const parts = dances.slice(1).map((_, i) => i + 3);
const all = parts.reduce((sum, part) => sum + part, 0);
const pay = (percent: number, goods: Readonly<Triple>): Triple[] => share(PARTY, percent, { times: 1 / 84, goods });
const rewards = [...parts.map((part) => pay((0.3 * part) / all, [3, GLOW_STICK, 5])), pay(0.3, ORANGE_CHIP)];

const NIGHT = ["前半夜", "后半夜"];

export default dances.map(([name, ...dance], i) => {
  const part = Math.floor((i * NIGHT.length) / dances.length);
  return { id: i + 1, towerName: NIGHT[part]!, chapterID: part + 1, name, passReward: rewards[i], dance: JSON.stringify(dance) };
});
