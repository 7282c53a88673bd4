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

/** Returns the phase at a time. The server's `whenOver` goes by its `start`. */
export function spanAt<Phase>(time: number, { from, length, phases }: Timetable<Phase>): Span<Phase> {
  const round = Math.floor((time - from) / length);
  const began = from + round * length;
  const i = phases.findLastIndex(([second]) => began + second <= time);
  const [second, phase] = phases[i]!;
  return { phase, start: began + second, end: began + (phases[i + 1]?.[0] ?? length), round, roundStart: began };
}
