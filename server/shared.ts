import { noteForUndo } from "./attempt";
import type { Player } from "./Player";
import { noteChange } from "./store";
import type { World } from "./World";

const parts: ((world: World) => object)[] = [];

/**
 * Declares what a family saves for all players together. `fresh` gives the initial values, also of fields that older saves don't have:
 * `const guilds = shared("Guild", (world) => ({ all: found(world) }))`, then `guilds(world).all`. Residents and the demo account are new at
 * each start; `renew` then adapts the saved data to them.
 */
export function shared<T extends object>(
  family: string, fresh: (world: World) => T, renew?: (state: T, demo: Player, world: World) => void,
): (world: World) => T {
  const begun = new WeakSet<World>();
  const part = (world: World): T => {
    const all = world.shared as Record<string, T>;
    noteChange(all, family);
    if (!begun.has(world)) {
      begun.add(world);
      const state = (all[family] = { ...fresh(world), ...all[family] });
      renew?.(state, world.demo, world);
    }
    return noteForUndo(all[family]!);
  };
  parts.push(part);
  return part;
}

/** Prepares all shared data, saved or new. The world's servers must be set, as the residents depend on them. */
export function beginShared(world: World): void {
  for (const part of parts) part(world);
}
