/** Entity events sent to widgets. */
export enum BattleWidgetEvents {
  LifeChanged = 0,
  Die = 1,
}
