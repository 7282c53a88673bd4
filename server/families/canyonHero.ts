import * as CanyonHeroProto from "@/proxy/proto/CanyonHeroProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { family } from "../Family";
import { copiesOf, copyRecords, lineUpRequests } from "../modes/copies";

export default family("CanyonHero", Feature.Canyon, CanyonHeroProto, {
  GetCanyonHeroInfo(_message, { player }) {
    const copies = copiesOf(player, Feature.Canyon);
    return { heroList: copies && copyRecords(copies) };
  },

  ...lineUpRequests(Feature.Canyon, (copies) => ({ heroList: copyRecords(copies) })),
});
