export { TournamentStageType } from "@/rules/race";

export enum TournamentStageTimeType {
  signUp_BeginTime = 0,
  signUp_EndTime = 1,
  matchBeginTime = 2,
  matchEndTime = 3,
  nextSignUpTime = 4,
}

export enum TournamentModuleEventType {
  UpdateBtns = 0,
  /** A battle is to be shown on the race's screen. */
  BattleStart = 1,
  BattleEnd = 2,
  InfoUpdate = 3,
  ChallengeInfoUpdate = 4,
  TurretInfoUpdate = 5,
  /** The player has stopped tapping. */
  TipClickTimeout = 6,
  HangupTorchItemChanged = 7,
  ExitGame = 8,
  /** An enrolment has been answered; the argument is whether it succeeded. */
  UpdateSignUpBtn = 9,
  OpenPopView = 10,
  updateInspireView = 11,
  updateInspireLevel = 12,
  /** The main screen must update the race's button. */
  StageInfoUpdate = 13,
  updateBuffList = 14,
  showBuffTip = 15,
  /** (1, amount) shows coins, (0) hides them. */
  CollectCoin = 16,
  /** A buff was tapped; the argument is its description. */
  buffBtnTip = 17,
  updateAdvBtn = 18,
}
