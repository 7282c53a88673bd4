import { flow, type Pipe, PipeType as Type, SIDES } from "@/rules/pipes";

const [COLUMNS, ROWS] = [7, 6];

/** The same numbers on every machine. */
function dice(seed: number): (sides: number) => number {
  let state = seed;
  return (sides) => {
    state = (Math.imul(state, 1103515245) + 12345) & 0x7fffffff;
    return Math.floor((state / 0x80000000) * sides);
  };
}

/** The place beyond a side, clockwise from the top; 0 outside the board. */
function beyond(index: number, side: number): number {
  const [row, column] = [Math.ceil(index / COLUMNS), ((index - 1) % COLUMNS) + 1];
  const isLow = column % 2 === 0;
  const [down, right] = [[-1, 0], [isLow ? 0 : -1, 1], [isLow ? 1 : 0, 1], [1, 0], [isLow ? 1 : 0, -1], [isLow ? 0 : -1, -1]][side]!;
  const [r, c] = [row + down!, column + right!];
  return r >= 1 && r <= ROWS && c >= 1 && c <= COLUMNS ? (r - 1) * COLUMNS + c : 0;
}

/** A piece's sides as it's turned. */
const turned = (type: Type, angle: number): number[] => SIDES[type]!.map((side) => (side + 6 - angle / 60) % 6);

/** Lets water find its way over an empty board: so many pieces, so many of them forks, each branch with an end. */
function grow(size: number, forks: number, roll: (sides: number) => number): Pipe[] | undefined {
  const first = 1 + roll(COLUMNS * ROWS);
  const angle = 60 * roll(6);
  const board = new Map<number, Pipe>([[first, { type: Type.Start, angle, index: first }]]);
  const open = [{ from: first, side: turned(Type.Start, angle)[0]! }];
  let [left, toFork] = [size, forks];
  while (open.length) {
    const { from, side } = open.splice(roll(open.length), 1)[0]!;
    const index = beyond(from, side);
    if (!index || board.has(index)) return undefined;
    const entry = (side + 3) % 6;
    const isFork = toFork > 0 && roll(3) === 0;
    const type: Type = left <= open.length ? Type.End : isFork ? Type.ThreeProngedFork1 + roll(4) : Type.Vertically + roll(3);
    const angles = [0, 60, 120, 180, 240, 300].filter((one) => turned(type, one).includes(entry));
    const pipe = { type, angle: angles[roll(angles.length)]!, index };
    board.set(index, pipe);
    if (type === Type.End) continue;
    left--;
    if (type >= Type.ThreeProngedFork1) toFork--;
    for (const exit of turned(type, pipe.angle)) if (exit !== entry) open.push({ from: index, side: exit });
  }
  return toFork || left > 1 ? undefined : [...board.values()];
}

/** The pieces of each level, its forks, and how many pieces are out of place. */
const levels: readonly (readonly [size: number, forks: number, moved: number])[] = [
  [4, 0, 2], [6, 0, 3], [7, 1, 4], [9, 1, 5], [10, 1, 7], [11, 2, 8], [13, 2, 9], [14, 2, 11], [16, 3, 12], [18, 3, 15],
];

/** From a board on which every end fills, whose pieces then change their places. */
function build([size, forks, moved]: (typeof levels)[number], id: number): object[] {
  const roll = dice(977 * id + 5);
  for (;;) {
    const solved = grow(size, forks, roll);
    if (!solved || !flow(solved, 1).isSolved) continue;
    const free = solved.filter(({ type }) => type > Type.End);
    while (free.length > moved) free.splice(roll(free.length), 1);
    // Free cells take part in it, from the fourth level on.
    const blanks = Array.from({ length: COLUMNS * ROWS }, (_, i) => i + 1).filter((index) => !solved.some((pipe) => pipe.index === index));
    const empty = id < 4 ? [] : blanks.filter(() => roll(4) === 0).slice(0, id);
    const places = [...free.map(({ index }) => index), ...empty];
    const shuffled = [...places];
    for (let i = shuffled.length - 1; i > 0; i--) {
      const j = roll(i + 1);
      [shuffled[i], shuffled[j]] = [shuffled[j]!, shuffled[i]!];
    }
    const placed = free.map((pipe, i) => ({ ...pipe, index: shuffled[i]! }));
    const fixed = solved.filter((pipe) => !free.includes(pipe));
    const isNear = placed.filter(({ index }, i) => index === free[i]!.index).length > moved / 3;
    if (isNear || flow([...fixed, ...placed], 1).isSolved) continue;
    const row = { id, levelType: 1 };
    return [
      ...fixed.map(({ type, angle, index }) => ({ ...row, type, angle, posion: index, islock: 1, correctPos: 0 })),
      ...placed.map(({ type, angle, index }, i) => ({ ...row, type, angle, posion: index, islock: 0, correctPos: free[i]!.index })),
      ...shuffled.slice(free.length).map((index) => ({ ...row, type: Type.Blank, angle: 0, posion: index, islock: 0, correctPos: 0 })),
    ];
  }
}

export default levels.flatMap((level, i) => build(level, i + 1));
