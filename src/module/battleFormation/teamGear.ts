import type { Fill } from "@/extension/socket/fields";
import type { BattleFormationHeroInfo_BattleFormation_S2C as Entry } from "@/proxy/proto/BattleFormationProto";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { RuneModule } from "../rune/RuneModule";
import { BattleFormationModule } from "./BattleFormationModule";

/** A hero on a numbered team. */
export interface TeamHero {
  teamId: number;
  heroUuid: string;
}

/** He may have been replaced a moment ago. */
export const isOnTeam = ({ teamId, heroUuid }: TeamHero): boolean => !!BattleFormationModule.Ins.entryOf(teamId, heroUuid);

/** Changes a team's entry of a hero. It comes first, so that it has what others chose too. */
export function changeTeamHero({ teamId, heroUuid }: TeamHero, changes: Fill<Entry>): void {
  const teams = BattleFormationModule.Ins;
  const others = teams.getTeamFormationHeroInfoList(teamId).filter((entry) => entry.heroUuid !== heroUuid);
  teams.changeTeam(teamId, [{ ...teams.entryOf(teamId, heroUuid), ...changes }, ...others]);
}

/** Has another hero take over a place in a team, with the level that goes with it. Two who are on the team change places. */
export function replaceTeamHero({ teamId, heroUuid }: TeamHero, other: string): void {
  const teams = BattleFormationModule.Ins;
  const equipped = (uuid: string): Fill<Entry> => {
    const { magicalUuids = [], heroArtifactUuids = [], runeUuidInfos = [] } = teams.entryOf(teamId, uuid) ?? {};
    return { heroUuid: uuid, magicalUuids, heroArtifactUuids, runeUuidInfos };
  };
  const places = teams.getTeamFormationHeroInfoList(teamId).map((place) => {
    if (place.heroUuid === heroUuid) return { ...place, ...equipped(other) };
    return place.heroUuid === other ? { ...place, ...equipped(heroUuid) } : place;
  });
  teams.changeTeam(teamId, places);
}

/** What a hero wears there, a record for each copy. */
export function teamRunes({ teamId, heroUuid }: TeamHero): Rune[] {
  const teams = BattleFormationModule.Ins;
  const chosen = [...(teams.entryOf(teamId, heroUuid)?.runeUuidInfos ?? [])];
  const hasNone = teams.getTeamHero(teamId, heroUuid) && !teams._getTeamRuneUuids(teamId, heroUuid).length;
  // Who joins without any chosen for him wears his own.
  const runes = chosen.length || hasNone ? chosen : [...RuneModule.Ins.getHeroRuneList(heroUuid)];
  return runes.flatMap(({ uuid, num, pos }) => {
    const rune = RuneModule.Ins.getRuneByUuid(uuid);
    // What wasn't put anywhere has the position of the hero's own, or the next one.
    return Array<Rune>(num ?? 1).fill({ ...rune, num: 1, heroUuid, pos: pos || (rune?.heroUuid === heroUuid ? rune.pos : 0) });
  });
}
