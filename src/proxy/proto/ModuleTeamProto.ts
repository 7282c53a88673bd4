import { bool, list, map, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { Hero_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

export class Hero_ModuleTeam_S2C extends message({ uuid: string, pos: uint32 }) {}
/** A game mode's own team. `moduleId` is the feature. */
export class ModuleTeam_ModuleTeam_S2C extends message({
  moduleId: uint32,
  heroList: list(obj(() => Hero_ModuleTeam_S2C)),
  petUuid: string,
  equipUuid: string,
  fightCap: uint64,
  isLocked: bool,
}) {}

const moduleTeam = obj(() => ModuleTeam_ModuleTeam_S2C);

/** Requests one mode's team, or without `moduleId` all. */
export class GetModuleTeamInfo_ModuleTeam_C2S extends question({ moduleId: uint32 }) {}
export class GetModuleTeamInfoR_ModuleTeam_S2C extends message({ err: uint32, moduleTeams: list(moduleTeam) }) {}
/** The complete team by position. */
export class ChangeModuleHeroList_ModuleTeam_C2S extends message({ moduleId: uint32, formation: map(uint32, string) }) {}
export class ChangeModuleHeroListR_ModuleTeam_S2C extends message({ err: uint32, moduleTeam }) {}
export class ChangeModuleTeamPet_ModuleTeam_C2S extends message({ moduleId: uint32, petUuid: string }) {}
export class ChangeModuleTeamPetR_ModuleTeam_S2C extends message({ err: uint32, moduleTeam }) {}
export class ChangeModuleTeamEquip_ModuleTeam_C2S extends message({ moduleId: uint32, equipUuid: string }) {}
export class ChangeModuleTeamEquipR_ModuleTeam_S2C extends message({ err: uint32 }) {}
export class ModuleHeroListP_ModuleTeam_S2C extends message({ moduleTeam }) {}
/** `type`: a `HeroPutDownType`; `newUuid`: the replacement. */
export class HeroPutDown_ModuleTeam_C2S extends message({ moduleId: uint32, pos: uint32, newUuid: string, type: uint32 }) {}
export class HeroPutDownR_ModuleTeam_S2C extends message({
  err: uint32,
  heroList: list(obj(() => Hero_GameDef_S2C)),
  clientReward: obj(() => SClientReward_GameDef_S2C),
  moduleTeam,
}) {}
