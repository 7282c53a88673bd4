import type { Triple } from "@/config/table";
import type { Win } from "@/rules/activity/eggs";
import { every } from "../calendar";
import { randomOf } from "../chance";
import type { Player } from "../Player";
import { playersOf } from "../resident/talk";
import { shared } from "../shared";
import type { World } from "../World";

/** Number of wins that are listed. */
const LISTED = 20;
/** What residents win, and the seconds between two. */
const RESIDENT_PRIZES: readonly Triple[] = [[3, 30000303, 1], [3, 30000102, 1], [3, 30000203, 1]];
const PAUSE = 90;

/** With the id, as residents' names depend on the reader's language. */
interface SavedWin extends Win {
  playerId?: number;
}

interface Wins {
  all(world: World): Win[];
  add(player: Player, rareReward: readonly Triple[], world: World): void;
}

const win = (id: number, { playerId, name }: Player, rareReward: readonly Triple[]): SavedWin => ({ id, playerId, name, rareReward });

/** Players' latest wins, the newest last. */
export function wins(family: string): Wins {
  const state = shared(family, ({ players }) => ({
    all: players.length ? [1, 2, 3, 4].map((id) => win(id, randomOf(players), [randomOf(RESIDENT_PRIZES)])) : [],
  }));
  const add = (player: Player, rareReward: readonly Triple[], world: World): void => {
    const saved = state(world);
    const id = (saved.all.at(-1)?.id ?? 0) + 1;
    saved.all = [...saved.all, win(id, player, rareReward)].slice(-LISTED);
  };
  every(PAUSE, (world, serverId) => {
    const residents = playersOf(world, serverId).filter((player) => world.isResident(player));
    if (residents.length) add(randomOf(residents), [randomOf(RESIDENT_PRIZES)], world);
  });
  const all = (world: World): Win[] =>
    state(world).all.map(({ playerId, name, ...rest }) => ({ ...rest, name: world.playerOf(playerId)?.name ?? name }));
  return { all, add };
}
