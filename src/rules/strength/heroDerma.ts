import { HeroDermaLO, HeroLO } from "@/config/hero";
import type { HeroBonusRule } from "../heroBonus";

/** All owned skins of a hero add attributes. Only the worn one adds its skill. */
const skins: HeroBonusRule = ({ code = 0, dermaCode = 0 }, { heroDermas = [] }, rows) => {
  const subType = rows(HeroLO).get(code)?.subType;
  const ownedRows = Array.from(heroDermas).flatMap((skin) => rows(HeroDermaLO).get(skin.code ?? 0) ?? []);
  const attr = ownedRows.filter((row) => row.subType === subType).flatMap((row) => row.attr);
  const { skill } = rows(HeroDermaLO).get(dermaCode) ?? {};
  return { attr, skills: skill ? [skill] : [] };
};

export default skins;
