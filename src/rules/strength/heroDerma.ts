import { HeroDermaLO, HeroLO } from "@/config/hero";
import type { HeroBonusRule } from "../share";

/** All owned skins of a hero add attributes. Only the worn one adds its skill. */
const skins: HeroBonusRule = ({ code = 0, dermaCode = 0 }, { heroDermas = [] }, rows) => {
  const subType = rows(HeroLO).get(code)?.subType;
  const own = Array.from(heroDermas, (skin) => rows(HeroDermaLO).get(skin.code ?? 0)).filter((skin) => skin && skin.subType === subType);
  const { skill } = rows(HeroDermaLO).get(dermaCode) ?? {};
  return { attr: own.flatMap((skin) => skin!.attr), skills: skill ? [skill] : [] };
};

export default skins;
