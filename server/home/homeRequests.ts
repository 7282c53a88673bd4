import { FriendCansLO, FriendClearLO, FriendDisturbLO } from "@/config/friend";
import type { Fill } from "@/extension/socket/fields";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type * as FriendProto from "@/proxy/proto/FriendProto";
import { FriendPetMailType_Friend_Enum as Letter } from "@/proxy/proto/FriendProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { DishState, dishState, MAX_DISHES, openingCosts } from "@/rules/friend";
import { pick } from "../chance";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import type { Handlers } from "../Family";
import { powerInfo, spendPower } from "../friend/friends";
import { adsToday, checkAd, countAd } from "../payment/ads";
import type { Player } from "../Player";
import { settle, type Settled } from "../settle";
import { constant, row, rows } from "../tables";
import type { World } from "../World";
import {
  canTake, clean, countDamage, damage, damageInfo, dishOf, fightRecord, fightsOf, hasHome, heldDishes, homeDish, homeOf, homesSeen,
  leaveDish, robDish, takeDish, wholeThings,
} from "./homes";
import { sendPetMail } from "./petMails";
import { masterOf, petsOf } from "./pets";

const ERRORS = { damaged: 80501, tooMany: 80502, sameLevel: 80503, nothingLeft: 11500, tooSoon: 11629 };
/** Seconds that a client's clock may be ahead. */
const MAX_CLOCK_ERROR = 5;

/** A player whose home can be visited. */
function findHome(playerId: number | undefined, world: World): Player {
  const owner = world.findPlayer(playerId);
  if (!hasHome(owner, world)) refuse(ErrorCode.Locked);
  return owner;
}

const givePrize = (player: Player, prizes: readonly (FriendClearLO | FriendDisturbLO)[]): Settled["clientReward"] =>
  settle(player, [], pick(prizes, ({ weight }) => weight).rewards ?? []).clientReward;

export const homeLocks = Object.fromEntries(
  ["CaptureCan", "OpenCan", "GiveUpCan", "GetCanRecords", "ReadCanRecord", "DelCanRecord", "GetDisturbInfo", "Disturb", "ClearHome"].map(
    (name) => [name, Feature.FriendHome],
  ),
);

/** All that players know of dishes and of their energy. */
export function dishesAndPower(player: Player, world: World): Fill<FriendProto.GetFriendPetCanInfoR_Friend_S2C> {
  const state = homeOf(player, world);
  return {
    friendInfos: homesSeen(player, world).map((owner) => homeDish(owner, world)),
    capCans: heldDishes(player),
    powerInfo: powerInfo(player, world),
    master: masterOf(player, world)?.playerId,
    petPlayers: petsOf(player, world).map(({ playerId }) => ({ playerId })),
    watchedAdNum: adsToday(state, world.now),
    watchAdTime: state.adDt,
  };
}

