import type { Fill } from "@/extension/socket/fields";
import type {
  BattleRecord_EliminationArena_S2C as BattleRecord, TeamBattleRecord_EliminationArena_S2C as TeamBattle,
  TeamHeroList_EliminationArena_S2C as TeamHeroes,
} from "@/proxy/proto/EliminationArenaProto";
import type { World } from "../World";
import { type Match, outcomeOf } from "./season";
import { petRecord, petsOf, teamsOf } from "./teams";

export const battleRecords = (match: Match, world: World): Fill<TeamBattle>[] =>
  (outcomeOf(world, match)?.battles ?? []).map(({ uuid, result }, index) => ({ teamId: index + 1, result, battleUuid: uuid }));

/** Returns the teams that fought, or would now. */
export function teamRecords(match: Match, world: World): Fill<TeamHeroes>[] {
  const [currentTeams, rivalTeams] = match.sides.map((id) => teamsOf(world.findPlayer(id), match.stage).map(petsOf));
  const teams = outcomeOf(world, match)?.teams ?? currentTeams!.map((pets, index) => [pets, rivalTeams![index]!] as const);
  return teams.map(([pets, rivalPets], index) => ({
    teamId: index + 1, challengerTeam: { attackTeam: pets.map(petRecord) }, beChallengerTeam: { attackTeam: rivalPets.map(petRecord) },
  }));
}

/** Returns the match without its teams and battles. */
export const matchRecord = ({ sides, at, round, groupId }: Match): Fill<BattleRecord> => ({
  challenger: sides[0], beChallenger: sides[1], battleDt: at, round, groupId,
});
