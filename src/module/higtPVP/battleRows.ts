import type { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import type {
  BattleRecord_EliminationArena_S2C as BattleRecord, GetBattleListR_EliminationArena_S2C as BattleList,
  TeamBattleRecord_EliminationArena_S2C as TeamBattle, TeamHeroList_EliminationArena_S2C as TeamHeroes,
  TeamInfo_EliminationArena_S2C as Team,
} from "@/proxy/proto/EliminationArenaProto";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import { checkResult2, reversedResult } from "@/rules/eliminationArena";

/** A match as seen by one of its players, who is on the left. */
export interface BattleRow {
  leftPlayer?: BaseInfo;
  rightPlayer?: BaseInfo;
  battleDt: number;
  round?: number;
  stage?: number;
  teamHeroList: TeamHeroes[];
  teamBattleRecords: TeamBattle[];
  leftRank?: number;
  rightRank?: number;
  battleResult?: Result;
  isNeedShowRank?: boolean;
  /** Shown on the page for bets. */
  isGuessView?: boolean;
}

/** Seconds after its start when a match counts as played. */
export const PLAYED_AFTER_SECONDS = 300;
/** Seconds before its start when a later group round is listed. */
const LISTED_BEFORE_SECONDS = 600;

const reverseTeams = ({ teamId, challengerTeam, beChallengerTeam, challengerHidden, beChallengerHidden }: TeamHeroes): TeamHeroes => ({
  teamId, challengerTeam: beChallengerTeam, beChallengerTeam: challengerTeam,
  challengerHidden: beChallengerHidden, beChallengerHidden: challengerHidden,
});

const reverseBattle = ({ battleUuid, teamId, result, challengerHurt, beChallengerHurt }: TeamBattle): TeamBattle => ({
  battleUuid, teamId, result: reversedResult(result), challengerHurt: beChallengerHurt, beChallengerHurt: challengerHurt,
});

/** Returns a player's matches, with that player on the left. */
export function battleRows({ baseInfos, roundBattleInfos, playerRankMap }: BattleList, playerId: number, now: number): BattleRow[] {
  const players = new Map(Array.from(baseInfos ?? [], (player) => [player.playerId, player]));
  const isListed = ({ round, battleDt = 0 }: BattleRecord): boolean => !round || round === 1 || battleDt - now <= LISTED_BEFORE_SECONDS;
  return [...(roundBattleInfos ?? [])].flatMap(({ stage, records }) =>
    [...(records ?? [])].filter(isListed).map((record): BattleRow => {
      const { challenger, beChallenger, battleDt = 0, round } = record;
      const isTurned = challenger !== playerId;
      const [leftId, rightId] = isTurned ? [beChallenger, challenger] : [challenger, beChallenger];
      const teams = [...(record.teamHeroList ?? [])];
      const battles = [...(record.teamBattleRecords ?? [])];
      const result = checkResult2(battles);
      return {
        leftPlayer: players.get(leftId), rightPlayer: players.get(rightId), battleDt, round, stage,
        teamHeroList: isTurned ? teams.map(reverseTeams) : teams,
        teamBattleRecords: isTurned ? battles.map(reverseBattle) : battles,
        leftRank: playerRankMap?.getValue(leftId!), rightRank: playerRankMap?.getValue(rightId!),
        battleResult: isTurned ? reversedResult(result) : result,
      };
    }),
  );
}

/** Total combat power of some teams. */
export function powerOf(...teams: readonly (Team | undefined)[]): number {
  const heroes = teams.flatMap((team) => [...(team?.attackTeam ?? [])]);
  return heroes.reduce((sum, { fightCap = 0 }) => sum + fightCap, 0);
}
