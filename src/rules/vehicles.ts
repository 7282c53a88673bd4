import { VehiclesLO, VehiclesSectionLO, VehiclesUpgradeLO, VehiclesUpgradeTotalLO } from "@/config/summoner";
import type { Rows } from "./rows";

/** Returns the row of an upgrade step. All vehicles share one level. */
export const vehicleStep = (step: number, rows: Rows): VehiclesUpgradeLO | undefined =>
  rows(VehiclesUpgradeLO).all.find(({ level }) => level === step);

export const vehicleStar = (vehicle: number, star: number, rows: Rows): VehiclesSectionLO | undefined =>
  rows(VehiclesSectionLO).all.find(({ code, id }) => code === vehicle && id === star);

/** A vehicle's skill, and the displayed level that unlocks it. */
interface VehicleSkill {
  code: number;
  level: number;
}

/** Returns a vehicle's skills at a star. */
export function vehicleSkills(vehicle: number, star: number, rows: Rows): VehicleSkill[] {
  const unlockLevels = rows(VehiclesLO).get(vehicle)?.unlock ?? [];
  const skills = vehicleStar(vehicle, star, rows)?.skill ?? [];
  return skills.map((code, i) => ({ code, level: unlockLevels[i] ?? Infinity }));
}

interface VehicleLevel {
  /** The displayed level. */
  level: number;
  /** Steps done towards the next level. */
  done: number;
  /** Steps needed for the next level. */
  times: number;
  /** Points that a step adds to the progress bar. */
  points: number;
}

/** Returns the displayed level for a number of steps. */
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
