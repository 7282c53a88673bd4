import type { Triple } from "@/config/table";
import { recordOf, type Row, type Rule, stateOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

type Piece = readonly [
  code: number, target: readonly [number], unused: unknown, title: string, rewards: readonly Triple[], jumpId?: number,
];
type Box = readonly [id: number, rewards: readonly Triple[], pieces: readonly number[]];

interface Data {
  tasks?: readonly { code: number; key: number; gReward?: boolean }[];
  /** By the box. */
  gRewards?: readonly unknown[];
  bigReward?: boolean;
}

/** Above those of all pieces. */
const [BOX, PRIZE] = [100000, 200000];

/** A picture whose pieces are tasks: boxes for groups of them, and a prize once all boxes are empty. */
export const puzzle: Rule<readonly [pieces: readonly Piece[], boxes: readonly Box[]], Data> = ({ config, data }) => {
  const pieces = config[0].map(([code, [max], , title, rewards, jumpId]): Row => {
    const known = recordOf(data.tasks, code);
    const { key = 0, gReward } = known ?? {};
    return { id: code, title, rewards, jumpId, key, max, status: stateOf(!!known && key >= max, gReward) };
  });
  const open = pieces.filter(({ status }) => status === Status.UNAVAILABLE).map(({ id }) => id);
  const boxes = config[1].map(([id, rewards, covered]): Row => {
    const isDone = !covered.some((code) => open.includes(code));
    return { id: BOX + id, args: { type: 1, code: id }, rewards, status: stateOf(isDone, !!data.gRewards?.[id - 1]) };
  });
  const isWhole = boxes.every(({ status }) => status === Status.RECEIVED);
  return [...pieces, ...boxes, { id: PRIZE, status: stateOf(isWhole, data.bigReward) }];
};
