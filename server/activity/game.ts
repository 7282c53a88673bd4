import type { Rule } from "@/rules/activity";
import { BEGIN, type GameData } from "@/rules/activity/skillGames";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { startOfServerDay } from "@/rules/serverZone";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";
import { type Operations, operations } from "./operations";

interface SavedGame extends GameData {
  /** The day for which `times` counts. */
  day?: number;
}

interface Limits {
  maxScore: number;
  /** 0 for no limit. */
  playsPerDay?: number;
}

/** A game of skill. */
export const game = <Config>(rule: Rule<Config, GameData>, { maxScore, playsPerDay = 0 }: Limits): Operations =>
  operations(rule as Rule<Config, SavedGame>)({
    // A running game counts for the new run.
    firstData: (_run, previousData) => (previousData?.isPlaying ? { isPlaying: true } : {}),
    refresh({ data, now }) {
      const day = startOfServerDay(now);
      if (playsPerDay && data.day !== day) Object.assign(data, { day, times: playsPerDay });
    },
    operate({ data, player, rows }, { id, grade }) {
      if (playsPerDay && id === BEGIN) {
        // The answer to the first request may have been lost.
        if (data.isPlaying) return {};
        if (!data.times) refuse(ErrorCode.Limit);
        Object.assign(data, { times: data.times! - 1, isPlaying: true });
        return {};
      }
      if (!Number.isInteger(grade) || Number(grade) < 0 || Number(grade) > maxScore) return refuse(ErrorCode.BadRequest);
      // Already counted.
      if (playsPerDay && !data.isPlaying) return {};
      const newSteps = rows.filter(({ status, max }) => status === Status.UNAVAILABLE && max! <= Number(grade));
      data.hGrade = Math.max(data.hGrade, Number(grade));
      if (playsPerDay) data.isPlaying = false;
      return settle(player, [], newSteps.flatMap(({ rewards = [] }) => rewards));
    },
    canComeLate: ({ grade }) => grade !== undefined,
    ranked: { figure: ({ hGrade }) => hGrade, residentPace: 0.5 },
  }) as unknown as Operations;
