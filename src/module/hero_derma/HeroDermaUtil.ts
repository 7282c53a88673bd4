import { HeroDermaLO, HeroLO } from "@/config/hero";
import { State } from "@/extension/basecore/state";

/** Skins by hero subtype. */
const known = new State(() => new Map<number, readonly HeroDermaLO[]>());

export const HeroDermaUtil = {
  getHeroSkinCfgsByCode: (heroCode: number): readonly HeroDermaLO[] =>
    HeroDermaUtil.getHeroSkinCfgsBySubType(HeroLO.get(heroCode)?.subType ?? 0),

  getHeroSkinCfgsBySubType(subType: number): readonly HeroDermaLO[] {
    const all = known.value.get(subType) ?? HeroDermaLO.rows.filter((skin) => skin.subType === subType);
    if (!known.value.has(subType)) known.value.set(subType, [...all].sort((a, b) => a.code - b.code));
    return known.value.get(subType)!;
  },

  clearCache: (): void => known.reset(),
};
