import { SummonerTitleLO } from "@/config/summoner";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { findOrAdd, type Holding } from "../Holding";
import { row } from "../tables";

interface Title {
  uuid: string;
  code: number;
  /** Unset until its time starts; 0 for ever. */
  expiredDt?: number;
}

declare module "../Player" {
  interface Holdings {
    titles?: Title[];
  }
}

/** A title that is won again starts its whole time anew. */
export default {
  type: Entity.EEntityTypeSummonerTitle,
  list: "summonerTitles",
  give(holdings, code) {
    row(SummonerTitleLO, code);
    holdings.titles ??= [];
    const title = findOrAdd(holdings.titles, code);
    delete title.expiredDt;
    return [title];
  },
} satisfies Holding;
