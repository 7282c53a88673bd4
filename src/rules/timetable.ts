/** Phases that repeat in rounds. The current one only depends on the time. */
export interface Timetable<Phase> {
  /** Start of round 0. */
  from: number;
  /** Length of a round in seconds. */
  length: number;
  /** Phases with the second of the round at which each starts; the first one at 0. */
  phases: readonly (readonly [second: number, phase: Phase])[];
}

export interface Span<Phase> {
  phase: Phase;
  start: number;
  end: number;
  /** Number of the round since `from`, and its start. */
  round: number;
  roundStart: number;
}

/** Returns the phase at a time. */
export function spanAt<Phase>(time: number, { from, length, phases }: Timetable<Phase>): Span<Phase> {
  const round = Math.floor((time - from) / length);
  const roundStart = from + round * length;
  const current = phases.findLastIndex(([second]) => roundStart + second <= time);
  const [startSecond, phase] = phases[current]!;
  const [endSecond] = phases[current + 1] ?? [length];
  return { phase, start: roundStart + startSecond, end: roundStart + endSecond, round, roundStart };
}
