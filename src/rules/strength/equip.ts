import { levelRow } from "../equipGrowth";
import type { ShareOf } from "../share";

/** The pieces that a hero has. A new one gives what screens say of it: that of level 1. */
const equipment: ShareOf = ({ uuid }, { equips = [] }, rows) => ({
  attr: Array.from(equips)
    .filter(({ heroUuid }) => heroUuid === uuid)
    .flatMap(({ code, level }) => levelRow(code, level || 1, rows)?.attr ?? []),
});

export default equipment;
