export enum HangUpModuleEventType {
  /** Updates all entry buttons of the main screen. */
  UpdateBtns = 0,
  Inited = 1,
  BattleRecived = 2,
  /** A battle is ready to be shown. */
  BattleStart = 3,
  BattleEnd = 4,
  InfoUpdate = 5,
  ChallengeInfoUpdate = 6,
  TurretInfoUpdate = 7,
  BossTips = 8,
  /** The player has stopped tapping. */
  TipClickTimeout = 9,
  /** (1, amount) shows coins, (0) hides them. */
  CollectCoin = 10,
  HangupTorchItemChanged = 11,
  HangupTorchCDChanged = 12,
  EmojiChanged = 13,
  EmojiActiveInfoChanged = 14,
  EmojiSelectChanged = 15,
  ExitGame = 16,
  /** Updates the buttons of events and offers. */
  updateActBtn = 17,
}
