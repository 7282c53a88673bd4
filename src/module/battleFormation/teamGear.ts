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

/** Changes a team's entry of a hero. It comes first, so that it has what others chose too. */
export function changeTeamHero({ teamId, heroUuid }: TeamHero, changes: Fill<Entry>): void {
  const teams = BattleFormationModule.Ins;
  const others = teams.getTeamFormationHeroInfoList(teamId).filter((entry) => entry.heroUuid !== heroUuid);
  teams.changeTeam(teamId, [{ ...teams.entryOf(teamId, heroUuid), ...changes }, ...others]);
}

/** What a hero wears there, a record for each copy. */
export function teamRunes({ teamId, heroUuid }: TeamHero): Rune[] {
  const runes = [...(BattleFormationModule.Ins.entryOf(teamId, heroUuid)?.runeUuidInfos ?? [])];
  return runes.flatMap(({ uuid, num }) => {
    const rune = RuneModule.Ins.getRuneByUuid(uuid);
    // A position counts only for the hero who wears the rune everywhere.
    return Array<Rune>(num ?? 1).fill({ ...rune, num: 1, heroUuid, pos: rune?.heroUuid === heroUuid ? rune.pos : 0 });
  });
}
