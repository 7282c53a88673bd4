export enum RankingType_Ranking_Enum {
  RankingTypeChampion = 14, RankingTypeSeasonArenaDaily = 109, RankingTypeTrialBossHurt = 120, RankingTypeCanyon = 122,
  RankingTypeEndlessTower = 511,
}

/** Boards of one kind side by side. */
export enum RankingSubType_Ranking_Enum {
  Zero = 0,
}
