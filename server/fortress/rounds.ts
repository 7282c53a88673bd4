import type { Fill } from "@/extension/socket/fields";
import {
  EActivityState_GuildFortress_Enum as Stage, type RoundInfo_GuildFortress_S2C, type StateInfo_GuildFortress_S2C,
} from "@/proxy/proto/GuildFortressProto";
import { type GameStateInfo, phaseAt } from "@/rules/guildFortress/phases";
import { DAY, HOUR, SERVER_ZONE, serverWeekday, startOfServerDay, startOfServerWeek } from "@/rules/serverZone";
import { constant } from "../tables";

// A round lasts a day, a season a week. Its last round, on Sunday, is the war that players know as the monthly one.

/** Phases of a round, in seconds after midnight. */
const FROM_MIDNIGHT = { enrol: HOUR, match: 9.5 * HOUR, fight: 10 * HOUR, end: 22 * HOUR };

/** Returns the id of a day's round: the number of days since 1970. */
export const gameOf = (time: number): number => Math.round((startOfServerDay(time) + SERVER_ZONE * HOUR) / DAY);
const midnightOf = (gameId: number): number => gameId * DAY - SERVER_ZONE * HOUR;

export const isMonthly = (gameId: number): boolean => serverWeekday(midnightOf(gameId)) === 7;
const matchTime = (gameId: number): number => (isMonthly(gameId) ? 0 : constant("GuildFortressMatchTime"));
export const matchStart = (gameId: number): number => midnightOf(gameId) + FROM_MIDNIGHT.match;
/** When guilds can see their rivals. */
export const matchEnd = (gameId: number): number => matchStart(gameId) + matchTime(gameId);
export const fightStart = (gameId: number): number => midnightOf(gameId) + FROM_MIDNIGHT.fight;
export const fightEnd = (gameId: number): number => midnightOf(gameId) + FROM_MIDNIGHT.end;
/** The last end of a battle before a moment. */
export const lastEnd = (time: number): number => startOfServerDay(time - FROM_MIDNIGHT.end) + FROM_MIDNIGHT.end;

export const stagesOf = (gameId: number): Required<Fill<StateInfo_GuildFortress_S2C>>[] => {
  const day = midnightOf(gameId);
  const stage = (state: Stage, from: number, to: number) => ({ state, startDt: day + from, endDt: day + to });
  const { enrol, match, fight, end } = FROM_MIDNIGHT;
  return [stage(Stage.Match, enrol, match), stage(Stage.Pending, match, fight), stage(Stage.Fight, fight, end)];
};

/** The rounds of a season, which lasts a week. */
export const roundsOf = (time: number): Fill<RoundInfo_GuildFortress_S2C>[] => {
  const first = gameOf(startOfServerWeek(time));
  const gameIds = Array.from({ length: 7 }, (_, day) => first + day);
  return gameIds.map((gameId) => ({ weekId: first, gameId, startZeroTime: midnightOf(gameId), isMonth: isMonthly(gameId) }));
};

export function phaseNow(time: number): GameStateInfo {
  const gameId = gameOf(time);
  const isMonth = isMonthly(gameId);
  const waits = {
    match: matchTime(gameId),
    watch: constant("GuildFortressPreviewWarfieldTime"),
    protect: constant(isMonth ? "GuildFortressMonthFightProtectInterval" : "GuildFortressFightProtectInterval"),
  };
  return phaseAt(time, stagesOf(gameId), waits)!;
}
