import { int32, list, message, obj, question, string, uint32 } from "@/extension/socket/fields";
import { SClientReward_GameDef_S2C } from "./GameDefProto";

const positions = list(obj(() => SHeroPosition_HeroChallenge_S2C));
const info = obj(() => SHeroChallengeInfo_HeroChallenge_S2C);
const state = { err: int32, info };

// The client has no screens for this mode.

export class SHeroPosition_HeroChallenge_S2C extends message({ pos: uint32, uuid: string }) {}
export class SHeroChallengeInfo_HeroChallenge_S2C extends message({ stage: uint32, positions, buffList: list(uint32) }) {}
export class GetHeroChallengeInfo_HeroChallenge_C2S extends question({}) {}
export class GetHeroChallengeInfoR_HeroChallenge_S2C extends message(state) {}
export class HeroChangeFormation_HeroChallenge_C2S extends message({ positions }) {}
export class HeroChangeFormationR_HeroChallenge_S2C extends message(state) {}
export class Challenge_HeroChallenge_C2S extends message({ stage: uint32 }) {}
export class ChallengeR_HeroChallenge_S2C extends message(state) {}
export class HeroChallengeInfoP_HeroChallenge_S2C extends message({ info }) {}
export class Sweep_HeroChallenge_C2S extends message({}) {}
export class SweepR_HeroChallenge_S2C extends message({ ...state, clientReward: obj(() => SClientReward_GameDef_S2C) }) {}
export class SelectBuff_HeroChallenge_C2S extends message({ code: uint32 }) {}
export class SelectBuffR_HeroChallenge_S2C extends message(state) {}
