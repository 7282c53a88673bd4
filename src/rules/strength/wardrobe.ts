import { SummonerDermaLO, SummonerTitleLO } from "@/config/summoner";
import type { HeroBonusRule } from "../heroBonus";

/** The trainer's skins and titles, which strengthen all heroes, even if not worn. */
const wardrobe: HeroBonusRule = (_hero, { summonerDermas = [], summonerTitles = [] }, rows) => ({
  attr: [
    ...Array.from(summonerDermas, ({ code = 0 }) => rows(SummonerDermaLO).get(code)?.attr ?? []),
    ...Array.from(summonerTitles, ({ code = 0 }) => rows(SummonerTitleLO).get(code)?.attr ?? []),
  ].flat(),
});

export default wardrobe;
