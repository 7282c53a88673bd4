import type { Fill } from "@/extension/socket/fields";
import type { SentRequest } from "@/extension/socket/SentRequest";
import type { BattleFormationHeroInfo_BattleFormation_S2C as Entry } from "@/proxy/proto/BattleFormationProto";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { RuneModule } from "../rune/RuneModule";
import { BattleFormationModule } from "./BattleFormationModule";

/** A hero on a numbered team. */
export interface TeamHero {
  teamId: number;
  heroUuid: string;
}

/** Whether the hero is still on the team. */
export const isOnTeam = ({ teamId, heroUuid }: TeamHero): boolean => !!BattleFormationModule.Ins.entryOf(teamId, heroUuid);

/** Returns the heroes who wear a piece on a team, one for each copy. */
export function wearersOf(teamId: number, uuid: string | undefined): string[] {
  return BattleFormationModule.Ins.getTeamFormationHeroInfoList(teamId).flatMap((entry) => {
    const { heroUuid = "", heroArtifactUuids = [], magicalUuids = [], runeUuidInfos = [] } = entry;
    const runeUuids = [...runeUuidInfos].flatMap((rune) => Array<string | undefined>(rune.num ?? 1).fill(rune.uuid));
    return [...heroArtifactUuids, ...magicalUuids, ...runeUuids].flatMap((wornUuid) => (wornUuid === uuid ? heroUuid : []));
  });
}

/** Whether a team wears all copies of a piece. Whoever chooses it takes it from its wearer. */
export const isAllWorn = (teamId: number, { uuid, num = 1 }: { uuid?: string; num?: number }): boolean =>
  wearersOf(teamId, uuid).length >= num;

/** Changes a hero's entry. It's sent first, since an item that several have chosen goes to the first. */
export function changeTeamHero({ teamId, heroUuid }: TeamHero, changes: Fill<Entry>): void {
  const teams = BattleFormationModule.Ins;
  const otherEntries = teams.getTeamFormationHeroInfoList(teamId).filter((entry) => entry.heroUuid !== heroUuid);
  teams.changeTeam(teamId, [{ ...teams.entryOf(teamId, heroUuid), ...changes }, ...otherEntries]);
}

/** Replaces a hero on a team. The new one gets the same lent level. If both are on the team, they swap places. */
export function replaceTeamHero({ teamId, heroUuid }: TeamHero, newUuid: string): SentRequest {
  const teams = BattleFormationModule.Ins;
  const equipped = (uuid: string): Fill<Entry> => {
    const { magicalUuids = [], heroArtifactUuids = [], runeUuidInfos = [] } = teams.entryOf(teamId, uuid) ?? {};
    return { heroUuid: uuid, magicalUuids, heroArtifactUuids, runeUuidInfos };
  };
  const entries = teams.getTeamFormationHeroInfoList(teamId).map((entry) => {
    if (entry.heroUuid === heroUuid) return { ...entry, ...equipped(newUuid) };
    return entry.heroUuid === newUuid ? { ...entry, ...equipped(heroUuid) } : entry;
  });
  return teams.changeTeam(teamId, entries);
}

/** Returns a hero's runes on the team, one record per copy. */
export function teamRunes({ teamId, heroUuid }: TeamHero): Rune[] {
  const teams = BattleFormationModule.Ins;
  const chosenRunes = [...(teams.entryOf(teamId, heroUuid)?.runeUuidInfos ?? [])];
  const hasNone = teams.getTeamHero(teamId, heroUuid) && !teams._getTeamRuneUuids(teamId, heroUuid).length;
  // Without chosen runes a hero wears its own, unless the server knows that it wears none here.
  const runes = chosenRunes.length || hasNone ? chosenRunes : [...RuneModule.Ins.getHeroRuneList(heroUuid)];
  return runes.flatMap(({ uuid, num, pos }) => {
    const rune = RuneModule.Ins.getRuneByUuid(uuid);
    // Without a chosen position, the hero's own runes keep theirs, and others get the next one (0).
    return Array<Rune>(num ?? 1).fill({ ...rune, num: 1, heroUuid, pos: pos || (rune?.heroUuid === heroUuid ? rune.pos : 0) });
  });
}
