import { HangUpCompetitionEncounterLO, HangUpCompetitionInspireLO, HangUpCompetitionLO } from "@/config/hangup";
import type { Triple } from "@/config/table";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as HangUpCompetitionProto from "@/proxy/proto/HangUpCompetitionProto";
import {
  HangUpCompetitionAdRewardType_HangUpCompetition_Enum as Ad, OfflineHangUpCompetitionP_HangUpCompetition_S2C as OfflineReward,
} from "@/proxy/proto/HangUpCompetitionProto";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { mergeAmounts, multiply } from "@/rules/costs";
import { lastRaceEnd, MATCHING_FAILED, raceWeek, TournamentStageType as Stage } from "@/rules/race";
import { HOUR, WEEK } from "@/rules/serverZone";
import { board, payPlaces } from "../boards";
import { whenOver } from "../calendar";
import { randomOf } from "../chance";
import { developerOrders, parseRecord } from "../developerOrders";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { sendMail } from "../mails";
import { infoOf, resumeTurret } from "../modes/hangUp";
import { addBuff, isRacing, missedSeconds, noteResult, race, raceOf, sectionsPassed, tookPart } from "../modes/race";
import type { Player } from "../Player";
import { randomInt } from "../random";
import type { Session } from "../Session";
import { settle } from "../settle";
import { constant, row, rows } from "../tables";
import type { World } from "../World";

/** Nobody can join so many seconds before the end. */
const CLOSED_SECONDS = HOUR;
/** One in so many rounds has an encounter. */
const ENCOUNTERS = 8;
/** Most taps a second that count. */
const MAX_TAPS = 12;
/** What taps add to the team, in ten-thousandths. */
const CHEERS = { perTap: 20, max: 1000 };
/** Most levels bought at once. */
const MAX_LEVELS = 5;
const MAIL_DAYS = 30;

board(RankType.RankingTypeHangUpCompetition, sectionsPassed, { isCrossServer: true });

whenOver("HangUpCompetition", (time) => lastRaceEnd(time, rows), (world, last) => {
  /** The match's last second. */
  const end = lastRaceEnd(last, rows) + WEEK - 1;
  const racers = world.realPlayers.filter((player) => tookPart(player, end));
  for (const player of racers) if (!world.isOnline(player)) world.run(() => playOffline(player, world, end));
  payPlaces(world, RankType.RankingTypeHangUpCompetition, end);
  for (const player of racers) {
    world.run(() => {
      noteResult(player, end);
      const sections = unclaimedSections(player);
      const attachs = mergeAmounts(sections.flatMap(({ rewards }) => rewards.triples));
      if (sections.length) sendMail(world, player, { key: Letter.EMailTypeHangUpComeptitionAchievement, attachs, days: MAIL_DAYS });
      race.progressOf(player).targeted.push(...sections.map(({ id }) => id));
    });
  }
});

/** Passed sections with an unclaimed reward. */
function unclaimedSections(player: Player): HangUpCompetitionLO[] {
  const { record, targeted } = race.progressOf(player);
  return rows(HangUpCompetitionLO).all.filter(({ id, rewards }) => id <= record && !targeted.includes(id) && rewards.triples.length);
}

/** Lets the team go on for the player's absence. Here `sectionId` is how many sections it passed. */
function playOffline(player: Player, world: World, now = world.now): Fill<OfflineReward> | undefined {
  const progress = race.progressOf(player);
  const interval = missedSeconds(player, world, progress.awayDt, now);
  progress.awayDt = now;
  const { passed, rewards } = race.playOffline(player, world, interval);
  return passed ? { interval, sectionId: passed, clientReward: settle(player, [], rewards).clientReward } : undefined;
}

/** The player's race for clients. */
const raceInfo = (player: Player, world: World) => {
  const { hadEnrolled, level, buffs, watchAdDt, watchAdTimes, typeTimes, ...progress } = raceOf(player, world);
  return {
    challengeInfo: infoOf(progress), competitionInfo: { hadEnrolled }, inspireInfo: { level },
    buffInfos: buffs.filter(({ endDt }) => endDt > world.now),
    adInfo: { watchAdDt, watchAdTimes, typeTimes: Dictionary.ofRecord(typeTimes) },
  };
};

/** Gives the won round's encounter, and draws one for the next but one. */
function drawEncounter(player: Player, world: World): void {
  const state = raceOf(player, world);
  if (state.curId) addBuff(player, world.now, state.curId);
  state.curId = state.nextId;
  state.nextId = randomInt(ENCOUNTERS) ? 0 : randomOf(rows(HangUpCompetitionEncounterLO).all).id;
}

