import type { Triple } from "@/config/table";
import type { Rule } from "../activity";

export interface ConversionData {
  /** The two heroes whose conversion stands. */
  lHeroUuid?: string;
  rHeroUuid?: string;
}

/** Two heroes trade their species for a price, and can trade them back for another one. */
export const conversion: Rule<{ t_const: { cost: readonly Triple[]; spend: readonly Triple[] } }, ConversionData> = () => [];
conversion.fresh = {};

/** The colour from which on heroes can be converted. */
export const CONVERTED_COLOR = 6;
