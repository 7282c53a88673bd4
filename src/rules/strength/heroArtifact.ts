import { HeroArtifactLO } from "@/config/heroArtifact";
import { HeroLO } from "@/config/hero";
import type { Attribute } from "@/config/table";
import type { ShareOf } from "../share";

/** The toy that a hero wears; its favourite species gets more of it. */
const toy: ShareOf = ({ uuid, code = 0 }, { heroArtifacts = [] }, rows) => {
  const worn = uuid ? Array.from(heroArtifacts).find(({ heroUuid }) => heroUuid === uuid) : undefined;
  const row = rows(HeroArtifactLO).get(worn?.code ?? 0);
  if (!row) return {};
  const isFavourite = !row.exType || rows(HeroLO).get(code)?.subType === row.exType;
  return { attr: [...row.baseAttr, ...(isFavourite ? ((row.exAttr ?? []) as Attribute[]) : [])] };
};

export default toy;
