import { noteForUndo } from "./attempt";
import type { Player } from "./Player";
import { noteChange } from "./store";
import type { World } from "./World";

const declared: ((world: World) => object)[] = [];

/**
 * Declares what a family saves for all players together. `fresh` gives the initial values, also of fields that older saves don't have:
 * `const guilds = shared("Guild", (world) => ({ all: found(world) }))`, then `guilds(world).all`. Residents and the demo account are new at
 * each start; `renew` then adapts the saved data to them.
 */
export function shared<T extends object>(
  family: string, fresh: (world: World) => T, renew?: (state: T, demo: Player, world: World) => void,
): (world: World) => T {
  const begunWorlds = new WeakSet<World>();
  const stateOf = (world: World): T => {
    const states = world.shared as Record<string, T>;
    noteChange(states, family);
    if (!begunWorlds.has(world)) {
      begunWorlds.add(world);
      const state = { ...fresh(world), ...states[family] };
      states[family] = state;
      renew?.(state, world.demo, world);
    }
    return noteForUndo(states[family]!);
  };
  declared.push(stateOf);
  return stateOf;
}

/** Prepares all shared data, saved or new. The world's servers must be set, as the residents depend on them. */
export function beginShared(world: World): void {
  for (const stateOf of declared) stateOf(world);
}
