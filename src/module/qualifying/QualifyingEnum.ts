/** How a battle of a promotion series went. */
export enum PromotionState {
  WaitBattle,
  Succ,
  Fail,
}
