/** What comes back by itself, one at a time; `recoverDt` is since when the next is on its way, 0 if none is. */
export interface Energy {
  power: number;
  recoverDt: number;
}

export interface Recovery {
  /** Up to which it comes back; more can be held. */
  most: number;
  /** Seconds for each. */
  interval: number;
}

/** What there is by now. */
export function recovered({ power, recoverDt }: Energy, { most, interval }: Recovery, now: number): Energy {
  if (power >= most) return { power, recoverDt: now };
  if (!recoverDt) return { power, recoverDt };
  const come = Math.max(Math.floor((now - recoverDt) / interval), 0);
  if (power + come >= most) return { power: most, recoverDt: now };
  return { power: power + come, recoverDt: recoverDt + come * interval };
}

/** When there will be so many; never, if none comes back. */
export const reachedAt = ({ power, recoverDt }: Energy, { interval }: Recovery, wanted: number): number =>
  recoverDt || power >= wanted ? recoverDt + (wanted - power) * interval : Infinity;

/** Seconds until the next is there; 0 when none comes. */
export function untilNext(energy: Energy, terms: Recovery, now: number): number {
  const { power, recoverDt } = recovered(energy, terms, now);
  return recoverDt && power < terms.most ? recoverDt + terms.interval - now : 0;
}
