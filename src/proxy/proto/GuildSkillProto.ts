import { int32, list, message, obj, question, uint32 } from "@/extension/socket/fields";
import { GuildSkill_GameDef_S2C, SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "./GameDefProto";

/** A learned skill's code is that of its `GuildSkillLO` row at level 0. */
const learned = { skillList: list(obj(() => GuildSkill_GameDef_S2C)) };

export class GetGuildSkillInfo_GuildSkill_C2S extends question({}) {}
export class GetGuildSkillInfoR_GuildSkill_S2C extends message({ err: int32, ...learned }) {}
/** Raises a skill by `num` levels. */
export class LearnGuildSkill_GuildSkill_C2S extends message({ professionType: uint32, type: uint32, num: uint32 }) {}
export class LearnGuildSkillR_GuildSkill_S2C extends message({ err: int32, ...learned, clientCost: obj(() => SClientCost_GameDef_S2C) }) {}
export class ResetGuildSkill_GuildSkill_C2S extends message({ professionType: uint32 }) {}
export class ResetGuildSkillR_GuildSkill_S2C extends message({
  err: int32, ...learned, clientCost: obj(() => SClientCost_GameDef_S2C), clientReward: obj(() => SClientReward_GameDef_S2C),
}) {}
