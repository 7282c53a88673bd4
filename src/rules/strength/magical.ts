import type { ShareOf } from "../share";
import { giftsOf } from "../treasures";

/** The worn treasure. */
const magical: ShareOf = ({ uuid }, { magicals = [] }, rows) => {
  const worn = uuid ? Array.from(magicals).find(({ heroUuid }) => heroUuid === uuid) : undefined;
  if (!worn) return {};
  const { base, entries, star, reform, skills, bonus } = giftsOf(worn, rows);
  const attr = [...base, ...entries, ...star, ...reform];
  return { attr: attr.map(([type, value]) => [type, value + Math.floor((value * bonus) / 100)] as const), skills };
};

export default magical;
