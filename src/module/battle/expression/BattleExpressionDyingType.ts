/** How an entity leaves the field when it dies. */
export enum BattleExpressionDyingType {
  /** It falls. */
  Normal = 0,
  FlyExit = 1,
  CrystalTower = 2,
  Crystal = 3,
  /** It vanishes in smoke. For summoned entities. */
  Smoke = 4,
}
