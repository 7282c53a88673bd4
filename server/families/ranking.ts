import * as RankingProto from "@/proxy/proto/RankingProto";
import { board, guildBoard, ranksFor } from "../boards";
import { family } from "../Family";
import { powerOf } from "../hero/heroes";
import { hangUp } from "../modes/hangUp";

const { RankingTypeFightCap, RankingTypeGuild, RankingTypeHangUpSection } = RankingProto.RankingType_Ranking_Enum;

board(RankingTypeHangUpSection, (player) => {
  const { record, sectionId } = hangUp(player);
  // Residents have passed more sections than their `record` says.
  return Math.max(record, sectionId - 1);
});
board(RankingTypeFightCap, powerOf);
guildBoard(RankingTypeGuild, ({ fightCap }) => fightCap);

export default family("Ranking", null, RankingProto, {
  GetCommonRank: ({ rankType = 0, rankSubType = 0 }, { player, world }) => ranksFor(player, world, rankType, rankSubType),
  /** No board ranks teams. */
  GetTeamCommonRank: () => ({}),
});
