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
  /** The answer to an enrolment, and whether it's a yes. */
  UpdateSignUpBtn = 9,
  OpenPopView = 10,
  updateInspireView = 11,
  updateInspireLevel = 12,
  /** The hub looks again at the race's button. */
  StageInfoUpdate = 13,
  updateBuffList = 14,
  showBuffTip = 15,
  /** (1, amount) shows coins, (0) hides them. */
  CollectCoin = 16,
  /** What a tapped buff does. */
  buffBtnTip = 17,
  updateAdvBtn = 18,
}
