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
  lineOf: (above: Point, level: number) => string;
};

const pointOf = ([x, y]: readonly [number, number]): Point => ({ x, y });

/** Lines to the place above, around a corner. */
const cornerLines = (from: Point, to: Point, line: Partial<Segment>): Segment[] => {
  const corner = { x: from.x, y: to.y };
  const parts = [from, to].filter(({ x, y }) => x !== corner.x || y !== corner.y);
  return parts.map((pos1) => ({ pos1, pos2: corner, ...line }));
};

const placesBelow = (i: number): [number, number] => [2 * i, 2 * i + 1];

/** The plain lines between all places. */
export const plainLines = (shape: Shape): Segment[] =>
  shape.slice(0, -1).flatMap((level, depth) =>
    level.flatMap((place, i) => placesBelow(i).flatMap((below) => cornerLines(pointOf(shape[depth + 1]![below]!), pointOf(place), {}))),
  );

/** `levels` corresponds to `Shape`; undefined stands for players not decided yet. */
export function drawBracket(shape: Shape, levels: readonly Players[], { top, lineOf, ...look }: Look): Drawing {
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
  const lit = shape.slice(0, -1).flatMap((level, depth) =>
    level.flatMap((place, i) => {
      const winner = levels[depth]?.[i];
      const below = placesBelow(i).find((index) => levels[depth + 1]?.[index] === winner);
      if (!winner || below === undefined) return [];
      const line = { lineSource: lineOf(pointOf(place), depth), lineWidth: 10 };
      return cornerLines(pointOf(shape[depth + 1]![below]!), pointOf(place), line);
    }),
  );
  return { slots, lit };
}
