// The pipe puzzle: pipes on hexagonal cells, and the path that water takes through them.

export enum PipeType {
  Blank = 0,
  Start = 1,
  End = 2,
  Vertically = 3,
  Arc = 4,
  Corner = 5,
  ThreeProngedFork1 = 6,
  ThreeProngedFork2 = 7,
  ThreeProngedFork3 = 8,
  ThreeProngedFork4 = 9,
  /** Not used. */
  ForeProngedFork = 10,
}

export interface Pipe {
  type: PipeType;
  /** Degrees, counter-clockwise. */
  angle: number;
  /** Cell of the grid, from 1. */
  index: number;
}

interface Point {
  x: number;
  y: number;
}

/** The layout in rows. All others are in columns. */
const LINES = 2;
/** Sides that each pipe connects, numbered clockwise from the top, in the order of its connector points. */
export const SIDES: Readonly<Record<number, readonly number[]>> = {
  [PipeType.Start]: [0],
  [PipeType.End]: [0],
  [PipeType.Vertically]: [0, 3],
  [PipeType.Arc]: [5, 1],
  [PipeType.Corner]: [0, 1],
  [PipeType.ThreeProngedFork1]: [0, 2, 4],
  [PipeType.ThreeProngedFork2]: [0, 1, 3],
  [PipeType.ThreeProngedFork3]: [5, 0, 1],
  [PipeType.ThreeProngedFork4]: [0, 3, 5],
};
/** Distance of a connector point from the pipe's centre, and the maximum distance between two points that connect. */
const CONNECTOR = { reach: 51.5, near: 10 };
/** Speed of the water in units per second, and each pipe's length in units. */
const FILL = 500;
const LENGTHS: Readonly<Record<number, number>> = { 1: 58, 2: 77, 3: 102, 4: 97, 5: 121, 6: 101, 7: 101, 8: 101, 9: 101 };
/** Seconds by which a fork's second exit opens later. */
const LATER = 0.01;

/** Returns the position of a cell on the board. */
export function placeOf(index: number, layout: number): Point {
  if (layout === LINES) {
    const [band, k] = [Math.ceil(index / 13), ((index - 1) % 13) + 1];
    const isEven = k > 6;
    const [line, column] = isEven ? [2 * band, k - 6] : [2 * band - 1, k];
    return { x: -258 + 103 * (column - 1) - (isEven ? 52 : 0), y: 262 - 89 * (line - 1) };
  }
  const [row, column] = [Math.ceil(index / 7), ((index - 1) % 7) + 1];
  return { x: -271 + 89 * (column - 1), y: 272 - 103 * (row - 1) - (column % 2 ? 0 : 52) };
}

/** Returns a pipe's rotation on the screen in degrees. */
export const turnOf = ({ angle }: Pipe, layout: number): number => angle + (layout === LINES ? 30 : 0);

function pointsOf(pipe: Pipe, layout: number): Point[] {
  const { x, y } = placeOf(pipe.index, layout);
  return (SIDES[pipe.type] ?? []).map((side) => {
    const way = ((90 - 60 * side + turnOf(pipe, layout)) * Math.PI) / 180;
    return { x: x + CONNECTOR.reach * Math.cos(way), y: y + CONNECTOR.reach * Math.sin(way) };
  });
}

/** The course of a run: when each pipe fills, and when water leaks. */
export interface Flow {
  fills: { pipe: Pipe; at: number; seconds: number }[];
  leaks: number[];
  isSolved: boolean;
  /** Time of the decision. */
  end: number;
}

/** Simulates a run. It's decided once no water moves any more, by the last event. */
export function flow(pipes: readonly Pipe[], layout: number): Flow {
  const found: Flow = { fills: [], leaks: [], isSolved: false, end: 0 };
  const points = new Map(pipes.map((pipe) => [pipe, pointsOf(pipe, layout)]));
  const ends = pipes.filter(({ type }) => type === PipeType.End).length;
  /** Pipes that have taken water, which they do once a run. */
  const wet = new Set<Pipe>();
  let [filled, moving] = [0, 0];
  const due: { at: number; act: () => boolean | void }[] = [];
  const schedule = (at: number, act: () => boolean | void): void => {
    due.push({ at, act });
    due.sort((a, b) => a.at - b.at);
  };
  /** Returns whether the run is won; undefined while water still moves. */
  const check = (): boolean | void => (moving ? undefined : filled >= ends);

  const pour = (pipe: Pipe, entry: number, at: number): boolean | void => {
    if (wet.has(pipe)) return check();
    wet.add(pipe);
    moving++;
    const seconds = LENGTHS[pipe.type]! / FILL;
    found.fills.push({ pipe, at, seconds });
    const exits = points.get(pipe)!.map((_, i) => i).filter((i) => pipe.type === PipeType.Start || i !== entry);
    const end = at + seconds;
    if (pipe.type === PipeType.End) {
      return schedule(end, () => {
        moving--;
        filled++;
        return check();
      });
    }
    for (const [i, exit] of exits.entries()) {
      const isLast = i === exits.length - 1;
      const opens = end + i * LATER;
      schedule(opens, () => {
        // A fork counts as moving until its last exit is open.
        if (isLast) moving--;
        return carry(pipe, exit, opens);
      });
    }
  };

  const carry = (from: Pipe, exit: number, at: number): boolean | void => {
    const out = points.get(from)![exit]!;
    const meets = (point: Point): boolean => Math.hypot(point.x - out.x, point.y - out.y) < CONNECTOR.near;
    const next = [...pipes].sort((a, b) => a.index - b.index).find((pipe) => pipe !== from && points.get(pipe)!.some(meets));
    if (next) return pour(next, points.get(next)!.findIndex(meets), at);
    found.leaks.push(at);
    return moving ? undefined : false;
  };

  for (const pipe of pipes) if (pipe.type === PipeType.Start) pour(pipe, -1, 0);
  while (due.length) {
    const { at, act } = due.shift()!;
    const result = act();
    found.end = at;
    if (result === undefined) continue;
    found.isSolved = result;
    break;
  }
  return found;
}
