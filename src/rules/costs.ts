import type { Triple } from "@/config/table";

/** Parses a table cell with a list of things. */
export const parseTriples = (cell: string): Triple[] => JSON.parse(cell || "[]") as Triple[];

export const multiply = (entries: Iterable<Triple>, count: number): Triple[] =>
  Array.from(entries, ([type, code, num]) => [type, code, num * count]);

/** Adds up entries of the same thing. */
export function mergeAmounts(costs: Iterable<Triple>): Triple[] {
  const sums = new Map<string, Triple>();
  for (const [type, code, num] of costs) {
    const key = `${type},${code}`;
    const [_type, _code, sum] = sums.get(key) ?? [type, code, 0];
    sums.set(key, [type, code, sum + num]);
  }
  return [...sums.values()];
}

/** Converts an entry to the form in which it's sent. */
export const toReward = ([type, code, num]: Triple): { type: number; code: number; num: number } => ({ type, code, num });
export const toRewards = (entries: Iterable<Triple>): ReturnType<typeof toReward>[] => Array.from(entries, toReward);
