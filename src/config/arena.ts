import { RefClass } from "@/extension/basecore/ClassUtils";
import { int, jsonText, lang, listTable, long, number, rewards, table, text, triples } from "./table";

@RefClass
export class ArenaChallengeRewardLO extends table({ code: int, target: int, rewards: triples, type: int }) {}

@RefClass
export class ArenaHRankRewardLO extends table({ code: int }) {}

@RefClass
export class ArenaRankRewardLO extends table({ code: int }) {}

@RefClass
export class ArenaRewardsLO extends table({ code: int }) {}

/** Floors of the champion tower. */
@RefClass
export class ChampionLO extends table({
  id: int, towerName: lang, background: text, name: lang, fightCapacity: long, passReward: triples, achievementReward: triples,
  creep1: jsonText, creep2: jsonText, creep3: jsonText, creep4: jsonText, creep5: jsonText, positionType: text,
}) {}

/** One row: the tournament's constants. */
@RefClass
export class EliminationArenaConstLO extends listTable({
  WinScore: int, LoseScore: int, GroupFightIntervalSec: int, LikeRewards: jsonText, ExchangeRatio: jsonText,
  RedEnvelope: jsonText,
}) {}

@RefClass
export class EliminationArenaQuizLO extends table({ id: int, quizLower: int, quizUpper: int, lowOdds: int, highOdds: int }) {}

@RefClass
export class EliminationArenaRuleLO extends table({ id: int }) {}

@RefClass
export class QualifyingBattleTimesLO extends table({ id: int }) {}

/** Rewards for reaching a grade (`key`) of the ranked season. */
@RefClass
export class QualifyingHLevelLO extends table({ code: int, key: int, rewards }) {}

@RefClass
export class QualifyingIsRewardLO extends table({ id: int }) {}

/** Grades of the ranked season. */
@RefClass
export class QualifyingLevelLO extends table({
  code: int, requestGrade: int, successRewards: rewards, failRewards: rewards, promotioTimes: int, lastCode: int,
  hangUpRewards: rewards, hangUpCd: int, hangUpMaxDuration: int, stars: int, stage: int, strName: lang, battleBg: text,
  stageEffect: text,
}) {}

@RefClass
export class RankServersLO extends table({ type: int, servers: int, typecode: int }) {}

/** Rewards of every leaderboard, by bracket of ranks. */
@RefClass
export class RankingRewardLO extends table({
  id: int, type: int, subKey: number, rankUpper: int, rankLower: int, rewards: triples, jumpCode: text, name: lang, wDay: int,
  rewardsDesc: text, extraReward: rewards, extraCondition: text, mailtype: int,
}) {}
