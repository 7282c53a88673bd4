export enum GameHallModuleEventType {
  OnLineReady,
  OnLineSuccess,
  OnLineFail,
  OnSaveGoatShowTips,
  OnSavePipeShowTips,
  OnPipeTweenDone,
  OnPipeTweenSucccess,
  OnPipeSkipWarter,
  /** The player has come further. */
  RecordsUpdate,
  RankUpdate,
  /** More props of the stacking puzzle. */
  OnMatch3ItemsUpdate,
}
