import type { Rule } from "../activity";

/** From this total of payments to below that one, the percentage that comes back. */
export type Band = readonly [min: number, max: number, percent: number];

/** What a returning player gets for what they once paid. */
export function bonusOf(bands: readonly Band[], money: number): number {
  const [, , percent = 0] = bands.find(([min, max]) => min <= money && money < max) ?? [];
  return Math.ceil((money * percent) / 100);
}

export interface RecallConfig {
  t_condition: readonly {
    /** A headline, two parts of a line, and what stands below. */
    text: readonly [string, string, string, string];
    text2: readonly string[];
    /** What the bonus is paid in, then what else waits there. */
    icon: readonly (readonly [type: number, code: number])[];
    ratio: readonly Band[];
  }[];
}

export interface RecallData {
  /** What the player had paid before they came back. */
  totalMoney: number;
  /** Only servers that have opened since are young enough; none for who isn't called back. */
  serverOpenDt?: number;
  /** They have gone there already: it's no news any more. */
  isMoved?: boolean;
}

/** Invites a returning player to a young server, where they are welcomed anew. */
export const recall: Rule<RecallConfig, RecallData> = () => [];
recall.fresh = { totalMoney: 0 };