export const homeRequests = {
  GetPlayerCanInfo: ({ playerId }, { world }) => ({ playerId, petCanInfo: homeDish(world.findPlayer(playerId), world) }),

  CaptureCan({ playerId }, { player, world }) {
    const owner = findHome(playerId, world);
    const dish = dishOf(owner, world);
    const held = heldDishes(player);
    if (held.length >= MAX_DISHES) refuse(ERRORS.tooMany);
    if (held.some(({ level }) => level === dish.level)) refuse(ERRORS.sameLevel);
    if (!canTake(player, dish, world.now)) refuse(ErrorCode.BadRequest);
    spendPower(player, world, constant("FriendRobCansPower"));
    if (dish.playerId) robDish(player, owner, world);
    else takeDish(player, owner, world);
    return { capCans: heldDishes(player), powerInfo: powerInfo(player, world), clientCost: {} };
  },

  GiveUpCan({ level = 0 }, { player, world }) {
    if (!heldDishes(player).some((dish) => dish.level === level)) refuse(ErrorCode.Missing);
    leaveDish(player, level, world, { isEaten: false });
    return { capCans: heldDishes(player) };
  },

  OpenCan({ level = 0, watchAd }, session) {
    const { player, world } = session;
    const state = homeOf(player, world);
    if (watchAd) {
      if (!state.bonus.length) refuse(ErrorCode.Claimed);
      checkAd(state, world.now, ...constant<[number, number]>("FriendOpenCanAdTimes"));
      const { clientReward } = settle(player, [], state.bonus);
      countAd(state, world.now);
      state.bonus = [];
      return { clientReward, watchedAdNum: state.ads, watchAdTime: state.adDt };
    }
    const dish = heldDishes(player).find((held) => held.level === level) ?? refuse(ErrorCode.Missing);
    if (state.damage.length) refuse(ERRORS.damaged);
    const [type, code, num] = pick(row(FriendCansLO, level).poolRewards ?? [], ([_type, _code, _num, weight]) => weight);
    const isReady = dishState(dish, world.now + MAX_CLOCK_ERROR) === DishState.Ready;
    const { clientReward, clientCost } = settle(player, isReady ? [] : openingCosts(dish, world.now, rows), [[type, code, num]]);
    state.bonus = [[type, code, num]];
    leaveDish(player, level, world, { isEaten: true });
    countDeed(session, When.FriendCanGet);
    const ads = { watchedAdNum: adsToday(state, world.now), watchAdTime: state.adDt };
    return { clientReward, clientCost, capCans: heldDishes(player), powerInfo: powerInfo(player, world), ...ads };
  },

  GetCanRecords: (_message, { player, world }) => ({ records: fightsOf(player, world).map((fight) => fightRecord(fight, world)) }),

  ReadCanRecord({ uuid }, { player, world }) {
    const fights = fightsOf(player, world);
    for (const fight of fights) if (!uuid || fight.uuid === uuid) fight.isRead = true;
    const readFight = uuid ? fights.find((fight) => fight.uuid === uuid) : undefined;
    return { info: readFight && fightRecord(readFight, world) };
  },

  DelCanRecord(_message, { player, world }) {
    homeOf(player, world).fights = [];
  },

  GetDisturbInfo: ({ playerId }, { world }) => ({ info: damageInfo(world.findPlayer(playerId)) }),

  Disturb({ playerId }, { player, world }) {
    const owner = findHome(playerId, world);
    const state = homeOf(player, world);
    if (owner === player) refuse(ErrorCode.BadRequest);
    if (!wholeThings(owner).length) refuse(ERRORS.nothingLeft);
    if (homeOf(owner, world).calmDt > world.now) refuse(ERRORS.tooSoon);
    if (state.disturbed >= constant("FriendDailyDisturbTimes")) refuse(ErrorCode.Limit);
    spendPower(player, world, constant("FriendDisturbUsePower"));
    const clientReward = givePrize(player, rows(FriendDisturbLO).all);
    state.disturbed++;
    damage(owner, player, world);
    sendPetMail(world, owner, { type: Letter.Disturb, pet: owner, master: player });
    return { clientReward, powerInfo: powerInfo(player, world), ...damageInfo(owner) };
  },

  ClearHome({ playerId }, { player, world }) {
    const owner = findHome(playerId, world);
    // Not a refusal, as the client also needs the home's state.
    if (!countDamage(owner, player)) return { err: ERRORS.nothingLeft, ...damageInfo(owner) };
    if (owner !== player) {
      const state = homeOf(player, world);
      if (state.cleaned >= constant("FriendDailyClearTimes")) refuse(ErrorCode.Limit);
      state.cleaned++;
    }
    spendPower(player, world, constant("FriendClearHomeUsePower"));
    const clientReward = givePrize(player, rows(FriendClearLO).all);
    clean(owner, player);
    return { clientReward, ...damageInfo(owner) };
  },
} satisfies Handlers<typeof FriendProto>;
