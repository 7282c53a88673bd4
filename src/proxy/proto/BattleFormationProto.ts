import { at, list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import {
  Equip_GameDef_S2C, Hero_GameDef_S2C, HeroArtifact_GameDef_S2C, Magical_GameDef_S2C, Rune_GameDef_S2C,
} from "./GameDefProto";

/** A numbered team, with what its heroes wear in it. */
export class BattleFormationInfo_BattleFormation_S2C extends message({
  heroList: list(obj(() => Hero_GameDef_S2C)),
  equipList: list(obj(() => Equip_GameDef_S2C)),
  heroArtifactList: at(4, list(obj(() => HeroArtifact_GameDef_S2C))),
  runeList: at(8, list(obj(() => Rune_GameDef_S2C))),
  magicalList: list(obj(() => Magical_GameDef_S2C)),
  teamId: at(11, uint32),
  fightCap: uint64,
  teamName: string,
}) {}
/** A position in such a team. A hero that stands in for another one has that one's level. */
export class BattleFormationHeroInfo_BattleFormation_S2C extends message({
  heroUuid: string,
  pos: uint32,
  originalHeroUuid: string,
  magicalUuids: list(string),
  heroArtifactUuids: list(string),
  runeUuidInfos: list(obj(() => UuidInfos_BattleFormation_S2C)),
}) {}
export class BattleFormationTeamInfo_BattleFormation_S2C extends message({
  battleFormationHeroList: list(obj(() => BattleFormationHeroInfo_BattleFormation_S2C)),
}) {}

const team = obj(() => BattleFormationInfo_BattleFormation_S2C);
const choice = obj(() => BattleFormationModuleInfo_BattleFormation_S2C);

export class GetBattleFormationInfo_BattleFormation_C2S extends question({}) {}
export class GetBattleFormationInfoR_BattleFormation_S2C extends message({ err: uint32, teamList: list(team), moduleList: list(choice) }) {}
export class ModifyBattleFormationName_BattleFormation_C2S extends message({ teamId: uint32, teamName: string }) {}
export class ModifyBattleFormationNameR_BattleFormation_S2C extends message({ err: uint32 }) {}
export class ModifyBattleFormationTeam_BattleFormation_C2S extends message({
  teamId: uint32,
  battleFormationTeamInfo: obj(() => BattleFormationTeamInfo_BattleFormation_S2C),
}) {}
export class ModifyBattleFormationTeamR_BattleFormation_S2C extends message({ err: uint32, battleFormationInfo: team }) {}
export class BattleFormationInfoP_BattleFormation_S2C extends message({ teamList: list(team) }) {}
/** The team that a game mode uses. */
export class BattleFormationModuleInfo_BattleFormation_S2C extends message({ moduleId: uint32, teamId: uint32 }) {}
export class ChooseBattleFormationTeam_BattleFormation_C2S extends message({ moduleId: uint32, teamId: uint32 }) {}
export class ChooseBattleFormationTeamR_BattleFormation_S2C extends message({ err: uint32, moduleInfo: choice }) {}
export class PutHeroOnByOneKey_BattleFormation_C2S extends message({ teamId: uint32, uuid: string }) {}
export class PutHeroOnByOneKeyR_BattleFormation_S2C extends message({ err: uint32, battleFormationInfo: team }) {}
/** A number of runes from a stack, or a single one and its position. */
export class UuidInfos_BattleFormation_S2C extends message({ uuid: string, num: uint32, pos: uint32 }) {}
export class ModuleInfoP_BattleFormation_S2C extends message({ moduleList: list(choice) }) {}
