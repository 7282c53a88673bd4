import { list, message, obj, uint32, uint64 } from "@/extension/socket/fields";
import { BaseInfo_GameDef_S2C, SReward_GameDef_S2C } from "./GameDefProto";

/** What has gathered since the last collection, at `hangUpLGDt`, for `hangUpLimit` seconds at most. */
export class HangUpInfo_HangUpSystem_S2C extends message({
  hangUpRewards: list(obj(() => SReward_GameDef_S2C)),
  hangUpLGDt: uint64,
  hangUpLimit: uint64,
  hangUpInviteList: list(obj(() => BaseInfo_GameDef_S2C)),
  hangUpADDt: uint64,
  hangUpADTimes: uint32,
  emoji: uint32,
  activatedEmoji: list(uint32),
}) {}
/** Where the player stands in the idle stages: the section and its round under way, and the highest section reached. */
export class ChallengeInfo_HangUpSystem_S2C extends message({ sectionId: uint32, round: uint32, record: uint32 }) {}
