import { VehiclesLO, VehiclesSectionLO, VehiclesUpgradeLO, VehiclesUpgradeTotalLO } from "@/config/summoner";
import type { Rows } from "./rows";

/** The row of a single upgrade; all vehicles rise together. */
export const vehicleStep = (step: number, rows: Rows): VehiclesUpgradeLO | undefined =>
  rows(VehiclesUpgradeLO).all.find(({ level }) => level === step);

export const vehicleStar = (vehicle: number, star: number, rows: Rows): VehiclesSectionLO | undefined =>
  rows(VehiclesSectionLO).all.find(({ code, id }) => code === vehicle && id === star);

/** What fills one of a vehicle's places for skills, and the shown level that opens the place. */
interface VehicleSkill {
  code: number;
  level: number;
}

/** The skills of a vehicle at a star. */
export function vehicleSkills(vehicle: number, star: number, rows: Rows): VehicleSkill[] {
  const unlock = rows(VehiclesLO).get(vehicle)?.unlock ?? [];
  return (vehicleStar(vehicle, star, rows)?.skill ?? []).map((code, place) => ({ code, level: unlock[place] ?? Infinity }));
}

interface VehicleLevel {
  /** As players see it. */
  level: number;
  /** Steps done since it was reached. */
  done: number;
  /** Steps that it takes. */
  times: number;
  /** What a step counts on the bar. */
  points: number;
}

/** The level that so many steps make. */
export function vehicleLevel(steps: number, rows: Rows): VehicleLevel {
  let done = steps;
  let shown: VehicleLevel = { level: 0, done, times: 0, points: 0 };
  for (const { level, times, cosNumber: points } of rows(VehiclesUpgradeTotalLO).all) {
    shown = { level, done, times, points };
    if (done < times) break;
    done -= times;
  }
  return shown;
}
