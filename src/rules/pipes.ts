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
    // Rows of 6 and of 7 cells alternate.
    const pair = Math.floor((index - 1) / 13);
    const indexInPair = (index - 1) % 13;
    if (indexInPair < 6) return { x: -258 + 103 * indexInPair, y: 262 - 89 * 2 * pair };
    return { x: -258 + 103 * (indexInPair - 6) - 52, y: 262 - 89 * (2 * pair + 1) };
  }
  const row = Math.floor((index - 1) / 7);
  const column = (index - 1) % 7;
  return { x: -271 + 89 * column, y: 272 - 103 * row - (column % 2 ? 52 : 0) };
}

/** Returns a pipe's rotation on the screen in degrees. */
export const turnOf = ({ angle }: Pipe, layout: number): number => angle + (layout === LINES ? 30 : 0);

function pointsOf(pipe: Pipe, layout: number): Point[] {
  const { x, y } = placeOf(pipe.index, layout);
  return (SIDES[pipe.type] ?? []).map((side) => {
    const radians = ((90 - 60 * side + turnOf(pipe, layout)) * Math.PI) / 180;
    return { x: x + CONNECTOR.reach * Math.cos(radians), y: y + CONNECTOR.reach * Math.sin(radians) };
  });
}

/** The course of a run: when each pipe fills, and when water leaks. */
export interface Flow {
  /** `entry` is the index of the connector point where the water comes in, or -1 in a start. */
  fills: { pipe: Pipe; entry: number; at: number; seconds: number }[];
  leaks: number[];
  isSolved: boolean;
  /** Time of the decision. */
  end: number;
}

/** Simulates a run. It's decided once no water moves any more, by the last event. */
export function flow(pipes: readonly Pipe[], layout: number): Flow {
  const course: Flow = { fills: [], leaks: [], isSolved: false, end: 0 };
  const points = new Map(pipes.map((pipe) => [pipe, pointsOf(pipe, layout)]));
  const ends = pipes.filter(({ type }) => type === PipeType.End).length;
  /** Pipes that have taken water, which they do once a run. */
  const wetPipes = new Set<Pipe>();
  let filledEnds = 0;
  let movingPipes = 0;
  const events: { at: number; act: () => void }[] = [];
  const schedule = (at: number, act: () => void): void => {
    events.push({ at, act });
    events.sort((a, b) => a.at - b.at);
  };

  const pour = (pipe: Pipe, entry: number, at: number): void => {
    if (wetPipes.has(pipe)) return;
    wetPipes.add(pipe);
    movingPipes++;
    const seconds = LENGTHS[pipe.type]! / FILL;
    course.fills.push({ pipe, entry, at, seconds });
    const end = at + seconds;
    if (pipe.type === PipeType.End) {
      schedule(end, () => {
        movingPipes--;
        filledEnds++;
      });
      return;
    }
    const exits = [...points.get(pipe)!.keys()].filter((exit) => exit !== entry);
    for (const [i, exit] of exits.entries()) {
      const opens = end + i * LATER;
      schedule(opens, () => {
        // A fork counts as moving until its last exit is open.
        if (i === exits.length - 1) movingPipes--;
        carry(pipe, exit, opens);
      });
    }
  };

  const carry = (from: Pipe, exit: number, at: number): void => {
    const out = points.get(from)![exit]!;
    const meets = (point: Point): boolean => Math.hypot(point.x - out.x, point.y - out.y) < CONNECTOR.near;
    const next = [...pipes].sort((a, b) => a.index - b.index).find((pipe) => pipe !== from && points.get(pipe)!.some(meets));
    if (next) pour(next, points.get(next)!.findIndex(meets), at);
    else course.leaks.push(at);
  };

  for (const pipe of pipes) if (pipe.type === PipeType.Start) pour(pipe, -1, 0);
  while (events.length) {
    const { at, act } = events.shift()!;
    const earlierLeaks = course.leaks.length;
    act();
    course.end = at;
    if (movingPipes) continue;
    // A leak fails the run if it comes last. Earlier ones, while other water moved, don't count.
    const endsWithLeak = course.leaks.length > earlierLeaks;
    course.isSolved = !endsWithLeak && filledEnds >= ends;
    break;
  }
  return course;
}
