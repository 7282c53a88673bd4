import { at, message, string, uint32, uint64 } from "@/extension/socket/fields";

export class ArenaInfo_Arena_S2C extends message({}) {}
export class ArenaPlayerInfo_Arena_S2C extends message({
  playerId: uint64, name: string, level: uint32, vLevel: uint32, fightCap: uint32, rank: uint32, avatar: at(8, string),
}) {}
export class GetArenaInfo_Arena_C2S extends message({}) {}
export class GetArenaInfoR_Arena_S2C extends message({ err: uint32 }) {}
export class ChangeOpponent_Arena_C2S extends message({}) {}
export class ChangeOpponentR_Arena_S2C extends message({ err: uint32 }) {}
export class Challenge_Arena_C2S extends message({}) {}
export class ChallengeR_Arena_S2C extends message({ err: uint32 }) {}
export class GetArenaRecord_Arena_C2S extends message({}) {}
export class GetArenaRecordR_Arena_S2C extends message({ err: uint32 }) {}
export class BuyChallengeCount_Arena_C2S extends message({}) {}
export class BuyChallengeCountR_Arena_S2C extends message({ err: uint32 }) {}
export class ArenaInfoP_Arena_S2C extends message({}) {}
export class NewArenaRecordP_Arena_S2C extends message({}) {}
export class ReceiveHRankReward_Arena_C2S extends message({}) {}
export class ReceiveHRankRewardR_Arena_S2C extends message({ err: uint32 }) {}
export class ArenaRankRewardP_Arena_S2C extends message({}) {}
export class MopUp_Arena_C2S extends message({}) {}
export class MopUpR_Arena_S2C extends message({ err: uint32 }) {}
export class GetChallengeReward_Arena_C2S extends message({}) {}
export class GetChallengeRewardR_Arena_S2C extends message({ err: uint32 }) {}
