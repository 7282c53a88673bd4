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
