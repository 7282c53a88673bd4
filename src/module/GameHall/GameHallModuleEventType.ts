export enum GameHallModuleEventType {
  OnLineReady,
  OnLineSuccess,
  OnLineFail,
  /** A hint is granted, in the goat's puzzle or in the one-stroke one. */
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
