import { WEEK } from "@/rules/serverZone";
import { change } from "./attempt";
import type { Player } from "./Player";
import type { World } from "./World";

/** Notes that a player left with their last request. */
export const markOffline = (player: Player): void => change(player, { offlineDt: player.heardDt });

/** Notes that a player has come back. */
export function endAbsence(player: Player, now: number): void {
  const recentAbsences = player.absences.filter(([_left, back]) => back > now - WEEK);
  change(player, { absences: [...recentAbsences, [player.offlineDt, now]] });
}

/** Seconds between two times during which a player was offline. */
export function secondsAway(player: Player, world: World, from: number, to: number): number {
  const absences = world.isOnline(player) ? player.absences : [...player.absences, [player.offlineDt, to] as const];
  let seconds = 0;
  for (const [left, back] of absences) seconds += Math.max(Math.min(back, to) - Math.max(left, from), 0);
  return seconds;
}
