import { startOfServerDay } from "@/rules/serverZone";
import type { Player } from "../Player";
import { records } from "../records";

/** The day on which the player last came back from a long absence, and what they had paid until then, in yuan. */
export const returnOf = records("Return", () => ({ startDt: 0, money: 0 }));

/** Starts a player's welcome. */
export function startReturn(player: Player, now: number, money: number): void {
  Object.assign(returnOf(player), { startDt: startOfServerDay(now), money });
}
