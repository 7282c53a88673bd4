import { SummonerDermaLO, SummonerTitleLO } from "@/config/summoner";
import type { ShareOf } from "../share";

/** All skins and titles of the trainer make all heroes stronger, worn or not. */
const wardrobe: ShareOf = (_hero, { summonerDermas = [], summonerTitles = [] }, rows) => ({
  attr: [
    ...Array.from(summonerDermas, ({ code = 0 }) => rows(SummonerDermaLO).get(code)?.attr ?? []),
    ...Array.from(summonerTitles, ({ code = 0 }) => rows(SummonerTitleLO).get(code)?.attr ?? []),
  ].flat(),
});

export default wardrobe;
