import { DAY } from "@/rules/serverZone";
import type { World } from "../../server/World";

/** Skips days until a condition holds. The servers only live through the last one, as the wars of each day take long. */
export function skipDaysUntil(world: World, holds: () => unknown): void {
  while (!holds()) world["clock"].putForward(DAY);
  world.checkTime();
}
