import * as CanyonHeroProto from "@/proxy/proto/CanyonHeroProto";
import { MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import { family } from "../Family";
import { copiesOf, copyRecords, lineUpRequests } from "../modes/copies";

export default family("CanyonHero", Module.Canyon, CanyonHeroProto, {
  GetCanyonHeroInfo(_message, { player }) {
    const copies = copiesOf(player, Module.Canyon);
    return { heroList: copies && copyRecords(copies) };
  },

  ...lineUpRequests(Module.Canyon, (copies) => ({ heroList: copyRecords(copies) })),
});
