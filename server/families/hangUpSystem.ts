import { HangUpLO } from "@/config/hangup";
import { SummonerEmojiLO } from "@/config/summoner";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as HangUpSystemProto from "@/proxy/proto/HangUpSystemProto";
import { type HangUpInfo_HangUpSystem_S2C, PushHangUpInfoP_HangUpSystem_S2C } from "@/proxy/proto/HangUpSystemProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { toRewards } from "@/rules/costs";
import { HELP_SECONDS, IDLE_ADS as AD, IDLE_OFFER, MAX_HELPERS } from "@/rules/idleAds";
import { HOUR } from "@/rules/serverZone";
import { secondsAway } from "../absences";
import { cardsAdd } from "../activity/cards";
import { every } from "../calendar";
import { countDeed } from "../deeds";
import { developerOrders } from "../developerOrders";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { friendsOf } from "../friend/friends";
import { challengeInfo, hangUp, today } from "../modes/hangUp";
import { idleLoop } from "../modes/idleLoop";
import { adsToday, checkAd, countAd } from "../payment/ads";
import { newGoods, offerForSale, refuseSecondPurchase } from "../payment/orders";
import { payments } from "../payment/payments";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import { markActive } from "../resident/residents";
import { playersOf } from "../resident/talk";
import { settle } from "../settle";
import { row, rows } from "../tables";
import type { World } from "../World";
import { skipGuides } from "./loginGame";

offerForSale([newGoods(IDLE_OFFER.goods, IDLE_OFFER.price, "永久加钟", Feature.HangUpOffline)], { check: refuseSecondPurchase });

/** The only food that cards increase. */
const FINE_FOOD = 30000002;
/** Seconds that every team goes on by itself. */
const BASIC_SECONDS = 8 * HOUR;

/** Seconds that the player's team goes on by itself. */
function idleSeconds(player: Player, world: World): number {
  const hasOffer = !!payments(player, world.now).bought[IDLE_OFFER.goods];
  return BASIC_SECONDS + (hasOffer ? IDLE_OFFER.hours * HOUR : 0) + cardsAdd(player, world, "seconds");
}

/** Seconds for which the team gathers rewards, with the help of friends. */
const gatheringSeconds = (player: Player, world: World): number =>
  idleSeconds(player, world) + today(player, world).friends.length * HELP_SECONDS;

/** What the last section passed earns in some seconds. */
function earnings(player: Player, seconds: number): Triple[] {
  const earned: Triple[] = [];
  for (const entry of rows(HangUpLO).get(hangUp(player).record)?.hangUpReward ?? []) {
    const [type, code, hourly] = [...entry!] as [number, number, number];
    const num = Math.floor((hourly * seconds) / HOUR);
    if (num) earned.push([type, code, num]);
  }
  return earned;
}

/** What the team has gathered since the player last collected it. */
function gatheredRewards(player: Player, world: World): Triple[] {
  const seconds = Math.min(world.now - today(player, world).collectedDt, gatheringSeconds(player, world));
  const cardFactor = 1 + cardsAdd(player, world, "income") / 1000;
  return earnings(player, seconds).map(([type, code, num]) => [type, code, code === FINE_FOOD ? Math.floor(num * cardFactor) : num]);
}

export function hangupInfo(player: Player, world: World): Fill<HangUpInfo_HangUpSystem_S2C> {
  const state = today(player, world);
  const { collectedDt, adDt, friends, emoji, activatedEmoji } = state;
  return {
    hangUpRewards: toRewards(gatheredRewards(player, world)),
    hangUpLGDt: collectedDt,
    hangUpLimit: gatheringSeconds(player, world),
    hangUpInviteList: friends.map((id) => baseInfo(world.findPlayer(id), world)),
    hangUpADDt: adDt,
    hangUpADTimes: adsToday(state, world.now),
    emoji,
    activatedEmoji,
  };
}

const loop = idleLoop(BattleType.EBattleTypeHangUpSystem, { progressOf: hangUp, repeatReward: (player) => earnings(player, HOUR / 4) });

const ERRORS = { hasHelped: 1083001, enoughHelp: 1083002 };

function help(player: Player, friend: Player, world: World): void {
  const { friends } = today(player, world);
  if (friends.includes(friend.playerId)) refuse(ERRORS.hasHelped);
  if (friends.length >= MAX_HELPERS) refuse(ERRORS.enoughHelp);
  friends.push(friend.playerId);
  world.push(player, PushHangUpInfoP_HangUpSystem_S2C, { hangupInfo: hangupInfo(player, world) });
}

