import type { World } from "./World";

interface Ending {
  name: string;
  startOf: (time: number) => number;
  act: (world: World, last: number) => void;
}

export const endings: Ending[] = [];
export const chores: ((world: World) => Iterable<unknown>)[] = [];
export const rounds: { seconds: number; act: (world: World, serverId: number) => void }[] = [];

/**
 * When a period has ended, such as a day (`startOfServerDay`) or a phase (the `start` of `spanAt`), even if the server was off
 * then. It runs once for all that have ended since `last`, when it ran before or the server first started. What it does for each
 * player is a `world.run` of its own, so that a fault of one costs the others nothing.
 */
export function whenOver(name: string, startOf: Ending["startOf"], act: Ending["act"]): void {
  endings.push({ name, startOf, act });
}

/** Every so many seconds on each server, as long as somebody plays there. */
export function every(seconds: number, act: (world: World, serverId: number) => void): void {
  rounds.push({ seconds, act });
}

/** What would take long as somebody first asks: it's made before, step by step, and others have their turn in between. */
export const ahead = (chore: (typeof chores)[number]): void => void chores.push(chore);
