export enum EliminationArenaEventType {
  /** The matches of a player in a stage. */
  GetBattleList = 0,
  GetScheduleinfo = 1,
  GetGuessInfo = 2,
  /** A ranking, and whose it is. */
  getRankInfo = 3,
  getTop3Info = 4,
  DataUpdate = 5,
  redBagInfoUpdate = 6,
  /** The new likes of whom the player has liked. */
  topAddUpdate = 7,
  getSeaverRankInfo = 8,
  /** To the schedule, of a stage or the current one. */
  jumpToSchduleView = 9,
  hideTeam = 10,
}

/** How far a stage of the schedule is. */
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
