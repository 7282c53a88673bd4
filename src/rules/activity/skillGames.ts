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

/** Lines of the game's instructions. Servers may send a single line instead. */
type Tips = readonly string[];

/** A game's settings. Some also have a `field`, which only the page reads. Without one, the game goes by settings of its own. */
export interface Game {
  steps: readonly Step[];
  tips?: Tips;
}

const readSteps = (sent: readonly SentStep[] | null): Step[] => listOf(sent ?? []).map(readStep);

/** Of games that are always limited: where a server omits `times`, no plays are left. */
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

type SentGame = readonly [steps: readonly SentStep[], tips?: readonly [Tips], figure?: unknown];
const readGame = ([steps, tips, figure]: SentGame) => ({ steps: readSteps(steps), tips: tips?.[0], figure });

/** Some servers name the bird's `figure`. */
export const bird = game(readGame);
export const tower = game(readGame);
export const football = game(readGame);

type SentFruits = readonly [steps: readonly SentStep[], unused: null, unused: null, rules?: readonly [unused: null, tips: Tips]];
export const fruits = game(([steps, , , rules]: SentFruits) => ({ steps: readSteps(steps), tips: rules?.[1] }), LIMITED);

type Range = readonly [min: number, max: number];
type SentSnake = readonly [
  unused: null,
  steps: readonly (readonly [mark: number, unused: null, rewards: readonly Triple[]])[],
  field: readonly [
    settings: readonly [] | null | readonly [
      food: Range, obstacles: Range, turrets: Range, secondsBetweenShots: readonly number[],
      snake: readonly [speed: number, turning: number], bulletSpeed?: number,
    ],
    tips: Tips,
  ],
];
const readSnake = ([, steps, [field, tips]]: SentSnake) => ({
  steps: listOf(steps).map(([max, , rewards], i) => ({ id: i + 1, max, rewards })),
  tips,
  get field() {
    if (!field?.length) return undefined;
    const [food, obstacles, turrets, secondsBetweenShots, [speed, turning], bulletSpeed = 0] = field;
    return { food, obstacles, turrets, secondsBetweenShots, speed, turning, bulletSpeed };
  },
});
export type SnakeConfig = ReturnType<typeof readSnake>;
export const snake = game(readSnake);

/** `mul` blocks multiply points, `move` blocks drift. */
type SentBlock = readonly [type: number, kind: "" | "mul" | "move"];
type SentJumps = readonly [
  steps: readonly SentStep[],
  field?: readonly [] | null | readonly [
    blocks: readonly SentBlock[], jumpLengths: Range, usualPoints: number, middlePoints: number, multiplier: number, drift: number,
  ],
  tips?: Tips,
];
const readJumps = ([steps, field, tips]: SentJumps) => ({
  steps: readSteps(steps),
  tips,
  get field() {
    if (!field?.length) return undefined;
    const [blocks, jumpLengths, usualPoints, middlePoints, multiplier, drift] = field;
    return { blocks: blocks.map(([type, kind]) => ({ type, kind })), jumpLengths, usualPoints, middlePoints, multiplier, drift };
  },
});
export type JumpConfig = ReturnType<typeof readJumps>;
export const jumps = game(readJumps);

type SentChess = readonly [
  steps: readonly SentStep[] | null, unused: null, unused: null,
  field?: readonly [basePoints?: number, seconds?: readonly [total: number, warning: number], tips?: Tips] | null,
  avatar?: number,
];
const readChess = ([steps, , , field, avatar]: SentChess) => {
  const [basePoints, seconds, tips] = field ?? [];
  return { steps: readSteps(steps), tips, field: { basePoints, totalSeconds: seconds?.[0], warningSeconds: seconds?.[1], avatar } };
};
export type ChessConfig = ReturnType<typeof readChess>;
export const chess = game(readChess, LIMITED);

/** Number of targets in each wave. */
export type Dance = readonly number[];
type SentDances = readonly [steps: readonly SentStep[], levels: readonly Dance[], tips: Tips, unused?: null, avatar?: number];
export const dance = game(([steps, levels, tips, , avatar]: SentDances) => ({ steps: readSteps(steps), tips, levels, avatar }), LIMITED);
