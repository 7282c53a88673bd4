import type { Triple } from "@/config/table";
import type { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { claimStatus, listOf, type ListRule, type Row } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

type SentPiece = readonly [
  code: number, target: readonly [number], when: When, title: string, rewards: readonly Triple[], jumpId?: number,
];
type SentBox = readonly [id: number, rewards: readonly Triple[], pieces: readonly number[]];
type SentPuzzle = readonly [
  pieces: readonly SentPiece[], boxes: readonly SentBox[], prize?: readonly Triple[],
  /** Prefixes of the pictures' names, for locked and unlocked pieces. */
  pictures?: readonly unknown[] | null,
];

const readPuzzle = ([pieces, boxes, prize = [], pictures]: SentPuzzle) => ({
  pieces: pieces.map(([code, [target], when, title, rewards, jumpId]) => ({ code, target, when, title, rewards, jumpId })),
  boxes: listOf(boxes).map(([id, rewards, pieceCodes]) => ({ id, rewards, pieceCodes })),
  prize,
  pictures: { locked: pictures?.[0], unlocked: pictures?.[1] },
});
export type PuzzlePictures = ReturnType<typeof readPuzzle>["pictures"];

export interface PuzzleData {
  tasks: { code: number; key: number; gReward?: boolean }[];
  /** Truthy for each box claimed. */
  gRewards?: unknown[];
  bigReward: boolean;
}

export interface PuzzleRow extends Row {
  kind: "piece" | "box" | "prize";
}

/** Offsets of row ids, above those of all pieces. */
const IDS = { box: 100000, prize: 200000 };

/** A picture with a task for each piece, a box for each group of pieces, and a prize after all boxes. */
export const puzzle: ListRule<typeof readPuzzle, PuzzleData, PuzzleRow> = ({ config, data }) => {
  const pieces = config.pieces.map(({ code, target: max, title, rewards, jumpId }): PuzzleRow => {
    // Of several records for a piece, any can finish it; the last one has its progress.
    const records = data.tasks.filter((record) => Number(record.code) === code);
    const status = claimStatus(records.some(({ key = 0 }) => key >= max), records.some(({ gReward }) => gReward));
    return { kind: "piece", id: code, title, rewards, jumpId, key: records.at(-1)?.key ?? 0, max, status };
  });
  const lockedCodes = pieces.filter(({ status }) => status === Status.UNAVAILABLE).map(({ id }) => id);
  const boxes = config.boxes.map(({ id, rewards, pieceCodes }): PuzzleRow => {
    const isDone = !pieceCodes.some((code) => lockedCodes.includes(code));
    return { kind: "box", id: IDS.box + id, args: { type: 1, code: id }, rewards, status: claimStatus(isDone, !!data.gRewards?.[id - 1]) };
  });
  const areBoxesClaimed = boxes.every(({ status }) => status === Status.RECEIVED);
  const status = claimStatus(areBoxesClaimed, data.bigReward);
  return [...pieces, ...boxes, { kind: "prize", id: IDS.prize, rewards: config.prize, status }];
};
puzzle.readConfig = readPuzzle;
puzzle.initialData = { tasks: [], bigReward: false };
