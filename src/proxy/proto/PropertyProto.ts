/** Currencies. */
export enum EPropertyType_Property_Enum {
  Zero = 0, EPropertyTypeDiamond = 1, EPropertyTypeGold = 2, EPropertyTypeArena = 3, EPropertyTypeDevote = 4, EPropertyTypeBossHonor = 5,
  EPropertyTypeExpedition = 8, EPropertyTypeIntegralShop = 9, EPropertyTypeTeamExpedition = 10, EPropertyTypeFriendIntimacy = 11,
  EPropertyTypeSoul = 12, EPropertyTypeSpaceTime = 13, EPropertyTypeQqxyxXingBi = 14, EPropertyTypeManor = 15,
  EPropertyTypeTribeBattleGoods = 16, EPropertyTypePeakWarMoney = 17, EPropertyTypeHuoYue = 18, EPropertyTypeFairyland = 19,
  EPropertyTypeCrystalTower = 20, EPropertyTypeFishGold = 21, EPropertyTypeFishGoldMoney = 22, EPropertyTypeDiamond2 = 23,
}
