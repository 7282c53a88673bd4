/** What happens to an entity and widgets may show. */
export enum BattleWidgetEvents {
  LifeChanged = 0,
  Die = 1,
}
