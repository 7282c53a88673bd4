import type { Triple } from "@/config/table";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as FriendProto from "@/proxy/proto/FriendProto";
import { FriendGoodsOperationType_Friend_Enum as Deed, NewRequestP_Friend_S2C } from "@/proxy/proto/FriendProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { multiply } from "@/rules/costs";
import { nextFreeDraw } from "@/rules/friend";
import { countDeed } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { isUnlocked } from "../features";
import "../friend/friendLife";
import {
  areFriends, befriend, endFriendship, friendInfo, friendship, friendsOf, gifts, giveHeart, hasGiven, hasRoom, powerInfo,
} from "../friend/friends";
import "../home/homeLife";
import { dishesAndPower, homeLocks, homeRequests } from "../home/homeRequests";
import { buyMore } from "../payment/prices";
import type { Player } from "../Player";
import { randomInt } from "../random";
import { playersOf } from "../resident/talk";
import { settle } from "../settle";
import { constant, rows } from "../tables";
import type { World } from "../World";

const ERRORS = { full: 80101, otherFull: 80102, nobodyLeft: 80103 };
/** Players recommended at once. */
const RECOMMENDED = 8;
/** Most players that a search finds. */
const MAX_FOUND = 20;

const infos = (player: Player, others: Iterable<Player>, world: World) => Array.from(others, (other) => friendInfo(player, other, world));
const friendList = (player: Player, world: World) => infos(player, friendsOf(player, world), world);
const requestList = (player: Player, world: World) => infos(player, askers(player, world), world);
const goodList = (player: Player, world: World) => friendsOf(player, world).map((friend) => gifts(player, friend, world));

/** Players who asked for friendship, newest first. */
function askers(player: Player, world: World): Player[] {
  const { requests } = friendship(player, world);
  const requestDt = ({ playerId }: Player): number => requests[playerId] ?? 0;
  return world.players.filter(requestDt).sort((a, b) => requestDt(b) - requestDt(a));
}

/** Draws strangers to recommend: others than those shown now, if possible. */
function drawStrangers(player: Player, world: World): number[] {
  const state = friendship(player, world);
  const isStranger = (other: Player): boolean => {
    const isAsked = player.playerId in friendship(other, world).requests || other.playerId in state.requests;
    return other !== player && !isAsked && !areFriends(player, other) && isUnlocked(Feature.Friend, other, world);
  };
  const strangers = playersOf(world, player.serverId).filter(isStranger).map(({ playerId }) => playerId);
  const lots = new Map(strangers.map((id) => [id, randomInt(1000)]));
  const shuffled = strangers.sort((a, b) => lots.get(a)! - lots.get(b)!);
  const isShown = (id: number): boolean => state.recommended.includes(id);
  return [...shuffled.filter((id) => !isShown(id)), ...shuffled.filter(isShown)].slice(0, RECOMMENDED);
}

function recommendInfo(player: Player, world: World) {
  const { recommended: ids, freeDt: lFreeDt } = friendship(player, world);
  const players = world.players.filter((other) => ids.includes(other.playerId) && !areFriends(player, other));
  return { recommendList: infos(player, players, world), lFreeDt };
}

