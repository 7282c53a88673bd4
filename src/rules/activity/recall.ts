import type { ListRule } from "../activity";

/** Percentage refunded for total payments from `min` to below `max`. */
export type SentBand = readonly [min: number, max: number, percent: number];

export const readBand = ([min, max, percent]: SentBand) => ({ min, max, percent });

/** Returns the bonus of a returning player for their earlier payments. */
export function bonusOf(bands: readonly ReturnType<typeof readBand>[], money: number): number {
  const { percent = 0 } = bands.find(({ min, max }) => min <= money && money < max) ?? {};
  return Math.ceil((money * percent) / 100);
}

interface SentRecall {
  t_condition: readonly {
    /** Headline, two parts of a line, and the text below. */
    text: readonly [string, string, string, string];
    text2: readonly string[];
    /** The bonus' currency, then the other rewards shown. */
    icon: readonly (readonly [type: number, code: number])[];
    ratio: readonly SentBand[];
  }[];
}
const readRecall = ({ t_condition }: SentRecall) =>
  t_condition.map(({ text, text2: lines, icon, ratio }) => {
    const [headline, white, red, footer] = text;
    const [currency, ...shown] = icon.map(([type, code]) => ({ type, code }));
    return { headline, white, red, footer, lines, currency, shown, bands: ratio.map(readBand) };
  });

export interface RecallData {
  /** Total paid before the player came back. */
  totalMoney: number;
  /** Only servers opened since this time can be chosen. Missing if the player isn't recalled. */
  serverOpenDt?: number;
  /** The player has moved to a new server, so the page isn't announced any more. */
  isMoved?: boolean;
}

/** Invites a returning player to move to a new server. */
export const recall: ListRule<typeof readRecall, RecallData> = () => [];
recall.readConfig = readRecall;
recall.initialData = { totalMoney: 0 };
