import type { Triple } from "@/config/table";
import type { Given, Row } from "../activity";

export interface ConversionData {
  /** The two heroes whose conversion stands. */
  lHeroUuid?: string;
  rHeroUuid?: string;
}

/** Two heroes trade their species for a price, and can trade them back for another one. */
export const conversion = (_given: Given<{ t_const: { cost: readonly Triple[]; spend: readonly Triple[] } }, ConversionData>): Row[] => [];

/** The colour from which on heroes can be converted. */
export const CONVERTED_COLOR = 6;