/** Resident friends help players who have shared a link, one after the other. */
every(20, (world, serverId) => {
  for (const player of playersOf(world, serverId)) {
    const { hasShared, friends } = today(player, world);
    if (!hasShared || friends.length >= MAX_HELPERS || !world.isOnline(player)) continue;
    const helper = friendsOf(player, world).find((friend) => world.isResident(friend) && !friends.includes(friend.playerId));
    if (!helper) continue;
    markActive(helper, world.now);
    help(player, helper, world);
  }
});

developerOrders({
  /** Goes to this section, with all earlier ones passed. */
  HangUpSkipLayer({ section = 0 }, { player }) {
    const { id } = row(HangUpLO, section);
    Object.assign(hangUp(player), { sectionId: id, round: 1, paid: 0, record: id - 1 });
    loop.dropBattle(player);
    skipGuides(player);
  },
});

export default family("HangUpSystem", Feature.HangUpSystem, HangUpSystemProto, {
  GetHangUpSystemInfo: (_message, { player, world }) => ({ challengeInfo: challengeInfo(player), hangupInfo: hangupInfo(player, world) }),

  GetHangUpInfo: (_message, { player, world }) => ({ hangupInfo: hangupInfo(player, world) }),

  GetHangUpRewards(_message, session) {
    const { player, world } = session;
    const rewards = gatheredRewards(player, world);
    if (!rewards.length) refuse(ErrorCode.BadRequest);
    const { clientReward } = settle(player, [], rewards);
    hangUp(player).collectedDt = world.now;
    countDeed(session, When.ReceiveHangUpRewardTimes);
    return { clientReward, hangupInfo: hangupInfo(player, world) };
  },

  GetADHangUpRewards(_message, { player, world }) {
    const state = today(player, world);
    checkAd(state, world.now, AD.times, AD.pause);
    const { clientReward } = settle(player, [], earnings(player, AD.hours * HOUR));
    countAd(state, world.now);
    return { clientReward, hangupInfo: hangupInfo(player, world) };
  },

  /** The client runs the battles. A win counts only once, and only for the current battle; a loss names no battle. */
  DealBattleResult(message, session) {
    const { player, world } = session;
    const { isWon, clientReward } = loop.report(player, world, message);
    if (isWon) countDeed(session, When.HangUpChallengeTimes);
    loop.startBattle(session);
    return { clientReward, challengeInfo: challengeInfo(player) };
  },

  Challenge: (_message, session) => loop.startBattle(session),

  ...loop.handlers,

  GetAchievementRewards({ sectionId = 0 }, { player }) {
    const { targeted, record } = hangUp(player);
    const { achieveRewards } = row(HangUpLO, sectionId);
    if (!achieveRewards.length || sectionId > record || targeted.includes(sectionId)) refuse(ErrorCode.BadRequest);
    const { clientReward } = settle(player, [], achieveRewards);
    targeted.push(sectionId);
    return { clientReward, challengeInfo: challengeInfo(player) };
  },

  /** The team went on without the player. The reply's `sectionId` is how many sections it passed. */
  DealOfflineHangUp(_message, { player, world }) {
    const state = hangUp(player);
    const missedSeconds = secondsAway(player, world, state.awayDt, world.now);
    state.awayDt = world.now;
    const { passed, rewards } = loop.playOffline(player, world, Math.min(missedSeconds, idleSeconds(player, world)));
    if (!passed) return {};
    const { clientReward } = settle(player, [], rewards);
    return { clientReward, challengeInfo: challengeInfo(player), sectionId: passed };
  },

  /** A friend opened a link that a player shared. Opening one's own does nothing. */
  ClickWeChatHangUpLink({ playerId }, { player, world }) {
    const sharer = world.findPlayer(playerId);
    if (sharer !== player) help(sharer, player, world);
  },

  ChangeEmoji({ emoji = 0 }, { player }) {
    const state = hangUp(player);
    if (emoji && !state.activatedEmoji.includes(emoji)) refuse(ErrorCode.Missing);
    state.emoji = emoji;
    return { emoji };
  },

  ActivateEmoji({ emoji = 0 }, { player }) {
    const { activatedEmoji, sectionId } = hangUp(player);
    const { unlockLevel } = row(SummonerEmojiLO, emoji);
    if (!emoji || sectionId <= unlockLevel || activatedEmoji.includes(emoji)) refuse(ErrorCode.BadRequest);
    activatedEmoji.push(emoji);
    return { activatedEmoji };
  },
});
