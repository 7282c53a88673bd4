import { list, map, message, obj, question, string, uint32 } from "@/extension/socket/fields";

// Only registered for servers that know this family. Teams use the families Hero, ModuleTeam and BattleFormation.

export class SHeroPosition_Team_S2C extends message({ uuid: string, pos: uint32 }) {}
export class SHeroTeam_Team_S2C extends message({ heroList: list(obj(() => SHeroPosition_Team_S2C)) }) {}
export class STeam_Team_S2C extends message({ heroTeam: obj(() => SHeroTeam_Team_S2C) }) {}
export class SModuleTeam_Team_S2C extends message({ moduleId: uint32, team: obj(() => STeam_Team_S2C) }) {}
export class GetTeamInfo_Team_C2S extends question({ moduleId: uint32 }) {}
export class GetTeamInfoR_Team_S2C extends message({ err: uint32, team: obj(() => SModuleTeam_Team_S2C) }) {}
export class ChangeFormation_Team_C2S extends message({ moduleId: uint32, formation: map(uint32, string) }) {}
export class ChangeFormationR_Team_S2C extends message({ err: uint32, team: obj(() => SModuleTeam_Team_S2C) }) {}
export class TeamInfoP_Team_S2C extends message({ team: obj(() => SModuleTeam_Team_S2C) }) {}
