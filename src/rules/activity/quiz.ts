import type { Triple } from "@/config/table";
import { claimStatus, listOf, type Rule, type RuleInput } from "../activity";
import { DAY } from "../serverZone";

export interface QuizConfig {
  /** Teams by group. One group plays each day. */
  groups: readonly (readonly (readonly [name: string, picture: string])[])[];
  prize: readonly Triple[];
}

/** Votes and winners are team indexes by group. */
export interface QuizData {
  votes: Record<number, number>;
  winners: Record<number, number>;
  targeted: number[];
}

/** Returns the time in which players can vote on a group. */
export const votingTimeOf = (
  group: number, { startDt }: Pick<RuleInput<QuizConfig, QuizData>, "startDt">,
): { from: number; to: number } => ({ from: startDt + group * DAY, to: startDt + (group + 1) * DAY });

/** Empty until the server names the teams. */
export const groupsOf = (config: QuizConfig | null): QuizConfig["groups"] => listOf(config?.groups);

/** A reward for each group whose winner the player has guessed. */
export const quiz: Rule<QuizConfig, QuizData> = ({ config, data: { votes, winners, targeted } }) =>
  groupsOf(config).map((_, group) => {
    const hasWon = votes[group] !== undefined && votes[group] === winners[group];
    const id = group + 1;
    return { id, rewards: config.prize, status: claimStatus(hasWon, targeted.includes(id)) };
  });
quiz.initialData = { votes: {}, winners: {}, targeted: [] };
