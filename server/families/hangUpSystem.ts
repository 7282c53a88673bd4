import { HangUpLO, HangUpTurretLO } from "@/config/hangup";
import { SummonerEmojiLO } from "@/config/summoner";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { EBattleResult_Battle_Enum as Result, SBattleInfoP_Battle_S2C } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as HangUpSystemProto from "@/proxy/proto/HangUpSystemProto";
import { type HangUpInfo_HangUpSystem_S2C, PushHangUpInfoP_HangUpSystem_S2C } from "@/proxy/proto/HangUpSystemProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { rewardList, total } from "@/rules/costs";
import { shareOfRound } from "@/rules/idleGold";
import { FRIEND_HELP, IDLE_ADS as AD, IDLE_OFFER } from "@/rules/idleAds";
import { cardsAdd } from "../activity/cards";
import { count } from "../deeds";
import { developerOrders } from "../developerOrders";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { challengeInfo, hangUp, resumeTurret } from "../modes/hangUp";
import { idleBattle, winsStage } from "../modes/idleBattle";
import { adsToday, checkAd, countAd } from "../payment/ads";
import { once, pack, sells } from "../payment/orders";
import { payments } from "../payment/payments";
import { ofDay, type Player } from "../Player";
import { baseInfo } from "../profile";
import type { Session } from "../Session";
import { settle, type Settled } from "../settle";
import { row, rows } from "../tables";
import type { World } from "../World";
import { skipGuides } from "./loginGame";

sells([pack(IDLE_OFFER.goods, IDLE_OFFER.price, "永久加钟", Feature.HangUpOffline)], { check: once });

const HOUR = 3600;
/** Of which cards bring more. */
const FINE_FOOD = 30000002;
const LIMIT = 8 * HOUR;
/** Seconds in which a team clears a stage by itself. */
const PER_STAGE = 300;

/** The battle that each player fights now, unless it has been reported. */
const fights = new WeakMap<Player, string>();

function today(player: Player, world: World): ReturnType<typeof hangUp> {
  const state = ofDay(hangUp(player), world.now, { friends: [] });
  state.collectedDt ||= player.createDt;
  return state;
}

/** Seconds that the team goes on by itself. */
const timeOf = (player: Player, world: World): number =>
  LIMIT + (payments(player, world.now).bought[IDLE_OFFER.goods] ? IDLE_OFFER.hours * HOUR : 0) + cardsAdd(player, world, "seconds");
const limitOf = (player: Player, world: World): number => timeOf(player, world) + today(player, world).friends.length * FRIEND_HELP;

/** What the last section passed earns in some seconds. */
const earned = (player: Player, seconds: number): Triple[] => {
  const hourly = rows(HangUpLO).get(hangUp(player).record)?.hangUpReward ?? [];
  const all = [...hourly].map((entry) => [...entry!] as [number, number, number]);
  return all.map(([type, code, num]) => [type, code, Math.floor((num * seconds) / HOUR)] as const).filter(([, , num]) => num);
};

const gathered = (player: Player, world: World): Triple[] => {
  const state = today(player, world);
  const more = 1 + cardsAdd(player, world, "income") / 1000;
  const all = earned(player, Math.min(world.now - state.collectedDt, limitOf(player, world)));
  return all.map(([type, code, num]) => [type, code, code === FINE_FOOD ? Math.floor(num * more) : num]);
};

export function hangupInfo(player: Player, world: World): Fill<HangUpInfo_HangUpSystem_S2C> {
  const state = today(player, world);
  const { collectedDt, adDt, friends, emoji, activatedEmoji } = state;
  return {
    hangUpRewards: rewardList(gathered(player, world)),
    hangUpLGDt: collectedDt,
    hangUpLimit: limitOf(player, world),
    hangUpInviteList: friends.map((id) => baseInfo(world.findPlayer(id), world)),
    hangUpADDt: adDt,
    hangUpADTimes: adsToday(state, world.now),
    emoji,
    activatedEmoji,
  };
}

/** Sends the next battle of the stage under way. */
function nextBattle(session: Session): void {
  const { player, world } = session;
  const { sectionId, round } = hangUp(player);
  const battle = idleBattle(player, world.now, row(HangUpLO, sectionId), round);
  fights.set(player, battle.info!.uuid!);
  session.push(SBattleInfoP_Battle_S2C, battle);
}

/** What the section under way still pays. */
function restOf(player: Player): Triple[] {
  const { sectionId, paid } = hangUp(player);
  const [[type, code, num], ...others] = row(HangUpLO, sectionId).passRewards.triples as [Triple, ...Triple[]];
  return [[type, code, num - paid], ...others];
}

/** A round is won: the coins of the fallen are the player's. The section's last one passes it; the last section repeats. */
function winRound(player: Player): Settled {
  const state = hangUp(player);
  const { sectionId, round, record } = state;
  const { round: all, passRewards } = row(HangUpLO, sectionId);
  const rounds = all?.length ?? 1;
  const isFirst = record < sectionId;
  if (round < rounds) {
    const [type, code, num] = passRewards.triples[0]!;
    const share = isFirst ? shareOfRound(num, round, rounds) : 0;
    Object.assign(state, { round: round + 1, paid: state.paid + share });
    return settle(player, [], share ? [[type, code, share]] : []);
  }
  const rewards = isFirst ? restOf(player) : earned(player, HOUR / 4);
  Object.assign(state, { round: 1, paid: 0, record: Math.max(record, sectionId) });
  if (rows(HangUpLO).has(sectionId + 1)) state.sectionId++;
  return settle(player, [], rewards);
}