/** Starts the next battle, but only while the match is on. */
function startNextBattle(session: Session): void {
  if (isRacing(session.player, session.world)) race.startBattle(session);
}

developerOrders({}, {
  /** Gives the current round this encounter. */
  hangUpCompetitionTestEncounter(extra, { player, world }) {
    const { id = "" } = parseRecord<{ id: string }>(extra);
    raceOf(player, world).curId = row(HangUpCompetitionEncounterLO, Number(id)).id;
  },
});

export default family("HangUpCompetition", Feature.HangUpCompetition, HangUpCompetitionProto, {
  GetHangUpCompetitionInfo(_message, session) {
    const { player, world } = session;
    resumeTurret(raceOf(player, world), player, world);
    const offlineReward = isRacing(player, world) ? playOffline(player, world) : undefined;
    if (offlineReward) session.push(OfflineReward, offlineReward);
    return raceInfo(player, world);
  },

  Enrol(_message, { player, world }) {
    const state = raceOf(player, world);
    const { phase, end = 0 } = raceWeek(world.now, rows) ?? {};
    const isLate = phase === Stage.matchStage;
    if (state.hadEnrolled || (phase !== Stage.signUpStage && !isLate)) refuse(ErrorCode.BadRequest);
    if (isLate && end - world.now <= CLOSED_SECONDS) refuse(MATCHING_FAILED);
    state.hadEnrolled = true;
    state.awayDt = isLate ? world.now : 0;
    return { competitionInfo: { hadEnrolled: true } };
  },

  Challenge(_message, session) {
    startNextBattle(session);
    return { challengeInfo: raceInfo(session.player, session.world).challengeInfo };
  },

  DealBattleResult({ clickNum = 0, ...message }, session) {
    const { player, world } = session;
    if (!isRacing(player, world)) return { challengeInfo: raceInfo(player, world).challengeInfo };
    const { isWon, seconds, clientReward } = race.report(player, world, message);
    const state = raceOf(player, world);
    const taps = Math.min(clickNum, MAX_TAPS * (seconds + 1));
    state.cheers = Math.min(taps * CHEERS.perTap, CHEERS.max);
    if (isWon) drawEncounter(player, world);
    startNextBattle(session);
    const { challengeInfo, buffInfos } = raceInfo(player, world);
    return { challengeInfo, buffInfos, clientReward, prediction: { curId: state.curId, nextId: state.nextId } };
  },

  ...race.handlers,

  GetAchievementRewards({ id }, { player, world }) {
    raceOf(player, world);
    const { rewards } = unclaimedSections(player).find((section) => section.id === id) ?? refuse(ErrorCode.BadRequest);
    const { clientReward } = settle(player, [], rewards.triples);
    race.progressOf(player).targeted.push(id!);
    return { clientReward, challengeInfo: raceInfo(player, world).challengeInfo };
  },

  Inspire({ count = 0 }, { player, world }) {
    const state = raceOf(player, world);
    if (!isRacing(player, world) || count < 1 || count > MAX_LEVELS) refuse(ErrorCode.BadRequest);
    const levels = Array.from({ length: count }, (_, index) => row(HangUpCompetitionInspireLO, state.level + index + 1));
    const { clientCost } = settle(player, mergeAmounts(levels.map(({ costs }) => costs[0] as Triple)));
    state.level += count;
    return { clientCost, inspireInfo: { level: state.level } };
  },

  WatchAd({ rewardType = 0 }, { player, world }) {
    const state = raceOf(player, world);
    const limits = new Map(constant<[type: number, limit: number][]>("HangUpCompetitionAdsElevationType"));
    const timesOfType = state.typeTimes[rewardType] ?? 0;
    if (!isRacing(player, world) || state.watchAdTimes >= constant("HangUpCompetitionAdsTimes")) refuse(ErrorCode.Limit);
    if (timesOfType >= (limits.get(rewardType) ?? 0)) refuse(ErrorCode.Limit);
    if (world.now < state.watchAdDt + constant("HangUpCompetitionAdsCD")) refuse(ErrorCode.BadRequest);
    state.watchAdDt = world.now;
    state.watchAdTimes++;
    state.typeTimes[rewardType] = timesOfType + 1;
    const coins = row(HangUpCompetitionLO, state.sectionId).passRewards.triples.slice(0, 1);
    const rewards = rewardType === Ad.Reward ? multiply(coins, constant("HangUpCompetitionAdsEarningsMultiple")) : [];
    // The other types are the ids of the encounters that they bring.
    if (!rewards.length) addBuff(player, world.now, rewardType);
    const { adInfo, buffInfos } = raceInfo(player, world);
    return { clientReward: settle(player, [], rewards).clientReward, adInfo, buffInfos };
  },
});
