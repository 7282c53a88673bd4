import type { HeroBonusRule } from "../heroBonus";
import { treasureBonuses } from "../treasures";

/** The worn treasure. */
const magical: HeroBonusRule = ({ uuid }, { magicals = [] }, rows) => {
  const worn = uuid ? Array.from(magicals).find(({ heroUuid }) => heroUuid === uuid) : undefined;
  if (!worn) return {};
  const { base, entries, star, reform, skills, bonus } = treasureBonuses(worn, rows);
  const attr = [...base, ...entries, ...star, ...reform];
  return { attr: attr.map(([type, value]) => [type, value + Math.floor((value * bonus) / 100)] as const), skills };
};

export default magical;
