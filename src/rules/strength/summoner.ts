import { SummonerUpGradeLO, SummonerUpSectionLO } from "@/config/summoner";
import type { HeroBonusRule } from "../heroBonus";
import { destinyAttr } from "../summoner";

/** The trainer's level, section and manual, which strengthen all heroes. */
const trainer: HeroBonusRule = (_hero, { summoner }, rows) => {
  if (!summoner) return {};
  const { level = 0, sectionLevel = 0 } = summoner;
  return {
    attr: [
      ...(rows(SummonerUpGradeLO).get(level)?.attr ?? []),
      ...(rows(SummonerUpSectionLO).get(sectionLevel)?.attr ?? []),
      ...destinyAttr(summoner, rows),
    ],
  };
};

export default trainer;
