export enum GuildWarEventType {
  GetGuildWarInfoRResponse, SelfGuildInfoUpdate, OpponentInfoUpdate, ZoneInfoUpdate,
  /** A fighter's row, whose lane is to change. */
  SelectChangeRouteOperateBtn,
  ZmInfoUpdate, LookMvpBtn, MvpInfoUpdate, GuildWarStatusUpdate,
  /** A lane has ended before the player's eyes. */
  GuildWarRouteOver,
  /** And so have all. */
  GuildWarOver,
}
