import { SummonerDermaLO } from "@/config/summoner";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { findOrAdd, type Holding } from "../Holding";
import { row } from "../tables";

declare module "../Player" {
  interface Holdings {
    trainerSkins?: { uuid: string; code: number }[];
  }
}

/** Without the initial skin, which everybody has. */
export default {
  type: Entity.EEntityTypeSummonerDerma,
  list: "summonerDermas",
  give(holdings, code) {
    row(SummonerDermaLO, code);
    holdings.trainerSkins ??= [];
    return [findOrAdd(holdings.trainerSkins, code)];
  },
} satisfies Holding;
