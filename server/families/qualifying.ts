import { QualifyingBattleTimesLO, QualifyingHLevelLO, QualifyingIsRewardLO, QualifyingLevelLO } from "@/config/arena";
import { VipLO } from "@/config/player";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as QualifyingProto from "@/proxy/proto/QualifyingProto";
import type { SPlayer_Qualifying_S2C } from "@/proxy/proto/QualifyingProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { multiply } from "@/rules/costs";
import { CHALLENGES, idleTime } from "@/rules/qualifying";
import { ranksIn } from "../boards";
import { countDeed } from "../deeds";
import { developerOrders, parseRecord } from "../developerOrders";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { battleRecords, fightRanked, findRival, isOpenSeason, seasonOf, standingOf } from "../modes/ladder";
import { buyMore } from "../payment/prices";
import type { Player } from "../Player";
import { baseInfo, profile } from "../profile";
import { settle } from "../settle";
import { constant, row } from "../tables";
import type { World } from "../World";

/** Error code between two seasons. */
const NOT_OPEN = 1400001;

function infoOf(player: Player, world: World): Fill<SPlayer_Qualifying_S2C> {
  const { idleDt, bought, fought, paidTimes, topLevel, paidLevels } = seasonOf(player, world);
  const { level, series } = standingOf(player, world);
  return {
    level, cBattleTimes: isOpenSeason(world) ? CHALLENGES + bought - fought : 0, lHangUpTargetedDt: idleDt,
    battleRecordL: battleRecords(player, world),
    promotionL: series.map((isWon) => (isWon ? Result.EBattleResultWin : Result.EBattleResultLose)),
    buyTimes: bought, battleTimes: fought, battleTimesRewardL: paidTimes, hLevel: topLevel, hLevelRewardL: paidLevels,
  };
}

function checkOpen(world: World): void {
  if (!isOpenSeason(world)) refuse(NOT_OPEN);
}

/** Whom a player has liked today, each of them once. */
const likesBy = ({ liked }: ReturnType<typeof seasonOf>): Dictionary<number, number> => Dictionary.of(liked.map((id) => [id, 1]));

developerOrders(
  {},
  {
    addQualifyingBattleTimes(extra, { player, world }) {
      seasonOf(player, world).bought += parseRecord<{ times: number }>(extra).times ?? 0;
    },

    changeQualifyingLevel(extra, { player, world }) {
      const { level = 0 } = parseRecord<{ level: number }>(extra);
      row(QualifyingLevelLO, level);
      Object.assign(standingOf(player, world), { level, series: [] });
      const state = seasonOf(player, world);
      state.topLevel = Math.max(state.topLevel, level);
    },
  },
);

export default family("Qualifying", Feature.Qualifying, QualifyingProto, {
  /** Each server is an area. */
  GetClientInfo: (_message, { player, world }) => ({
    areaId: player.serverId, areas: world.servers.length, player: infoOf(player, world),
    thumbsUpRecord: likesBy(seasonOf(player, world)),
  }),

  StartMatch(_message, session) {
    const { player, world } = session;
    checkOpen(world);
    const state = seasonOf(player, world);
    if (state.fought >= CHALLENGES + state.bought) refuse(ErrorCode.Limit);
    const rival = findRival(player, world);
    const { level } = standingOf(rival, world);
    state.fought++;
    fightRanked(player, rival, world);
    countDeed(session, When.QualifyingTimes);
    return { rival: { baseInfo: baseInfo(rival, world), level }, player: infoOf(player, world) };
  },

  BuyBattleTimes({ num = 0 }, { player, world }) {
    checkOpen(world);
    const { qualifyingMaxBuyBattleTimes } = row(VipLO, profile(player).vipLevel);
    const clientCost = buyMore(player, seasonOf(player, world), Feature.Qualifying, num, qualifyingMaxBuyBattleTimes);
    return { clientCost, player: infoOf(player, world) };
  },

  ReceiveBattleTimesReward({ id = 0 }, { player, world }) {
    const state = seasonOf(player, world);
    const goal = row(QualifyingBattleTimesLO, id);
    if (state.fought < goal.count) refuse(ErrorCode.NotReached);
    if (state.paidTimes.includes(id)) refuse(ErrorCode.BadRequest);
    const { clientReward } = settle(player, [], goal.rewards.triples);
    state.paidTimes.push(id);
    return { clientReward, player: infoOf(player, world) };
  },

  ReceiveHLevelReward({ code = 0 }, { player, world }) {
    const state = seasonOf(player, world);
    const goal = row(QualifyingHLevelLO, code);
    if (state.topLevel < goal.key) refuse(ErrorCode.NotReached);
    if (state.paidLevels.includes(code)) refuse(ErrorCode.BadRequest);
    const { clientReward } = settle(player, [], goal.rewards.triples);
    state.paidLevels.push(code);
    return { clientReward, player: infoOf(player, world) };
  },

  /** The rest of the time counts for the next payout. */
  ReceiveHangUpRewards(_message, { player, world }) {
    const state = seasonOf(player, world);
    const level = row(QualifyingLevelLO, standingOf(player, world).level);
    const seconds = idleTime(level, state.idleDt, world.now);
    const payouts = Math.floor(seconds / level.hangUpCd) || refuse(ErrorCode.NotReached);
    const { clientReward } = settle(player, [], multiply(level.hangUpRewards.triples, payouts));
    state.idleDt = world.now - (seconds % level.hangUpCd);
    return { clientReward, player: infoOf(player, world) };
  },

  /** Includes players without likes. */
  GetRankByAreaId({ areaId = 0 }, { world }) {
    const ranks = ranksIn(areaId, world, RankType.RankingTypeServerQualifying);
    const ids = ranks.map(({ playerBaseInfo }) => playerBaseInfo!.playerId!);
    return { ranks, rankThumbsUpRecordMap: Dictionary.of(ids.map((id) => [id, standingOf(world.findPlayer(id), world).likes])) };
  },

  /** Gives one like, whatever `times` says. */
  ThumbsUpPlayer({ playerId }, { player, world }) {
    const state = seasonOf(player, world);
    const likedPlayer = world.findPlayer(playerId);
    const likedId = likedPlayer.playerId;
    const [limit = 0] = constant<number[]>("QualifyingThumbsUp");
    if (state.liked.length >= limit) refuse(ErrorCode.Limit);
    if (state.liked.includes(likedId)) refuse(ErrorCode.BadRequest);
    const { clientReward } = settle(player, [], row(QualifyingIsRewardLO, 1).rewards.triples);
    state.liked.push(likedId);
    const standing = standingOf(likedPlayer, world);
    standing.likes++;
    return { clientReward, thumbsUpRecord: likesBy(state), rankThumbsUpRecordMap: Dictionary.of([[likedId, standing.likes]]) };
  },
});
