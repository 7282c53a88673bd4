export enum GameHallModuleEventType {
  OnLineReady,
  OnLineSuccess,
  OnLineFail,
  OnSaveGoatShowTips,
  OnSavePipeShowTips,
  OnPipeTweenDone,
  OnPipeTweenSucccess,
  OnPipeSkipWarter,
  /** The player's records have changed. */
  RecordsUpdate,
  RankUpdate,
  /** The player has got more props for the stacking puzzle. */
  OnMatch3ItemsUpdate,
}
