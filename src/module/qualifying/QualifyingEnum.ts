/** Result of a battle in a promotion series. */
export enum PromotionState {
  WaitBattle,
  Succ,
  Fail,
}
