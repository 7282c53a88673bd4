import type { Rule } from "../activity";

/** Percentage refunded for total payments from `min` to below `max`. */
export type Band = readonly [min: number, max: number, percent: number];

/** Returns the bonus of a returning player for their earlier payments. */
export function bonusOf(bands: readonly Band[], money: number): number {
  const [, , percent = 0] = bands.find(([min, max]) => min <= money && money < max) ?? [];
  return Math.ceil((money * percent) / 100);
}

export interface RecallConfig {
  t_condition: readonly {
    /** Headline, two parts of a line, and the text below. */
    text: readonly [string, string, string, string];
    text2: readonly string[];
    /** The bonus' currency, then the other rewards shown. */
    icon: readonly (readonly [type: number, code: number])[];
    ratio: readonly Band[];
  }[];
}

export interface RecallData {
  /** Total paid before the player came back. */
  totalMoney: number;
  /** Only servers opened after this time can be chosen. Missing if the player isn't recalled. */
  serverOpenDt?: number;
  /** The player has moved to a new server, so the page isn't announced any more. */
  isMoved?: boolean;
}

/** Invites a returning player to move to a new server. */
export const recall: Rule<RecallConfig, RecallData> = () => [];
recall.initialData = { totalMoney: 0 };
