export enum GuildWarEventType {
  GetGuildWarInfoRResponse, SelfGuildInfoUpdate, OpponentInfoUpdate, ZoneInfoUpdate,
  /** Carries the row of the fighter whose lane is to change. */
  SelectChangeRouteOperateBtn,
  /** The flares (`zhaoMing`) have changed. */
  ZmInfoUpdate,
  LookMvpBtn, MvpInfoUpdate, GuildWarStatusUpdate,
  /** The end of a lane has been shown. */
  GuildWarRouteOver,
  /** The end of the war has been shown. */
  GuildWarOver,
}
