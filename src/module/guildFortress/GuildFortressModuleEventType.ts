export enum GuildFortressModuleEventType {
  GameStateChange = 0,
  GuildRegisterChange = 1,
  RoundInfoUpdate = 2,
  WarFieldIdUpdate = 3,
  RegisterGuildListUpdate = 4,
  /** `isPlayerRegister` has changed. */
  PlayerRegisterChange = 5,
  FightTypeUpdate = 6,
  AutoCheckInStateUpdate = 7,
  WarOpenStateUpdate = 8,
  GetGuildMembersRResponse = 9,
  warResultPush = 10,
  GuildFortressRankDataReturn = 11,
  GetWarReportInfoList = 12,
  GetPreViewInfo = 13,
  GetWarReportInfoListHistory = 14,
  GetWarReportInfoPerson = 15,
}
