import type { World } from "./World";

interface Ending {
  name: string;
  startOf: (time: number) => number;
  act: (world: World, last: number) => void;
}

export const endings: Ending[] = [];
export const rounds: { seconds: number; act: (world: World, serverId: number) => void }[] = [];

/**
 * Once a period, such as a day (`startOfServerDay`), when one has ended, even if the server was off then. It last ran at
 * `last`, or the server first started then.
 */
export function whenOver(name: string, startOf: Ending["startOf"], act: Ending["act"]): void {
  endings.push({ name, startOf, act });
}

/** Every so many seconds on each server, as long as somebody plays there. */
export function every(seconds: number, act: (world: World, serverId: number) => void): void {
  rounds.push({ seconds, act });
}
