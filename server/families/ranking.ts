import { HangUpCreepLO, HangUpLO } from "@/config/hangup";
import * as RankingProto from "@/proxy/proto/RankingProto";
import { board, guildBoard, ranksFor } from "../boards";
import { family } from "../Family";
import { powerOf } from "../hero/heroes";
import { hangUp } from "../modes/hangUp";
import { row, rows } from "../tables";

const { RankingTypeFightCap, RankingTypeGuild, RankingTypeHangUpSection } = RankingProto.RankingType_Ranking_Enum;

/** Residents are as strong as the stages are hard, of which the later ones are alike for a while. */
const stageOf = (level: number): number =>
  rows(HangUpLO).all.findLast(({ round }) => row(HangUpCreepLO, round!.get(0)!).level <= level)?.id ?? level;

board(RankingTypeHangUpSection, (player, { world }) => (world.isResident(player) ? stageOf : Number)(hangUp(player).record));
board(RankingTypeFightCap, powerOf);
guildBoard(RankingTypeGuild, ({ fightCap }) => fightCap);

export default family("Ranking", null, RankingProto, {
  GetCommonRank: ({ rankType = 0, rankSubType = 0 }, { player, world }) => ranksFor(player, world, rankType, rankSubType),
  GetTeamCommonRank: () => ({}),
});
