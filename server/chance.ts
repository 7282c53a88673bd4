import { randomInt } from "./random";

export const any = <T>(choices: readonly T[]): T => choices[randomInt(choices.length)]!;

/** One of them, each as likely as its weight. */
export function pick<T>(entries: readonly T[], weightOf: (entry: T) => number): T {
  let left = randomInt(entries.reduce((sum, entry) => sum + weightOf(entry), 0));
  return entries.find((entry) => (left -= weightOf(entry)) < 0)!;
}
