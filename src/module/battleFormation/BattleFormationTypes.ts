export enum HeroPutOnType {
  Normal = 0,
  /** The hero stands in for another, and has its level. */
  MapPutOn = 1,
}

/** Why a team was changed. */
export enum BattleFormationProxyCallEnum {
  MapPutOn = 1,
}

export enum BattleFormationModuleEventType {
  BattleFormationInfoUpdate = 0,
}
