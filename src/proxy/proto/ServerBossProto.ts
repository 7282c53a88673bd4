import { int32, list, message, obj, question, uint32, uint64 } from "@/extension/socket/fields";
import { SClientReward_GameDef_S2C } from "./GameDefProto";

const state = { err: int32, player: obj(() => ServerBossPlayer_ServerBoss_S2C), guild: obj(() => ServerBossGuild_ServerBoss_S2C) };

/** `maxHurt`: highest damage this week; `targeted`: claimed targets. */
export class ServerBossPlayer_ServerBoss_S2C extends message({ maxHurt: uint64, targeted: list(uint64) }) {}
/** `hurt`: sum of all members' highest damage; `warId`: the guild's war. */
export class ServerBossGuild_ServerBoss_S2C extends message({ warId: uint32, hurt: uint64 }) {}
export class ServerBossInfo_ServerBoss_S2C extends message({ code: uint32 }) {}
export class GetServerBossInfo_ServerBoss_C2S extends question({}) {}
export class GetServerBossInfoR_ServerBoss_S2C extends message({ ...state, boss: obj(() => ServerBossInfo_ServerBoss_S2C) }) {}
export class Challenge_ServerBoss_C2S extends message({}) {}
export class ChallengeR_ServerBoss_S2C extends message(state) {}
/** `code`: the boss. */
export class GetHurtRewards_ServerBoss_C2S extends message({ code: uint32 }) {}
export class GetHurtRewardsR_ServerBoss_S2C extends message({ ...state, clientReward: obj(() => SClientReward_GameDef_S2C) }) {}
