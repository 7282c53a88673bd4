import { HeroFosterLO } from "@/config/hero";
import type { HeroBonusRule } from "../heroBonus";

/** Points gained in each attribute, in hundredths like all attributes, and the bonus of the level. */
const potential: HeroBonusRule = ({ code, fosterLevel = 1, fosterAttr }, _owned, rows) => {
  if (!fosterAttr && fosterLevel <= 1) return {};
  const row = rows(HeroFosterLO).all.find((foster) => foster.code === code && foster.level === fosterLevel);
  const points = (row?.fosterAttr ?? []).map(([type], i) => [type, 100 * (fosterAttr?.getValue(i + 1) ?? 0)] as const);
  return { attr: [...points, ...(row?.upgradeAttr ?? [])] };
};

export default potential;
