import type { CreepCell } from "./pve";
import { int, jsonOf, lang, listTable, long, number, rewards, table, text, type Triple, triples } from "./table";

export class ArenaChallengeRewardLO extends table({ code: int, target: int, rewards: triples, type: int }) {}

/** Rewards of an arena duel, by feature. */
export class ArenaRewardsLO extends table({ code: int, successRewards: triples, failRewards: triples }) {}

const creep = jsonOf<CreepCell>();

/** Floors of the towers of glory. */
export class ChampionLO extends table({
  id: int, towerName: lang, background: text, name: lang, fightCapacity: long, passReward: triples, achievementReward: triples,
  creep1: creep, creep2: creep, creep3: creep, creep4: creep, creep5: creep, positionType: text,
}) {}

/** One row: the tournament's constants. */
export class EliminationArenaConstLO extends listTable({
  WinScore: int, LoseScore: int, GroupFightIntervalSec: int, LikeRewards: jsonOf<Triple[]>(),
  /** What a chip is exchanged for after the final. */
  ExchangeRatio: jsonOf<Triple>(),
  /** The last element lists the possible contents of a red packet, with their weights. */
  RedEnvelope: jsonOf<(readonly [rewards: readonly Triple[], weight: number])[][]>(),
}) {}

export class EliminationArenaQuizLO extends table({ id: int, quizLower: int, quizUpper: int, lowOdds: int, highOdds: int }) {}

/** Rewards for a number of battles per day. */
export class QualifyingBattleTimesLO extends table({ id: int, count: int, rewards }) {}

/** Rewards for reaching a grade (`key`) of the ranked season. */
export class QualifyingHLevelLO extends table({ code: int, key: int, rewards }) {}

/** One row: the reward for a like. */
export class QualifyingIsRewardLO extends table({ id: int, rewards }) {}

/** Grades of the ranked season. */
export class QualifyingLevelLO extends table({
  code: int, requestGrade: int, successRewards: rewards, failRewards: rewards, promotioTimes: int, lastCode: int,
  hangUpRewards: rewards, hangUpCd: int, hangUpMaxDuration: int, stars: int, stage: int, strName: lang, battleBg: text,
  stageEffect: text,
}) {}

export class RankServersLO extends table({ type: int, servers: int, typecode: int }) {}

/** Rewards of every leaderboard, by bracket of ranks. */
export class RankingRewardLO extends table({
  id: int, type: int, subKey: number, rankUpper: int, rankLower: int, rewards: triples, jumpCode: text, name: lang, wDay: int,
  rewardsDesc: text, extraReward: rewards, extraCondition: text, mailtype: int,
}) {}
