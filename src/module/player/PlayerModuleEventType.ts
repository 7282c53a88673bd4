import type { UploadAvatarStatus } from "@/core/constant/ClientEnum";
import type { Carries, EventArgs } from "@/extension/eventListener/Listener";
import type {
  GetPublicPlayerDetailInfoR_PlayerInfo_S2C, GetPublicPlayerPetsR_PlayerInfo_S2C, LevelUpRewardP_PlayerInfo_S2C,
  MasterInfo_PlayerInfo_S2C, PublicPlayerInfo_PlayerInfo_S2C, PushAvatarP_PlayerInfo_S2C,
} from "@/proxy/proto/PlayerInfoProto";

export enum PlayerModuleEventType {
  ExpUpdate = 0,
  LevelUp = 1,
  VipExpUpdate = 2,
  VipLevelUpdate = 3,
  /** Another player's record and the values that its caller passed along. */
  onPublicPlayerInfoR = 4,
  onMutilPublicPlayerInfoR = 5,
  onGetPublicPlayerDetailInfoR = 6,
  onGetPublicPlayerMasterInfoR = 7,
  onGetPublicPlayerMastersRResponse = 8,
  onGetPublicPlayerPetInfoR = 9,
  PlayerInfoUpdate = 10,
  OnNewDayPush = 11,
  PlayerFightUpdate = 12,
  LevelUpRewardPush = 13,
  GetBasePlayerInfoRResponse = 14,
  BindPhoneStatusUpdate = 15,
  BindPhoneQualificationUpdate = 16,
  uploadPhotoStatusUpdate = 17,
  PushAvatarPPush = 18,
  frameAct = 19,
  frameChange = 20,
  framePass = 21,
  QuestionnaireIdsUpdate = 22,
  VerUpgradeInfo = 23,
  /** The trainer's section has changed. */
  RoleSectionUpdate = 24,
}

/** What the events carry. */
export type PlayerEvents = Carries<PlayerModuleEventType, {
  [PlayerModuleEventType.onPublicPlayerInfoR]: [player: PublicPlayerInfo_PlayerInfo_S2C, ...requestArgs: EventArgs];
  [PlayerModuleEventType.onGetPublicPlayerDetailInfoR]: [reply: GetPublicPlayerDetailInfoR_PlayerInfo_S2C, ...requestArgs: EventArgs];
  [PlayerModuleEventType.onGetPublicPlayerMasterInfoR]: [info: MasterInfo_PlayerInfo_S2C | undefined, ...requestArgs: EventArgs];
  [PlayerModuleEventType.onGetPublicPlayerMastersRResponse]: [reply: object, ...requestArgs: EventArgs];
  [PlayerModuleEventType.onGetPublicPlayerPetInfoR]: [reply: GetPublicPlayerPetsR_PlayerInfo_S2C, ...requestArgs: EventArgs];
  [PlayerModuleEventType.GetBasePlayerInfoRResponse]: [reply: object, ...requestArgs: EventArgs];
  [PlayerModuleEventType.LevelUpRewardPush]: [push: LevelUpRewardP_PlayerInfo_S2C];
  [PlayerModuleEventType.uploadPhotoStatusUpdate]: [status: UploadAvatarStatus];
  [PlayerModuleEventType.PushAvatarPPush]: [push: PushAvatarP_PlayerInfo_S2C];
}>;
