import type { Triple } from "@/config/table";
import type { Win } from "@/rules/activity/eggs";
import { every } from "../calendar";
import { randomOf } from "../chance";
import type { Player } from "../Player";
import { playersOf } from "../resident/talk";
import { shared } from "../shared";
import type { World } from "../World";

const TOLD = 20;
/** What residents win, and the seconds between two. */
const LUCK: readonly Triple[] = [[3, 30000303, 1], [3, 30000102, 1], [3, 30000203, 1]];
const PAUSE = 90;

/** With the id, as residents' names depend on the reader's language. */
interface Told extends Win {
  playerId?: number;
}

interface Wins {
  all(world: World): Win[];
  add(player: Player, rareReward: readonly Triple[], world: World): void;
}

const win = (id: number, { playerId, name }: Player, rareReward: readonly Triple[]): Told => ({ id, playerId, name, rareReward });

/** Players' latest wins, the newest last. */
export function wins(family: string): Wins {
  const state = shared(family, ({ players }) => ({
    all: players.length ? [1, 2, 3, 4].map((id) => win(id, randomOf(players), [randomOf(LUCK)])) : [],
  }));
  const add = (player: Player, rareReward: readonly Triple[], world: World): void => {
    const told = state(world);
    told.all = [...told.all, win((told.all.at(-1)?.id ?? 0) + 1, player, rareReward)].slice(-TOLD);
  };
  every(PAUSE, (world, serverId) => {
    const people = playersOf(world, serverId).filter((player) => world.isResident(player));
    if (people.length) add(randomOf(people), [randomOf(LUCK)], world);
  });
  const all = (world: World): Win[] =>
    state(world).all.map(({ playerId, name, ...one }) => ({ ...one, name: world.playerOf(playerId)?.name ?? name }));
  return { all, add };
}
