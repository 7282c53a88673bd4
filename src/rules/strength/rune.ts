import { RuneLO } from "@/config/equip";
import type { ShareOf } from "../share";

/** The runes that a hero wears, with what was chosen when they were made. */
const runes: ShareOf = ({ uuid }, { runes: held = [] }, rows) => ({
  attr: Array.from(held)
    .filter(({ heroUuid }) => heroUuid && heroUuid === uuid)
    .flatMap(({ code = 0, choseAttr }) => [...(rows(RuneLO).get(code)?.attr ?? []), ...(choseAttr ?? [])]),
});

export default runes;
