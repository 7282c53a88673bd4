import type { Triple } from "@/config/table";
import { type Given, listOf, type Rule, stateOf } from "../activity";
import { DAY } from "../serverZone";

export interface QuizConfig {
  /** A group plays on each day. */
  groups: readonly (readonly (readonly [name: string, picture: string])[])[];
  prize: readonly Triple[];
}

/** Teams by their places, by group. */
export interface QuizData {
  votes: Record<number, number>;
  winners: Record<number, number>;
  targeted: number[];
}

/** When players vote on a group. */
export const windowOf = (group: number, { startDt }: Pick<Given<QuizConfig, QuizData>, "startDt">): [from: number, to: number] => [
  startDt + group * DAY, startDt + (group + 1) * DAY,
];

/** None while the server names no teams. */
export const groupsOf = (config: QuizConfig | null): QuizConfig["groups"] => listOf(config?.groups);

/** A vote for the team that wins its group. */
export const quiz: Rule<QuizConfig, QuizData> = ({ config, data: { votes, winners, targeted } }) =>
  groupsOf(config).map((_, i) => {
    const hasWon = votes[i] !== undefined && votes[i] === winners[i];
    return { id: i + 1, rewards: config.prize, status: stateOf(hasWon, targeted.includes(i + 1)) };
  });
quiz.fresh = { votes: {}, winners: {}, targeted: [] };
