import type { Point } from "@/engine/geometry";
import { highpvpstage } from "./EliminationArenaEventType";

/** Positions on each level, the champion's first. The player at index i comes from index 2i or 2i + 1 of the next level. */
export type Shape = readonly (readonly (readonly [x: number, y: number])[])[];

/** What a badge shows. */
export interface Slot {
  playerId?: number;
  posInfo: Point;
  /** Number of players on this level, over all brackets. */
  posNum: number;
  nodeScale: number;
  isGroupView?: boolean;
  isStage: highpvpstage;
}

/** A straight line. */
export interface Segment {
  pos1: Point;
  pos2: Point;
  lineSource?: string;
  lineWidth?: number;
}

export interface Drawing {
  slots: Slot[];
  /** Highlighted lines of the winners. */
  lit: Segment[];
}

type Players = readonly (number | undefined)[];
type Look = Pick<Slot, "nodeScale" | "isGroupView"> & {
  /** Number of players on the top level, over all brackets. */
  top: number;
  /** Pictures of the highlighted lines, by the winner's level. */
  lines: readonly string[];
};

const pointOf = ([x, y]: readonly [number, number]): Point => ({ x, y });

/** Lines between two points, around a corner. */
const cornerLines = (from: Point, to: Point, look: Pick<Segment, "lineSource" | "lineWidth"> = {}): Segment[] => {
  const corner = { x: from.x, y: to.y };
  const ends = [from, to].filter(({ x, y }) => x !== corner.x || y !== corner.y);
  return ends.map((end) => ({ pos1: end, pos2: corner, ...look }));
};

/** A place, and the one above it that its winner reaches. */
interface Step {
  from: Point;
  to: Point;
  /** Index on its level. */
  fromIndex: number;
  toIndex: number;
  toLevel: number;
}

const stepsOf = (shape: Shape): Step[] =>
  shape.slice(1).flatMap((places, toLevel) =>
    places.map((place, fromIndex) => {
      const toIndex = Math.floor(fromIndex / 2);
      return { from: pointOf(place), to: pointOf(shape[toLevel]![toIndex]!), fromIndex, toIndex, toLevel };
    }),
  );

/** The plain lines between all places. */
export const plainLines = (shape: Shape): Segment[] => stepsOf(shape).flatMap(({ from, to }) => cornerLines(from, to));

/** `levels` corresponds to `Shape`; undefined stands for players not decided yet. */
export function drawBracket(shape: Shape, levels: readonly Players[], { top, lines, ...look }: Look): Drawing {
  const slots = shape.flatMap((level, depth) => {
    const winners = levels[depth - 1] ?? [];
    const isDecided = depth > 0 && winners.filter(Boolean).length >= shape[depth - 1]!.length;
    const markOf = (playerId: number | undefined): highpvpstage => {
      if (!isDecided || !playerId) return highpvpstage.isNone;
      return winners.includes(playerId) ? highpvpstage.isWin : highpvpstage.isLose;
    };
    return level.map((place, i): Slot => {
      const playerId = levels[depth]?.[i];
      return { playerId, posInfo: pointOf(place), posNum: top * 2 ** depth, isStage: markOf(playerId), ...look };
    });
  });
  const lit = stepsOf(shape).flatMap(({ from, to, fromIndex, toIndex, toLevel }) => {
    const winner = levels[toLevel]?.[toIndex];
    const hasWon = !!winner && levels[toLevel + 1]?.[fromIndex] === winner;
    return hasWon ? cornerLines(from, to, { lineSource: lines[toLevel]!, lineWidth: 10 }) : [];
  });
  return { slots, lit };
}
