import { FriendInfoP_Friend_S2C, NewRequestP_Friend_S2C } from "@/proxy/proto/FriendProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { every } from "../calendar";
import { randomOf } from "../chance";
import { isUnlocked } from "../features";
import type { Player } from "../Player";
import { markActive, onlineOrAll } from "../resident/residents";
import { playersOf } from "../resident/talk";
import type { World } from "../World";
import { areFriends, befriend, friendInfo, friendship, friendsOf, giveHeart, hasGiven, hasRoom } from "./friends";

/** Seconds until a resident answers. */
const ANSWER_SECONDS = 5;
/** Unanswered requests before residents stop asking. */
const UNANSWERED = 3;

const playersWithFriends = (world: World, serverId: number): Player[] =>
  playersOf(world, serverId).filter((player) => world.isOnline(player) && isUnlocked(Feature.Friend, player, world));

/** Whether players were online when their friends last heard of them. */
const presence = new WeakMap<Player, boolean>();

/** Friends see who comes and goes, also on another server. */
every(3, (world) => {
  for (const player of world.realPlayers) {
    const isOnline = world.isOnline(player);
    if ((presence.get(player) ?? false) === isOnline) continue;
    presence.set(player, isOnline);
    for (const friend of friendsOf(player, world)) {
      if (world.isOnline(friend)) world.push(friend, FriendInfoP_Friend_S2C, { info: friendInfo(friend, player, world) });
    }
  }
});

/** Residents accept requests for friendship. */
every(3, (world, serverId) => {
  for (const resident of world.residentsOf(serverId)) {
    const { requests } = friendship(resident, world);
    for (const [id, dt] of Object.entries(requests)) {
      if (dt + ANSWER_SECONDS > world.now) continue;
      delete requests[Number(id)];
      const asker = world.findPlayer(Number(id));
      if (areFriends(resident, asker) || !hasRoom(asker, world)) continue;
      markActive(resident, world.now);
      befriend(resident, asker, world);
    }
  }
});

/** Residents give their daily hearts all at once, so that one tap takes them all and gives back. */
every(12, (world, serverId) => {
  for (const player of playersWithFriends(world, serverId)) {
    const givers = friendsOf(player, world).filter((friend) => world.isResident(friend) && !hasGiven(friend, player, world));
    for (const friend of givers) giveHeart(friend, player, world);
  }
});

/** Now and then a resident asks a player for friendship. */
every(240, (world, serverId) => {
  for (const player of playersWithFriends(world, serverId)) {
    const { requests } = friendship(player, world);
    const isKnown = (resident: Player): boolean => resident.playerId in requests || areFriends(player, resident);
    const strangers = world.residentsOf(serverId).filter((resident) => !isKnown(resident));
    if (!strangers.length || Object.keys(requests).length >= UNANSWERED) continue;
    const asker = randomOf(onlineOrAll(strangers, world.now));
    requests[asker.playerId] = world.now;
    markActive(asker, world.now);
    world.push(player, NewRequestP_Friend_S2C, { info: friendInfo(player, asker, world) });
  }
});
