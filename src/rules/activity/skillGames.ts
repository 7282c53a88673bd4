import type { Triple } from "@/config/table";
import { listOf, type Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** What the server stores of a game of skill. The game itself runs on the client. */
export interface GameData {
  /** Plays left, if they are limited. */
  times?: number;
  /** The best result. */
  hGrade: number;
  /** A game has been started and not reported yet. */
  isPlaying?: boolean;
}

type Step = readonly [id: number, mark: number, rewards: readonly Triple[]];
/** Lines of the game's instructions. */
type Tips = readonly string[];

/** Of games that are always limited: where a server omits `times`, no plays are left. */
const LIMITED: GameData = { hGrade: 0, times: 0 };

/** Rewards for results. The server pays them with the result, so there is nothing to claim. */
function game<Config>(stepsOf: (config: Config) => readonly Step[] | null, initialData: GameData = { hGrade: 0 }): Rule<Config, GameData> {
  const rule: Rule<Config, GameData> = ({ config, data: { hGrade } }) =>
    listOf(stepsOf(config) ?? []).map(([id, max, rewards]) => ({
      id, rewards, key: Math.min(hGrade, max), max, status: hGrade < max ? Status.UNAVAILABLE : Status.RECEIVED,
    }));
  rule.initialData = initialData;
  return rule;
}

export type BirdConfig = readonly [steps: readonly Step[], tips: readonly [Tips], figure?: unknown];
export const bird = game<BirdConfig>(([steps]) => steps);

export type FruitConfig = readonly [steps: readonly Step[], unused: null, unused: null, rules: readonly [unused: null, tips: Tips]];
export const fruits = game<FruitConfig>(([steps]) => steps, LIMITED);

type Range = readonly [min: number, max: number];
export type SnakeConfig = readonly [
  unused: null,
  steps: readonly (readonly [mark: number, unused: null, rewards: readonly Triple[]])[],
  field: readonly [
    readonly [food: Range, obstacles: Range, turrets: Range, seconds: readonly number[], snake: readonly [speed: number,
    turning: number], bulletSpeed?: number],
    tips: Tips,
  ],
];
export const snake = game<SnakeConfig>(([, steps]) => steps.map(([mark, , rewards], i) => [i + 1, mark, rewards]));

export type TowerConfig = readonly [steps: readonly Step[], tips: readonly [Tips]];
export const tower = game<TowerConfig>(([steps]) => steps);

export type FootballConfig = readonly [steps: readonly Step[], tips: readonly [Tips]];
export const football = game<FootballConfig>(([steps]) => steps);

/** `mul` blocks multiply points, `move` blocks drift. */
type BlockType = readonly [type: number, kind: "" | "mul" | "move"];
export type JumpConfig = readonly [
  steps: readonly Step[],
  field: readonly [types: readonly BlockType[], way: Range, usual: number, middle: number, rate: number, drift: number],
  tips: Tips,
];
export const jumps = game<JumpConfig>(([steps]) => steps);

export type ChessConfig = readonly [
  steps: readonly Step[] | null, unused: null, unused: null,
  field: readonly [base: number, seconds: readonly [total: number, ending: number], tips: Tips],
  avatar?: number,
];
export const chess = game<ChessConfig>(([steps]) => steps, LIMITED);

/** Number of targets in each wave. */
export type Dance = readonly number[];
export type DanceConfig = readonly [steps: readonly Step[], levels: readonly Dance[], tips: Tips, unused?: null, avatar?: number];
export const dance = game<DanceConfig>(([steps]) => steps, LIMITED);
