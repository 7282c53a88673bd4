import { levelRow } from "../equipGrowth";
import type { HeroBonusRule } from "../heroBonus";

/** The hero's equipment. Pieces without a level count as level 1. */
const equipment: HeroBonusRule = ({ uuid }, { equips = [] }, rows) => ({
  attr: Array.from(equips)
    .filter(({ heroUuid }) => heroUuid === uuid)
    .flatMap(({ code, level }) => levelRow(code, level || 1, rows)?.attr ?? []),
});

export default equipment;
