/** What `HeroModule` tells. */
export enum EHeroEventType {
  UpdateHeroHistory = 0,
  CommonInfoUpdate = 1,
  HeroListUpdate = 2,
  /** A hero of the main team has changed, or the team itself. */
  OnFormationHeroInfoUpdate = 3,
  /** The heroes and what is kept of them besides have both come. */
  HeroModuleInfoAllGet = 4,
  HeroStarHandBookPoint = 5,
  HeroStarHandBookReward = 6,
  PlayHandBookRewardAnim = 7,
  // How a dialog decided that a hero leaves its place, or takes one: with its uuid, that of who takes over or lends its
  // level, and the selecter that asked.
  NormalPutDown = 8,
  RebornPutDown = 9,
  ChangePutDown = 10,
  TeamMapChangePutDown = 11,
  NormalPutOn = 12,
  TeamMapPutOn = 13,
  RefreshFormationViewModel = 14,
  /** The record is still the one from before. */
  HeroAwawkSuccess = 15,
  HeroPreview = 16,
  HeroTransform = 17,
  HeroPotentialityUpdate = 18,
  // With the void hero's new record and the one from before.
  BindVoidHeroRResponse = 19,
  BindVoidHeroPreviewRResponse = 20,
  UnbindVoidHeroRResponse = 21,
  GetVoidDugeonInfoRResponse = 22,
  VoidDugeonPutOnHeroRResponse = 23,
  VoidDugeonChallengeDungeonRResponse = 24,
}