developerOrders({
  /** Stands before that section, with those before it passed. */
  HangUpSkipLayer({ section = 0 }, { player }) {
    const { id } = row(HangUpLO, section);
    Object.assign(hangUp(player), { sectionId: id, round: 1, paid: 0, record: id - 1 });
    fights.delete(player);
    skipGuides(player);
  },
});

export default family("HangUpSystem", Feature.HangUpSystem, HangUpSystemProto, {
  GetHangUpSystemInfo: (_message, { player, world }) => ({ challengeInfo: challengeInfo(player), hangupInfo: hangupInfo(player, world) }),

  GetHangUpInfo: (_message, { player, world }) => ({ hangupInfo: hangupInfo(player, world) }),

  GetHangUpRewards(_message, session) {
    const { player, world } = session;
    const rewards = gathered(player, world);
    if (!rewards.length) refuse(ErrorCode.BadRequest);
    const { clientReward } = settle(player, [], rewards);
    hangUp(player).collectedDt = world.now;
    count(session, When.ReceiveHangUpRewardTimes);
    return { clientReward, hangupInfo: hangupInfo(player, world) };
  },

  GetADHangUpRewards(_message, { player, world }) {
    const state = today(player, world);
    checkAd(state, world.now, AD.times, AD.pause);
    const { clientReward } = settle(player, [], earned(player, AD.hours * HOUR));
    countAd(state, world.now);
    return { clientReward, hangupInfo: hangupInfo(player, world) };
  },

  /** Fights are the client's own, but a win counts only for the battle under way, and once. A loss names none. */
  DealBattleResult({ result, battleUuid }, session) {
    const { player } = session;
    const fight = fights.get(player);
    const isWon = result === Result.EBattleResultWin;
    if (!fight || (isWon && battleUuid !== fight)) refuse(ErrorCode.BadRequest);
    fights.delete(player);
    const reward = isWon ? winRound(player) : undefined;
    if (isWon) count(session, When.HangUpChallengeTimes);
    nextBattle(session);
    return { clientReward: reward?.clientReward, challengeInfo: challengeInfo(player) };
  },

  Challenge: (_message, session) => nextBattle(session),

  UseTurret({ code = 0 }, { player, world }) {
    const state = hangUp(player);
    const { cost, duration } = row(HangUpTurretLO, code);
    const { clientCost } = settle(player, cost.triples);
    const { turret } = state;
    const from = turret?.code === code ? Math.max(turret.endDt, world.now) : world.now;
    state.turret = { code, endDt: from + duration };
    return { turret: state.turret, clientCost };
  },

  RequestStopTurret(_message, { player, world }) {
    const { turret } = hangUp(player);
    if (turret && turret.endDt > world.now) turret.left = turret.endDt - world.now;
  },

  RequestStartTurret(_message, { player, world }) {
    resumeTurret(player, world.now);
    const { turret } = hangUp(player);
    return { code: turret?.code, endDt: turret?.endDt };
  },

  GetAchievementRewards({ sectionId = 0 }, { player }) {
    const { targeted, record } = hangUp(player);
    const { achieveRewards } = row(HangUpLO, sectionId);
    if (!achieveRewards.length || sectionId > record || targeted.includes(sectionId)) refuse(ErrorCode.BadRequest);
    const { clientReward } = settle(player, [], achieveRewards);
    targeted.push(sectionId);
    return { clientReward, challengeInfo: challengeInfo(player) };
  },

  /** Away, the team went on by itself as long as it won. */
  DealOfflineHangUp(_message, { player, world }) {
    const state = hangUp(player);
    const { offlineDt } = player;
    if (state.awayDt === offlineDt) return {};
    state.awayDt = offlineDt;
    const from = state.sectionId;
    const stages = Math.floor(Math.min(world.now - offlineDt, timeOf(player, world)) / PER_STAGE);
    let passed = 0;
    const rewards: Triple[] = [];
    while (passed < stages && rows(HangUpLO).has(from + passed + 1) && winsStage(player, row(HangUpLO, from + passed))) {
      rewards.push(...(passed ? row(HangUpLO, from + passed).passRewards.triples : restOf(player)));
      passed++;
    }
    if (!passed) return {};
    const { clientReward } = settle(player, [], total(rewards));
    Object.assign(state, { sectionId: from + passed, round: 1, paid: 0, record: from + passed - 1 });
    return { clientReward, challengeInfo: challengeInfo(player), sectionId: passed };
  },

  /** A friend opened the link that a player shared. */
  ClickWeChatHangUpLink({ playerId }, { player, world }) {
    const friend = world.findPlayer(playerId);
    const { friends } = today(friend, world);
    if (friend === player || friends.includes(player.playerId)) refuse(ErrorCode.BadRequest);
    friends.push(player.playerId);
    world.tell(friend, PushHangUpInfoP_HangUpSystem_S2C, { hangupInfo: hangupInfo(friend, world) });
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
