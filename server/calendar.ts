import type { World } from "./World";

interface Ending {
  name: string;
  startOf: (time: number) => number;
  act: (world: World, last: number) => void;
}

export const endings: Ending[] = [];
export const chores: ((world: World) => Iterable<unknown>)[] = [];
export const repeatedTasks: { seconds: number; act: (world: World, serverId: number) => void }[] = [];

/**
 * Calls `act` when a period is over, such as a day (`startOfServerDay`) or a race (`lastRaceEnd`), even if the server was off
 * then. One call covers all periods since `last`, the previous call or the server's first start. Use a `world.run` for each player, so that
 * an error for one doesn't affect the others.
 */
export function whenOver(name: string, startOf: Ending["startOf"], act: Ending["act"]): void {
  endings.push({ name, startOf, act });
}

/** Calls `act` every so many seconds for each server on which somebody plays. */
export function every(seconds: number, act: (world: World, serverId: number) => void): void {
  repeatedTasks.push({ seconds, act });
}

/** Adds slow work that is done before anybody needs its result. It runs step by step, so that requests don't wait. */
export const precompute = (chore: (typeof chores)[number]): void => void chores.push(chore);
