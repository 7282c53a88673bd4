import { RuneLO } from "@/config/equip";
import { completeSuits } from "../runes";
import type { HeroBonusRule } from "../heroBonus";

/** The worn runes with their chosen attributes, and the skills of completed suits. */
const runes: HeroBonusRule = ({ uuid }, { runes: held = [] }, rows) => {
  const worn = Array.from(held).filter(({ heroUuid }) => heroUuid && heroUuid === uuid);
  return {
    attr: worn.flatMap(({ code = 0, choseAttr }) => [...(rows(RuneLO).get(code)?.attr ?? []), ...(choseAttr ?? [])]),
    skills: completeSuits(worn, rows).flatMap(({ skill }) => skill ?? []),
  };
};

export default runes;
