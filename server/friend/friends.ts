import { VipLO } from "@/config/player";
import type { Fill } from "@/extension/socket/fields";
import {
  AgreeRequestP_Friend_S2C, DelFriendP_Friend_S2C, EFriendType_Friend_Enum as Relation, type FriendGoodsInfo_Friend_S2C,
  type FriendInfo_Friend_S2C, FriendRewardGiveType_Friend_Enum as Gift, OperateFriendGoodP_Friend_S2C, type PowerInfo_Friend_S2C,
  PowerInfoP_Friend_S2C,
} from "@/proxy/proto/FriendProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { energyAt } from "@/rules/energy";
import { powerRecovery } from "@/rules/friend";
import { defineFigure } from "../deeds";
import { refuse } from "../errors";
import type { Player } from "../Player";
import { baseInfo, profile } from "../profile";
import { records, resetDaily } from "../records";
import { constant, row, rows } from "../tables";
import type { World } from "../World";

/** Friends if either lists the other: residents and the demo account lose their lists at a restart. */
const recordOf = records("Friend", () => ({
  friends: [] as number[],
  /** When others asked this player for friendship, by their id. */
  requests: {} as Record<number, number>,
  day: 0,
  /** Players who got a heart today. */
  given: [] as number[],
  /** Friends whose hearts aren't taken yet. */
  hearts: [] as number[],
  recommended: [] as number[],
  /** When friends were last recommended for free. */
  freeDt: 0,
  power: constant("FriendPowerMax"),
  recoverDt: 0,
  bought: 0,
}));

export type Friendship = ReturnType<typeof recordOf>;

/** Friend data, updated to now. */
export function friendship(player: Player, { now }: World): Friendship {
  const state = resetDaily(recordOf(player), now, { given: [], bought: 0 });
  return Object.assign(state, energyAt(state, powerRecovery(rows), now));
}

const hasListed = ({ records }: Player, id: number): boolean =>
  !!(records.Friend as Partial<Friendship> | undefined)?.friends?.includes(id);

export const areFriends = (a: Player, b: Player): boolean => hasListed(a, b.playerId) || hasListed(b, a.playerId);
export const friendsOf = (player: Player, world: World): Player[] => world.players.filter((other) => areFriends(player, other));
export const hasRoom = (player: Player, world: World): boolean =>
  friendsOf(player, world).length < row(VipLO, profile(player).vipLevel).friendMaxNum;

defineFigure(When.FriendNum, (player) => recordOf(player).friends.length);

/** Another player as this one sees them. */
export function friendInfo(player: Player, other: Player, world: World): Fill<FriendInfo_Friend_S2C> {
  let relation = Relation.Stranger;
  if (player.playerId in recordOf(other).requests) relation = Relation.Asked;
  if (areFriends(player, other)) relation = Relation.Friend;
  return { baseInfo: baseInfo(other, world), relation };
}

/** Makes two players friends. */
export function befriend(asked: Player, asker: Player, world: World): void {
  for (const [player, friend] of [[asked, asker], [asker, asked]] as const) {
    const state = recordOf(player);
    state.friends.push(friend.playerId);
    delete state.requests[friend.playerId];
  }
  world.push(asker, AgreeRequestP_Friend_S2C, { info: friendInfo(asker, asked, world) });
}

export function endFriendship(player: Player, other: Player, world: World): void {
  for (const [former, { playerId }] of [[player, other], [other, player]] as const) {
    const state = recordOf(former);
    state.friends = state.friends.filter((id) => id !== playerId);
    state.hearts = state.hearts.filter((id) => id !== playerId);
  }
  world.push(other, DelFriendP_Friend_S2C, { friendId: player.playerId });
}

// Hearts

export const hasGiven = (player: Player, other: Player, world: World): boolean =>
  friendship(player, world).given.includes(other.playerId);

export function gifts(player: Player, other: Player, world: World): Fill<FriendGoodsInfo_Friend_S2C> {
  const received = recordOf(player).hearts.includes(other.playerId);
  return { friendId: other.playerId, details: [{ type: Gift.Heart, given: hasGiven(player, other, world), received }] };
}

export function giveHeart(player: Player, other: Player, world: World): void {
  friendship(player, world).given.push(other.playerId);
  const { hearts } = recordOf(other);
  if (!hearts.includes(player.playerId)) hearts.push(player.playerId);
  world.push(other, OperateFriendGoodP_Friend_S2C, { info: gifts(other, player, world) });
}

// Energy

/** The error code for too little energy. */
const EXHAUSTED = 80201;

export function spendPower(player: Player, world: World, cost: number): void {
  const state = friendship(player, world);
  if (state.power < cost) refuse(EXHAUSTED);
  state.power -= cost;
  world.push(player, PowerInfoP_Friend_S2C, { powerInfo: powerInfo(player, world) });
}

export function powerInfo(player: Player, world: World): Fill<PowerInfo_Friend_S2C> {
  const { power, recoverDt, bought } = friendship(player, world);
  return { power, recoverDt, buyTimes: bought };
}
