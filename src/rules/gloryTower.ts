import { ChampionLO } from "@/config/arena";
import type { Recovery } from "./energy";
import type { Rows } from "./rows";
import { HOUR } from "./serverZone";

/** Challenges come back by themselves, or are bought by the day. */
export const CHALLENGES: Recovery = { most: 5, interval: HOUR };
export const TO_BUY = 5;

interface Climb {
  /** The floor to fight for next. */
  id: number;
  /** The top floors whose boxes have been opened. */
  opened: readonly number[];
}

/** The top floor of a tower whose box awaits the player, who can't leave it behind. */
export function boxOf({ id, opened }: Climb, rows: Rows): number | undefined {
  const passed = rows(ChampionLO).get(id - 1);
  return passed?.achievementReward.length && !opened.includes(passed.id) ? passed.id : undefined;
}

/** The floors of the tower in which the player is, from the lowest. */
export function towerOf(climb: Climb, rows: Rows): ChampionLO[] {
  const floors = rows(ChampionLO);
  const here = floors.get(boxOf(climb, rows) ?? climb.id) ?? floors.get(climb.id - 1);
  return floors.all.filter(({ towerName }) => towerName === here?.towerName);
}
