import type { Fill } from "@/extension/socket/fields";
import type { BattleFormationHeroInfo_BattleFormation_S2C as Entry } from "@/proxy/proto/BattleFormationProto";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { BattleFormationProxy } from "@/proxy/proxy/BattleFormationProxy";
import { BattleFormationModule } from "./BattleFormationModule";

/** A hero on a numbered team. */
export interface TeamHero {
  teamId: number;
  heroUuid: string;
}

/** Changes a team's entry of a hero. It comes first, so that it has what others chose too. */
export function changeTeamHero({ teamId, heroUuid }: TeamHero, changes: Fill<Entry>): void {
  const entries = BattleFormationModule.Ins.getTeamFormationHeroInfoList(teamId);
  const others = entries.filter((entry) => entry.heroUuid !== heroUuid);
  const entry = entries.find((one) => one.heroUuid === heroUuid);
  BattleFormationProxy.Ins.ModifyBattleFormationTeamRequest({
    teamId,
    battleFormationTeamInfo: { battleFormationHeroList: [{ ...entry, ...changes }, ...others] },
  });
}

/** What a hero wears there, a record for each copy. */
export const teamRunes = ({ teamId, heroUuid }: TeamHero): Rune[] =>
  [...(BattleFormationModule.Ins.getTeam(teamId)?.runeList ?? [])].filter((rune) => rune.heroUuid === heroUuid);
