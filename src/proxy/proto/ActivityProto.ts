/** Activity codes. */
export enum EActivityType_Activity_Enum {
  CareerGift = 2, FirstRecharge = 3, HangUpSystemWarOrder = 5, MonthCard = 9, SevenLoginDay = 12, NewRole = 16, CutDownTrees = 19,
  NoRechargeGift = 32, CommonTaskGift = 44, PassGift = 334, SmallGift = 341, Newfirstrecharge = 345, GameCommunityTask2 = 406,
  SevenDayCarnival = 407, Vouchers2 = 408,
  MoneyBox = 415, DailyRecharge = 417, SevenDayPrivileges = 420, CanyonWarOrder = 426, NewServerRecall = 428, RegressionSignin = 429,
  LanternPray = 1019, SevenDayCarnival2 = 1407, WholeLifeCard2092 = 2092,
}
