import { ChampionLO } from "@/config/arena";
import type { Recovery } from "./energy";
import type { Rows } from "./rows";
import { HOUR } from "./serverZone";

/** Regeneration of challenges, and how many can be bought a day. */
export const CHALLENGES: Recovery = { limit: 5, interval: HOUR };
export const TO_BUY = 5;

interface Climb {
  /** The next floor to fight for. */
  id: number;
  /** Ids of the top floors whose boxes have been opened. */
  opened: readonly number[];
}

/** Returns the tower's top floor if its box is still unopened. The player has to open it before climbing on. */
export function unopenedBox({ id, opened }: Climb, rows: Rows): number | undefined {
  const passed = rows(ChampionLO).get(id - 1);
  return passed?.achievementReward.length && !opened.includes(passed.id) ? passed.id : undefined;
}

/** Returns the floors of the player's current tower, lowest first. */
export function towerOf(climb: Climb, rows: Rows): ChampionLO[] {
  const floors = rows(ChampionLO);
  const currentFloor = floors.get(unopenedBox(climb, rows) ?? climb.id) ?? floors.get(climb.id - 1);
  return floors.all.filter(({ towerName }) => towerName === currentFloor?.towerName);
}
