import { levelRow } from "../equipGrowth";
import type { ShareOf } from "../share";

/** The pieces that a hero has. */
const equipment: ShareOf = ({ uuid }, { equips = [] }, rows) => ({
  attr: Array.from(equips)
    .filter(({ heroUuid, level }) => level && heroUuid === uuid)
    .flatMap(({ code, level }) => levelRow(code, level!, rows)?.attr ?? []),
});

export default equipment;
