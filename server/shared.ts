import { keep } from "./attempt";
import type { Player } from "./Player";
import { note } from "./store";
import type { World } from "./World";

const parts: ((world: World) => object)[] = [];

/**
 * What a family keeps for all players together, made from `fresh` at first; later additions to that reach older files too:
 * `const guilds = shared("Guild", (world) => ({ all: found(world) }))`, then `guilds(world).all`. It outlasts the server,
 * unlike the residents' records and the demo account: `renew` fits it to their new ones, once a start.
 */
export function shared<T extends object>(
  family: string, fresh: (world: World) => T, renew?: (state: T, demo: Player, world: World) => void,
): (world: World) => T {
  const begun = new WeakSet<World>();
  const part = (world: World): T => {
    const all = world.shared as Record<string, T>;
    note(all, family);
    if (!begun.has(world)) {
      begun.add(world);
      const state = (all[family] = { ...fresh(world), ...all[family] });
      renew?.(state, world.demo, world);
    }
    return keep(all[family]!);
  };
  parts.push(part);
  return part;
}

/** The servers are there, and with them their residents. */
export function beginShared(world: World): void {
  for (const part of parts) part(world);
}
