import { randomInt } from "./random";

export const randomOf = <T>(choices: readonly T[]): T => choices[randomInt(choices.length)]!;

/** Returns a random entry, by weight. */
export function pick<T>(entries: readonly T[], weightOf: (entry: T) => number): T {
  let remaining = randomInt(entries.reduce((sum, entry) => sum + weightOf(entry), 0));
  return entries.find((entry) => {
    remaining -= weightOf(entry);
    return remaining < 0;
  })!;
}

/** Draws by weight, but gives `best` at least once in `sure` draws. `missed` counts the draws since the last one. */
export function luckyDraws<T extends { weight: number }>(
  pool: readonly T[], num: number, { best, missed, sure = Infinity }: { best: T; missed: number; sure?: number },
): { prizes: T[]; missed: number } {
  const prizes = Array.from({ length: num }, () => {
    const prize = missed + 1 >= sure ? best : pick(pool, ({ weight }) => weight);
    missed = prize === best ? 0 : missed + 1;
    return prize;
  });
  return { prizes, missed };
}
