import type { Triple } from "@/config/table";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { recordOf, type Row, type Rule, stateOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

type Piece = readonly [
  code: number, target: readonly [number], when: When, title: string, rewards: readonly Triple[], jumpId?: number,
];
type Box = readonly [id: number, rewards: readonly Triple[], pieces: readonly number[]];
export type PuzzleConfig = readonly [
  pieces: readonly Piece[], boxes: readonly Box[], prize?: readonly Triple[],
  /** Names that the pictures of dark and lit pieces begin with. */
  looks?: readonly unknown[],
];

export interface PuzzleData {
  tasks: { code: number; key: number; gReward?: boolean }[];
  /** By the box. */
  gRewards?: unknown[];
  bigReward: boolean;
}

export interface PuzzleRow extends Row {
  of: "piece" | "box" | "prize";
}

/** Above those of all pieces. */
const IDS = { box: 100000, prize: 200000 };

/** A picture whose pieces are tasks: boxes for groups of them, and a prize once all boxes are empty. */
export const puzzle: Rule<PuzzleConfig, PuzzleData, PuzzleRow> = ({ config: [all, groups, prize = []], data }) => {
  const pieces = all.map(([code, [max], , title, rewards, jumpId]): PuzzleRow => {
    const known = recordOf(data.tasks, code);
    const { key = 0, gReward } = known ?? {};
    return { of: "piece", id: code, title, rewards, jumpId, key, max, status: stateOf(!!known && key >= max, gReward) };
  });
  const open = pieces.filter(({ status }) => status === Status.UNAVAILABLE).map(({ id }) => id);
  const boxes = groups.map(([id, rewards, covered]): PuzzleRow => {
    const isDone = !covered.some((code) => open.includes(code));
    return { of: "box", id: IDS.box + id, args: { type: 1, code: id }, rewards, status: stateOf(isDone, !!data.gRewards?.[id - 1]) };
  });
  const isWhole = boxes.every(({ status }) => status === Status.RECEIVED);
  return [...pieces, ...boxes, { of: "prize", id: IDS.prize, rewards: prize, status: stateOf(isWhole, data.bigReward) }];
};
puzzle.fresh = { tasks: [], bigReward: false };
