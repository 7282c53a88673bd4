import { HangUpCreepLO, HangUpLO } from "@/config/hangup";
import * as RankingProto from "@/proxy/proto/RankingProto";
import { board, guildBoard, ranksFor } from "../boards";
import { family } from "../Family";
import { powerOf } from "../hero/heroes";
import { hangUp } from "../modes/hangUp";
import type { Player } from "../Player";
import { row, rows } from "../tables";

const { RankingTypeFightCap, RankingTypeGuild, RankingTypeHangUpSection } = RankingProto.RankingType_Ranking_Enum;

/** Residents are as strong as the stages are hard, of which the later ones are alike for a while: each stands somewhere among those. */
function stageOf({ playerId }: Player, level: number): number {
  const alike = rows(HangUpLO).all.filter(({ round }) => row(HangUpCreepLO, round!.get(0)!).level === level);
  return alike[playerId % alike.length]?.id ?? level;
}

board(RankingTypeHangUpSection, (player, { world }) => {
  const { record } = hangUp(player);
  return world.isResident(player) ? stageOf(player, record) : record;
});
board(RankingTypeFightCap, powerOf);
guildBoard(RankingTypeGuild, ({ fightCap }) => fightCap);

export default family("Ranking", null, RankingProto, {
  GetCommonRank: ({ rankType = 0, rankSubType = 0 }, { player, world }) => ranksFor(player, world, rankType, rankSubType),
  GetTeamCommonRank: () => ({}),
});
