import type { Triple } from "@/config/table";
import type { Rule } from "../activity";
import { among, ladder, type Step } from "./ladder";
import { any, type Const, type Cost, item, tries } from "./tries";

/** Sets of cards to turn over. */
export const cardFlip: Rule<readonly (readonly [unused: unknown, cost: Cost])[], unknown> = ({ config }) =>
  tries(...config.map(([, [cost]]) => [cost]));

type Mooncakes = readonly [boxes: readonly (readonly [item: number])[], steps: readonly Step[]];

/** Boxes to eat, whose points fill a ladder. */
export const mooncakes: Rule<Mooncakes, { grade?: number; targeted?: number[] }> = ({ config: [boxes, steps], data }) => [
  ...tries(...boxes.map(([code]) => item(code))),
  ...ladder(steps, data.grade, among(data.targeted), (code) => ({ code })),
];

/** Layers of cans to break, and the shop for what is in them. */
export const cans: Rule<{ readonly 6: Cost; readonly 8?: number }, unknown> = ({ config }) => tries(any(config[6]));

/** Tickets to draw with. */
export const draw: Rule<Const<{ cost: Cost }>, unknown> = ({ config }) => tries(any(config.t_const.cost));
export const towerDraw: Rule<Const<{ item_const: number }>, unknown> = ({ config }) => tries(item(config.t_const.item_const));

/** So many draws, and further ones for who can pay. */
export const recruit: Rule<Const<{ cost?: Cost; max_times?: number }>, { extractTimes?: number }> = ({ config: { t_const } }) =>
  t_const.cost ? tries(t_const.cost) : [];

interface Eggs extends Const<{ cost: Cost; refreshcost: Cost }> {
  t_reward: readonly { cnt: number; rewards: readonly Triple[] }[];
}

/** Eggs to smash, and a ladder of equal steps. */
export const eggs: Rule<Eggs, { accCnt?: number; accItemInfo?: number[] }> = ({ config: { t_const, t_reward }, data }) => {
  const size = (t_reward.at(-1)?.cnt ?? 0) / t_reward.length;
  const steps = t_reward.map(({ rewards }, i) => [i + 1, (i + 1) * size, rewards] as const);
  const rewards = ladder(steps, data.accCnt, among(data.accItemInfo), (cnt) => ({ id: 4, cnt }));
  return [...tries(any(t_const.cost), any(t_const.refreshcost)), ...rewards];
};

/** Antiques to appraise, round by round. */
export const auction: Rule<Const<{ costs: Cost; rewards: Cost }>, { curRound?: number }> = ({ config }) =>
  tries(any(config.t_const.costs));
