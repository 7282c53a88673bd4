/** A figure that regenerates by 1 at a time. `recoverDt` is when the current interval began; 0 if nothing regenerates. */
export interface Energy {
  power: number;
  recoverDt: number;
}

export interface Recovery {
  /** Limit of the regeneration. The player can hold more. */
  limit: number;
  /** Seconds to regenerate 1. */
  interval: number;
}

/** Returns the energy at a time. */
export function energyAt({ power, recoverDt }: Energy, { limit, interval }: Recovery, now: number): Energy {
  if (power >= limit) return { power, recoverDt: now };
  if (!recoverDt) return { power, recoverDt };
  const gained = Math.max(Math.floor((now - recoverDt) / interval), 0);
  if (power + gained >= limit) return { power: limit, recoverDt: now };
  return { power: power + gained, recoverDt: recoverDt + gained * interval };
}

/** Returns when the wanted power will be reached; Infinity if nothing regenerates. */
export function reachedAt({ power, recoverDt }: Energy, { interval }: Recovery, wanted: number): number {
  if (!recoverDt && power < wanted) return Infinity;
  return recoverDt + (wanted - power) * interval;
}

/** Returns the seconds until the next one; 0 if nothing regenerates. */
export function secondsToNext(energy: Energy, recovery: Recovery, now: number): number {
  const { power, recoverDt } = energyAt(energy, recovery, now);
  return recoverDt && power < recovery.limit ? recoverDt + recovery.interval - now : 0;
}
