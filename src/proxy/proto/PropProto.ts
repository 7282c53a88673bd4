/** Types of items. */
export enum EPropType_Prop_Enum {
  EPropTypeGemeral = 0, EPropTypeMonsterExp = 1, EPropTypeMonsterFoster = 2, EPropTypeMonsterBall = 3, EPropTypeGem = 4,
  EPropTypeVictory = 5, EPropTypeSkillBook = 6, EPropTypeFashion = 7, EPropTypeRandomBox = 8, EPropTypeSelectBox = 9,
  EPropTypeEdenTimes = 10, EPropTypeFixedBox = 11, EPropTypeChip = 12, EPropTypeRecharge = 14, EPropTypeWorldBoss = 15,
  EPropTypeRedPacket = 16, EPropTypeMap = 17, EPropTypeAvatar = 18, EPropTypeStormWarScore = 22, EPropTypeHeroSpirit = 23,
  EPropTypeManorScore = 24, EPropTypePeakWarScore = 25, EPropTypePetUpGrade = 26, EPropTypeHorseUpGrade = 27, EPropTypeItemBox = 28,
  EPropTypeQuickOutPut = 30, EPropTypeRechargeBox = 31, EPropTypeChatting = 32, EPropTypePetRunestoneRandomBox = 33,
  EPropTypeMookCakeItem = 34, EPropTypeExclusiveItem = 35, EPropTypeExchangeActivityItem = 36, EPropTypeTimeLimit = 37,
  EPropTypeSecondChip = 38, EPropTypeSafeRandomBox = 39, EPropTypeFashionGift = 41, EPropTypeCrystalTowerBox = 42,
  EPropTypeHangUpSystemTurret = 43, EPropTypeFixedByHangUpSystem = 44, EPropTypeRandomByHangUpSystem = 45, EPropTypeRechargeGold = 46,
  EPropTypeMagicalEngrave = 47, EPropTypeFishBait = 48, EPropTypeGuildTranscriptTimes = 49, EPropTypeFishPower = 50, EPropTypeChip2 = 51,
  EPropTypeReduceTransformTime = 52, EPropTypeRedWrap = 53, EPropTypeMergeServerJar = 54, EPropTypeMagicalExchange = 55,
  EPropTypeRuneExchange = 56, EPropTypeProfBossScore = 57, EPropTypeSummonerTitle = 58, EPropTypeFrame = 59, EPropTypeEliminationChip = 60,
  EPropTypeDrawing = 61, EPropTypeVehicleChip = 62,
}
// Items of the old type 20 are frames, too.
Object.assign(EPropType_Prop_Enum, { 20: "EPropTypeFrame" });

export enum TimeLimitPropType_Prop_Enum {
  Zero = 0,
  Title = 1,
}

/** How an item is used. */
export enum EItemUseType_Prop_Enum {
  None = 0,
  Direct = 1,
  /** Fragments, which are put together. */
  Compound = 2,
}

export enum ItemBoxPoolType_Prop_Enum {
  RoleEquip = 1,
}
