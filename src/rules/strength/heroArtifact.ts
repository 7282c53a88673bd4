import { HeroArtifactBaptizeLO, HeroArtifactLO } from "@/config/heroArtifact";
import { HeroLO } from "@/config/hero";
import type { Attribute } from "@/config/table";
import type { HeroBonusRule } from "../heroBonus";
import { toySkills, transformAttrs } from "../toys";

/** The worn toy and its entries. Some attributes and the skills only work for the species that it's made for. */
const toy: HeroBonusRule = ({ uuid, code = 0 }, { heroArtifacts = [] }, rows) => {
  const worn = uuid ? Array.from(heroArtifacts).find(({ heroUuid }) => heroUuid === uuid) : undefined;
  const row = rows(HeroArtifactLO).get(worn?.code ?? 0);
  if (!worn || !row) return {};
  const isFavourite = !row.exType || rows(HeroLO).get(code)?.subType === row.exType;
  const entries = Array.from(worn.baptizeAttr ?? [], ([_slot, { attrCode = 0, attrValue = 0 }]): Attribute => {
    const type = rows(HeroArtifactBaptizeLO).get(attrCode)?.attrType ?? 0;
    return [type, attrValue];
  });
  return {
    attr: [...row.baseAttr, ...(isFavourite ? row.exAttr : []), ...entries, ...transformAttrs(worn, rows)],
    skills: isFavourite ? toySkills(worn, rows) : [],
  };
};

export default toy;
