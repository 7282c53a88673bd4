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
}
