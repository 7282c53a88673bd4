export enum HeroPutOnType {
  Normal = 0,
  /** The hero stands for another one, whose level it has. */
  MapPutOn = 1,
}

/** Why a team was changed. */
export enum BattleFormationProxyCallEnum {
  MapPutOn = 1,
}

export enum BattleFormationModuleEventType {
  BattleFormationInfoUpdate = 0,
}
