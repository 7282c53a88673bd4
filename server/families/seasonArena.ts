import type { Triple } from "@/config/table";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import * as SeasonArenaProto from "@/proxy/proto/SeasonArenaProto";
import { ARENA } from "@/rules/arena";
import { multiply } from "@/rules/costs";
import { startOfServerDay, startOfServerWeek } from "@/rules/serverZone";
import { board, payPlaces } from "../boards";
import { whenOver } from "../calendar";
import { family } from "../Family";
import { pointsArena } from "../modes/pointsArena";
import { buyMore } from "../payment/prices";
import { settle } from "../settle";
import { constant } from "../tables";

const { RankingTypeSeasonArenaDaily: DAILY, RankingTypeSeasonArenaWeek: WEEKLY } = RankType;
const ticket = (): Triple[] => constant<Triple[]>("SeasonArenaChallengeCosts");

const arena = pointsArena({
  name: "SeasonArena", feature: Feature.SeasonArena, battleType: BattleType.EBattleTypeSeasonArena, ranks: DAILY, opensAfterStage: 20,
  countOf: ({ fought }) => fought,
  pay: (player) => settle(player, ticket()).clientCost,
});

for (const type of [DAILY, WEEKLY]) board(type, (player, { world }) => arena.pointsOf(player, world));
whenOver("SeasonArenaDaily", startOfServerDay, (world, last) => payPlaces(world, DAILY, last));
whenOver("SeasonArenaWeek", startOfServerWeek, (world, last) => {
  payPlaces(world, WEEKLY, last);
  arena.startSeason(world);
});

export default family("SeasonArena", Feature.SeasonArena, SeasonArenaProto, {
  ...arena.handlers,

  /** The first call of a day gives its tickets. */
  GetSeasonArenaInfo(_message, { player, world }) {
    const state = arena.today(player, world);
    const { clientReward } = state.added ? {} : settle(player, [], multiply(ticket(), ARENA.free));
    state.added ||= ARENA.free;
    return { clientReward, info: arena.infoOf(player, world) };
  },

  BuyChallengeCount({ num = 0 }, { player, world }) {
    const clientCost = buyMore(player, arena.today(player, world), Feature.SeasonArena, num, ARENA.toBuy);
    const { clientReward } = settle(player, [], multiply(ticket(), num));
    return { clientCost, clientReward, info: arena.infoOf(player, world) };
  },
});
