export enum EHeroEventType {
  UpdateHeroHistory = 0,
  CommonInfoUpdate = 1,
  HeroListUpdate = 2,
  /** A hero of the main team has changed, or the team itself. */
  OnFormationHeroInfoUpdate = 3,
  /** The heroes and the common data have both arrived. */
  HeroModuleInfoAllGet = 4,
  HeroStarHandBookPoint = 5,
  HeroStarHandBookReward = 6,
  PlayHandBookRewardAnim = 7,
  // A hero is to leave or join a team, as was chosen in a dialog. Each carries a `TeamChange`.
  NormalPutDown = 8,
  RebornPutDown = 9,
  ChangePutDown = 10,
  TeamMapChangePutDown = 11,
  NormalPutOn = 12,
  TeamMapPutOn = 13,
  RefreshFormationViewModel = 14,
  /** The hero's record hasn't been updated yet. */
  HeroAwawkSuccess = 15,
  HeroPreview = 16,
  HeroTransform = 17,
  HeroPotentialityUpdate = 18,
  BindVoidHeroRResponse = 19,
  BindVoidHeroPreviewRResponse = 20,
  UnbindVoidHeroRResponse = 21,
  GetVoidDugeonInfoRResponse = 22,
  VoidDugeonPutOnHeroRResponse = 23,
  VoidDugeonChallengeDungeonRResponse = 24,
}
