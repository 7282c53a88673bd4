import { randomInt } from "./random";

export const randomOf = <T>(choices: readonly T[]): T => choices[randomInt(choices.length)]!;

/** Returns a random entry, by weight. */
export function pick<T>(entries: readonly T[], weightOf: (entry: T) => number): T {
  let left = randomInt(entries.reduce((sum, entry) => sum + weightOf(entry), 0));
  return entries.find((entry) => (left -= weightOf(entry)) < 0)!;
}

/** Draws by weight. After `sure - 1` misses the next one is `best`. Also returns the misses since. */
export function luckyDraws<T extends { weight: number }>(
  pool: readonly T[], num: number, { best, missed, sure = Infinity }: { best: T; missed: number; sure?: number },
): { found: T[]; missed: number } {
  const found = Array.from({ length: num }, () => {
    const one = missed + 1 >= sure ? best : pick(pool, ({ weight }) => weight);
    missed = one === best ? 0 : missed + 1;
    return one;
  });
  return { found, missed };
}
