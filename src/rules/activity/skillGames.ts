import type { Triple } from "@/config/table";
import type { Row, Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** What the server notes of a game of skill, which the client plays alone. */
export interface GameData {
  /** Plays left, where they count. */
  times?: number;
  /** The best result. */
  hGrade?: number;
  /** One has been begun and not reported yet. */
  isPlaying?: boolean;
}

type Step = readonly [id: number, mark: number, rewards: readonly Triple[]];
/** Lines that explain the game. */
type Tips = readonly string[];

/** The result that reaches a step pays it, so that none ever waits. */
export const resultSteps = (steps: readonly Step[], { hGrade = 0 }: GameData): Row[] =>
  steps.map(([id, max, rewards]) => ({
    id, rewards, key: Math.min(hGrade, max), max, status: hGrade < max ? Status.UNAVAILABLE : Status.RECEIVED,
  }));

type Game<Config> = Rule<Config, GameData>;

export type BirdConfig = readonly [steps: readonly Step[], tips: readonly [Tips], figure?: string];
export const bird: Game<BirdConfig> = ({ config: [steps], data }) => resultSteps(steps, data);

export type FruitConfig = readonly [steps: readonly Step[], unused: null, unused: null, rules: readonly [unused: null, tips: Tips]];
export const fruits: Game<FruitConfig> = ({ config: [steps], data }) => resultSteps(steps, data);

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
export const snake: Game<SnakeConfig> = ({ config: [, steps], data }) =>
  resultSteps(steps.map(([mark, , rewards], i) => [i + 1, mark, rewards]), data);

export type TowerConfig = readonly [steps: readonly Step[], tips: readonly [Tips]];
export const tower: Game<TowerConfig> = ({ config: [steps], data }) => resultSteps(steps, data);

export type FootballConfig = readonly [steps: readonly Step[], tips: readonly [Tips]];
export const football: Game<FootballConfig> = ({ config: [steps], data }) => resultSteps(steps, data);

/** A block's type, and whether it multiplies points or drifts. */
type BlockType = readonly [type: number, kind: "" | "mul" | "move"];
export type JumpConfig = readonly [
  steps: readonly Step[],
  field: readonly [types: readonly BlockType[], way: Range, usual: number, middle: number, rate: number, drift: number],
  tips: Tips,
];
export const jumps: Game<JumpConfig> = ({ config: [steps], data }) => resultSteps(steps, data);

export type ChessConfig = readonly [
  steps: readonly Step[], unused: null, unused: null,
  field: readonly [base: number, seconds: readonly [total: number, ending: number], tips: Tips],
  avatar?: number,
];
export const chess: Game<ChessConfig> = ({ config: [steps], data }) => resultSteps(steps, data);

/** How many targets each wave has. */
export type Dance = readonly number[];
export type DanceConfig = readonly [steps: readonly Step[], levels: readonly Dance[], tips: Tips, unused?: null, avatar?: number];
export const dance: Game<DanceConfig> = ({ config: [steps], data }) => resultSteps(steps, data);
