/** A figure that regenerates by 1 at a time. `recoverDt` is when the current interval began; 0 if nothing regenerates. */
export interface Energy {
  power: number;
  recoverDt: number;
}

export interface Recovery {
  /** Limit of the regeneration. The player can hold more. */
  most: number;
  /** Seconds to regenerate 1. */
  interval: number;
}

/** Returns the energy at a time. */
export function recovered({ power, recoverDt }: Energy, { most, interval }: Recovery, now: number): Energy {
  if (power >= most) return { power, recoverDt: now };
  if (!recoverDt) return { power, recoverDt };
  const come = Math.max(Math.floor((now - recoverDt) / interval), 0);
  if (power + come >= most) return { power: most, recoverDt: now };
  return { power: power + come, recoverDt: recoverDt + come * interval };
}

/** Returns when the wanted power will be reached; Infinity if nothing regenerates. */
export const reachedAt = ({ power, recoverDt }: Energy, { interval }: Recovery, wanted: number): number =>
  recoverDt || power >= wanted ? recoverDt + (wanted - power) * interval : Infinity;

/** Returns the seconds until the next one; 0 if nothing regenerates. */
export function untilNext(energy: Energy, terms: Recovery, now: number): number {
  const { power, recoverDt } = recovered(energy, terms, now);
  return recoverDt && power < terms.most ? recoverDt + terms.interval - now : 0;
}
