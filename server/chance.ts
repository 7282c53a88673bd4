import { randomInt } from "./random";

export const any = <T>(choices: readonly T[]): T => choices[randomInt(choices.length)]!;

/** One of them, each as likely as its weight. */
export function pick<T>(entries: readonly T[], weightOf: (entry: T) => number): T {
  let left = randomInt(entries.reduce((sum, entry) => sum + weightOf(entry), 0));
  return entries.find((entry) => (left -= weightOf(entry)) < 0)!;
}

/** So many draws by weight, of which the `sure`th without the best brings it; gives also how many have missed it since. */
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
