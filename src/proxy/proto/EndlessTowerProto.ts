import { bool, int32, list, message, obj } from "@/extension/socket/fields";
import { SClientReward_GameDef_S2C } from "./GameDefProto";

const state = { err: int32, info: obj(() => EndlessTowerInfo_EndlessTower_S2C) };
const paid = { ...state, clientReward: obj(() => SClientReward_GameDef_S2C) };

export class EndlessTower_EndlessTower_C2S extends message({}) {}
export class EndlessTowerR_EndlessTower_S2C extends message(state) {}
/** `level`: floor that determines today's reward, 0 for none; `reward`: whether it has been claimed. */
export class DailyReward_EndlessTower_S2C extends message({ level: int32, reward: bool }) {}
/** `level`: highest floor cleared; `achieveReward`: floors whose achievement has been claimed. */
export class EndlessTowerInfo_EndlessTower_S2C extends message({
  level: int32, achieveReward: list(int32), dailyReward: obj(() => DailyReward_EndlessTower_S2C),
}) {}
export class PushEndlessTowerInfoP_EndlessTower_S2C extends message({ info: obj(() => EndlessTowerInfo_EndlessTower_S2C) }) {}
export class EndlessTowerAchievement_EndlessTower_C2S extends message({ id: int32 }) {}
export class EndlessTowerAchievementR_EndlessTower_S2C extends message(paid) {}
export class EndlessTowerDailyReward_EndlessTower_C2S extends message({}) {}
export class EndlessTowerDailyRewardR_EndlessTower_S2C extends message(paid) {}
export class EndlessTowerBattle_EndlessTower_C2S extends message({}) {}
export class EndlessTowerBattleR_EndlessTower_S2C extends message({ err: int32 }) {}
