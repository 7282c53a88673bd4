import { int32, list, message, obj, question, string, uint32, uint64 } from "@/extension/socket/fields";
import { SClientReward_GameDef_S2C } from "./GameDefProto";

const state = { err: int32, player: obj(() => TrialBossPlayer_TrialBoss_S2C) };

/** `maxHurt`: highest damage today; `targeted`: claimed targets. */
export class TrialBossPlayer_TrialBoss_S2C extends message({ maxHurt: uint64, targeted: list(uint64) }) {}
export class GetTrialBossInfo_TrialBoss_C2S extends question({}) {}
export class GetTrialBossInfoR_TrialBoss_S2C extends message(state) {}
export class Challenge_TrialBoss_C2S extends message({ code: uint32 }) {}
export class ChallengeR_TrialBoss_S2C extends message({ ...state, key: string }) {}
export class ReceiveMaxHurtReward_TrialBoss_C2S extends message({}) {}
export class ReceiveMaxHurtRewardR_TrialBoss_S2C extends message({ ...state, clientReward: obj(() => SClientReward_GameDef_S2C) }) {}
