import type { Triple } from "@/config/table";
import { listOf, type ListRule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";
import { readStep, type SentStep, type Step } from "./ladder";

/** What the server stores of a game of skill. The game itself runs on the client. */
export interface GameData {
  /** Plays left, if they are limited. */
  times?: number;
  /** The best result. */
  hGrade: number;
  /** A game has been started and not reported yet. */
  isPlaying?: boolean;
}

/** The request's `id` for beginning a game whose plays are limited. */
export const BEGIN = 1;

/** Lines of the game's instructions. Servers may send a single line instead. */
type Tips = readonly string[];

export interface Game {
  steps: readonly Step[];
  tips?: Tips;
}

const readSteps = (sent: readonly SentStep[] | null): Step[] => listOf(sent ?? []).map(readStep);

/** Initial data of games whose plays are always limited: if a server omits `times`, none are left. */
const LIMITED: GameData = { hGrade: 0, times: 0 };

/** Rewards for results. The server pays them with the result, so there is nothing to claim. */
function game<Read extends (sent: never) => Game>(readConfig: Read, initialData: GameData = { hGrade: 0 }): ListRule<Read, GameData> {
  const rule: ListRule<Read, GameData> = ({ config: { steps }, data: { hGrade } }) =>
    steps.map(({ id, max, rewards }: Step) => ({
      id, rewards, key: Math.min(hGrade, max), max, status: hGrade < max ? Status.UNAVAILABLE : Status.RECEIVED,
    }));
  rule.readConfig = readConfig;
  rule.initialData = initialData;
  return rule;
}

/** Returns the settings of a game's field, with defaults for those that the server has left out. */
const orDefaults = <T extends readonly unknown[]>(sent: Partial<T> | null | undefined, defaults: T): T =>
  defaults.map((value, i) => sent?.[i] ?? value) as readonly unknown[] as T;

type SentGame = readonly [steps: readonly SentStep[], tips?: readonly [Tips], figure?: unknown];
const readGame = ([steps, tips, figure]: SentGame) => ({ steps: readSteps(steps), tips: tips?.[0], figure });

/** Some servers name the bird's `figure`. */
export const bird = game(readGame);
export const tower = game(readGame);
export const football = game(readGame);

type SentFruits = readonly [steps: readonly SentStep[], unused: null, unused: null, rules?: readonly [unused: null, tips: Tips]];
export const fruits = game(([steps, , , rules]: SentFruits) => ({ steps: readSteps(steps), tips: rules?.[1] }), LIMITED);

type Range = readonly [min: number, max: number];
type SnakeField = readonly [
  food: Range, obstacles: Range, turrets: Range, secondsBetweenShots: readonly number[],
  snake: readonly [speed: number, turning: number], bulletSpeed: number,
];
type SentSnake = readonly [
  unused: null,
  steps: readonly (readonly [mark: number, unused: null, rewards: readonly Triple[]])[],
  settings?: readonly [field?: Partial<SnakeField> | null, tips?: Tips] | null,
];
const SNAKE_FIELD: SnakeField = [[20, 20], [5, 5], [2, 2], [3], [200, 150], 0];
const readSnake = ([, steps, settings]: SentSnake) => {
  const [food, obstacles, turrets, secondsBetweenShots, [speed, turning], bulletSpeed] = orDefaults(settings?.[0], SNAKE_FIELD);
  return {
    steps: listOf(steps).map(([max, , rewards], i) => ({ id: i + 1, max, rewards })),
    tips: settings?.[1],
    field: { food, obstacles, turrets, secondsBetweenShots, speed, turning, bulletSpeed },
  };
};
export type SnakeConfig = ReturnType<typeof readSnake>;
export const snake = game(readSnake);

/** `mul` blocks multiply points, `move` blocks drift. */
type SentBlock = readonly [type: number, kind: "" | "mul" | "move"];
type JumpField = readonly [
  blocks: readonly SentBlock[], jumpLengths: Range, usualPoints: number, middlePoints: number, multiplier: number, drift: number,
];
type SentJumps = readonly [steps: readonly SentStep[], field?: Partial<JumpField> | null, tips?: Tips];
const JUMP_FIELD: JumpField = [[[1, ""]], [120, 620], 1, 2, 2, 1];
const readJumps = ([steps, field, tips]: SentJumps) => {
  const [blocks, jumpLengths, usualPoints, middlePoints, multiplier, drift] = orDefaults(field, JUMP_FIELD);
  return {
    steps: readSteps(steps),
    tips,
    field: { blocks: blocks.map(([type, kind]) => ({ type, kind })), jumpLengths, usualPoints, middlePoints, multiplier, drift },
  };
};
export type JumpConfig = ReturnType<typeof readJumps>;
export const jumps = game(readJumps);

type ChessField = readonly [basePoints: number, seconds: readonly [total: number, warning: number], tips: Tips];
type SentChess = readonly [
  steps: readonly SentStep[] | null, unused: null, unused: null, field?: Partial<ChessField> | null, avatar?: number,
];
const CHESS_FIELD: ChessField = [10, [60, 10], []];
const readChess = ([steps, , , field, avatar]: SentChess) => {
  const [basePoints, [totalSeconds, warningSeconds], tips] = orDefaults(field, CHESS_FIELD);
  return { steps: readSteps(steps), tips, field: { basePoints, totalSeconds, warningSeconds, avatar } };
};
export type ChessConfig = ReturnType<typeof readChess>;
export const chess = game(readChess, LIMITED);

/** Number of targets in each wave. */
export type Dance = readonly number[];
type SentDances = readonly [steps: readonly SentStep[], levels?: readonly Dance[] | null, tips?: Tips, unused?: null, avatar?: number];
const readDances = ([steps, levels, tips, , avatar]: SentDances) => (
  { steps: readSteps(steps), tips, levels: levels?.length ? levels : [[4, 4]], avatar }
);
export const dance = game(readDances, LIMITED);