export default family("Friend", Feature.Friend, FriendProto, {
  GetFriendList: (_message, { player, world }) => ({ friendList: friendList(player, world) }),
  GetRequestList: (_message, { player, world }) => ({ requestList: requestList(player, world) }),
  GetFriendGoodsInfo: (_message, { player, world }) => ({ goodList: goodList(player, world) }),

  AddFriend({ friendId }, { player, world }) {
    const other = world.findPlayer(friendId);
    if (other === player) refuse(ErrorCode.BadRequest);
    if (!areFriends(player, other)) {
      if (!hasRoom(player, world)) refuse(ERRORS.full);
      if (player.playerId in friendship(other, world).requests) return { info: friendInfo(player, other, world) };
      if (other.playerId in friendship(player, world).requests) {
        if (!hasRoom(other, world)) refuse(ERRORS.otherFull);
        befriend(player, other, world);
      } else {
        friendship(other, world).requests[player.playerId] = world.now;
        world.push(other, NewRequestP_Friend_S2C, { info: friendInfo(other, player, world) });
      }
    }
    return { info: friendInfo(player, other, world) };
  },

  AgreeRequest({ friendId }, { player, world }) {
    const acceptedAskers = askers(player, world).filter(({ playerId }) => !friendId || playerId === friendId);
    if (acceptedAskers.length && !hasRoom(player, world)) refuse(ERRORS.full);
    const friends = acceptedAskers.filter((asker) => hasRoom(asker, world));
    if (acceptedAskers.length && !friends.length) refuse(ERRORS.otherFull);
    for (const friend of friends) {
      if (hasRoom(player, world)) befriend(player, friend, world);
    }
    return { friendList: friendList(player, world), requestList: requestList(player, world) };
  },

  RejectRequest({ friendId }, { player, world }) {
    const state = friendship(player, world);
    if (friendId) delete state.requests[friendId];
    else state.requests = {};
    return { requestList: requestList(player, world) };
  },

  DelFriend({ friendId }, { player, world }) {
    endFriendship(player, world.findPlayer(friendId), world);
    return { friendId };
  },

  /** Gives and takes hearts, with one friend or all. */
  OperateFriendGoods({ friendId, operation }, session) {
    const { player, world } = session;
    const friends = friendsOf(player, world).filter(({ playerId }) => !friendId || playerId === friendId);
    const receivers = operation === Deed.Take ? [] : friends.filter((friend) => !hasGiven(player, friend, world));
    const state = friendship(player, world);
    const giverIds = operation === Deed.Give ? [] : friends.map(({ playerId }) => playerId).filter((id) => state.hearts.includes(id));
    if (!receivers.length && !giverIds.length) refuse(ErrorCode.Claimed);
    const heart = constant<Triple[]>("FriendHeartReward");
    const { clientReward } = settle(player, [], giverIds.length ? multiply(heart, giverIds.length) : []);
    state.hearts = state.hearts.filter((id) => !giverIds.includes(id));
    for (const friend of receivers) giveHeart(player, friend, world);
    countDeed(session, When.GiveFriendCatchBall, receivers.length);
    return { clientReward, goodList: goodList(player, world) };
  },

  GetRecommendList(_message, { player, world }) {
    const state = friendship(player, world);
    if (!recommendInfo(player, world).recommendList.length) state.recommended = drawStrangers(player, world);
    return recommendInfo(player, world);
  },

  RefreshRecommendList(_message, { player, world }) {
    const state = friendship(player, world);
    const recommended = drawStrangers(player, world);
    if (!recommended.length) refuse(ERRORS.nobodyLeft);
    const isFree = world.now >= nextFreeDraw(state.freeDt, rows);
    const { clientCost } = settle(player, isFree ? [] : constant<Triple[]>("FriendRefreshCosts").slice(0, 1));
    state.recommended = recommended;
    if (isFree) state.freeDt = world.now;
    return { clientCost, ...recommendInfo(player, world) };
  },

  GetByPlayerIdInfo({ idOrName = "" }, { player, world }) {
    const query = idOrName.trim().toLowerCase();
    if (!query) return { friendList: [] };
    const matches = world.players.filter(
      (other) => other !== player && (String(other.playerId) === query || other.name.toLowerCase().includes(query)),
    );
    return { friendList: infos(player, matches.slice(0, MAX_FOUND), world) };
  },

  GetFriendPetCanInfo: (_message, { player, world }) => dishesAndPower(player, world),

  BuyPower({ num = 0 }, { player, world }) {
    const state = friendship(player, world);
    const clientCost = buyMore(player, state, Feature.FriendPower, num, constant("FriendBuyPowerLimit"));
    state.power += num * constant("FriendBuyPower");
    return { clientCost, powerInfo: powerInfo(player, world) };
  },

  ...homeRequests,
}, { locks: homeLocks });
