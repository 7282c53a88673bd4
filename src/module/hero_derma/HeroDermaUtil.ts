import { HeroDermaLO, HeroLO } from "@/config/hero";
import { State } from "@/extension/basecore/state";

/** Skins by hero subtype. */
const knownSkins = new State(() => new Map<number, readonly HeroDermaLO[]>());

export const HeroDermaUtil = {
  getHeroSkinCfgsByCode: (heroCode: number): readonly HeroDermaLO[] =>
    HeroDermaUtil.getHeroSkinCfgsBySubType(HeroLO.get(heroCode)?.subType ?? 0),

  getHeroSkinCfgsBySubType(subType: number): readonly HeroDermaLO[] {
    let skins = knownSkins.value.get(subType);
    if (!skins) {
      skins = HeroDermaLO.rows.filter((skin) => skin.subType === subType).sort((a, b) => a.code - b.code);
      knownSkins.value.set(subType, skins);
    }
    return skins;
  },

  clearCache: (): void => knownSkins.reset(),
};
