import { SummonerTitleLO } from "@/config/summoner";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { type Holding, ownOnce } from "../Holding";
import { row } from "../tables";

interface Title {
  uuid: string;
  code: number;
  /** Unset until its time has begun to run; 0 for ever. */
  expiredDt?: number;
}

declare module "../Player" {
  interface Holdings {
    titles?: Title[];
  }
}

/** Who gets one again has it for its whole time from then on. */
export default {
  type: Entity.EEntityTypeSummonerTitle,
  list: "summonerTitles",
  give(holdings, code) {
    row(SummonerTitleLO, code);
    const title = ownOnce((holdings.titles ??= []), code);
    delete title.expiredDt;
    return [title];
  },
} satisfies Holding;
