export enum EliminationArenaEventType {
  /** The matches of a player in a stage. */
  GetBattleList = 0,
  GetScheduleinfo = 1,
  GetGuessInfo = 2,
  /** A ranking and its group id. */
  getRankInfo = 3,
  getTop3Info = 4,
  DataUpdate = 5,
  redBagInfoUpdate = 6,
  /** New likes of the player who was liked. */
  topAddUpdate = 7,
  getSeaverRankInfo = 8,
  /** Opens the bracket of a stage, or of the current one. */
  jumpToSchduleView = 9,
  /** The player has changed which teams are hidden. */
  hideTeam = 10,
}

/** Progress of a stage in the schedule. */
export enum scheduleStage {
  unOpen = 0,
  openIng = 1,
  pass = 2,
}

/** A player's mark in a bracket. */
export enum highpvpstage {
  isNone = 0,
  isWin = 1,
  isLose = 2,
}
