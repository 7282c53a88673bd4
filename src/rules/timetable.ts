/** Phases that come round again and again. Which one is on follows from the clock alone, whoever played or slept meanwhile. */
export interface Timetable<Phase> {
  /** The beginning of any round. */
  from: number;
  /** How long a round takes, in seconds. */
  length: number;
  /** From which second of a round on each phase lasts; the first one from 0. */
  phases: readonly (readonly [second: number, phase: Phase])[];
}

export interface Span<Phase> {
  phase: Phase;
  start: number;
  end: number;
  /** Counted from `from`, and when it began. */
  round: number;
  began: number;
}

/** The phase of a moment. Its `start` is what `whenOver` and a wait for the next one go by. */
export function spanAt<Phase>(time: number, { from, length, phases }: Timetable<Phase>): Span<Phase> {
  const round = Math.floor((time - from) / length);
  const began = from + round * length;
  const i = phases.findLastIndex(([second]) => began + second <= time);
  const [second, phase] = phases[i]!;
  return { phase, start: began + second, end: began + (phases[i + 1]?.[0] ?? length), round, began };
}
