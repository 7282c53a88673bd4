import type { Triple } from "@/config/table";
import type { Rule } from "../activity";

export interface ConversionData {
  /** The two heroes currently converted. */
  lHeroUuid?: string;
  rHeroUuid?: string;
}

/** Two heroes swap species at a price, and can swap back at another. */
export const conversion: Rule<{ t_const: { cost: readonly Triple[]; spend: readonly Triple[] } }, ConversionData> = () => [];
conversion.initialData = {};

/** Lowest colour of heroes that can be converted. */
export const CONVERTED_COLOR = 6;
