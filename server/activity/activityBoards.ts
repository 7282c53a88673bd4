import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { race } from "@/rules/activity/race";
import { startOfServerDay } from "@/rules/serverZone";
import { runs } from "../../data/activity/runs";
import { milesOf } from "../activities/race";
import { board, guildBoard, payPlaces } from "../boards";
import { whenOver } from "../calendar";
import { findGuild, membersOf } from "../guild/guilds";
import type { Player } from "../Player";
import type { World } from "../World";
import { dataThen, operationsOf, periodOf } from "./activities";

for (const run of runs) {
  const ranked = operationsOf.get(run.rule)?.ranked;
  for (const type of run.boards ?? []) {
    const figure = (player: Player, world: World, now: number): number | undefined => {
      const data: unknown = dataThen(run.rule, run.code, player, world, now);
      return data === undefined ? undefined : ranked!.by(data, type, run.config);
    };
    if (ranked) board(type, (player, { world, now }) => figure(player, world, now), { ofStage: (stage) => ranked.perStage * stage });
    whenOver(`Activity${run.code}.${type}`, startOfServerDay, (world, last) => {
      const [before, now] = [last, world.now].map((time) => periodOf(run, { now: time, openDt: world.openDt }).startDt);
      if (before !== now) payPlaces(world, type, last, run.code);
    });
  }
}

// The race, whose guilds have a board of their own

const mileage = (player: Player, world: World, now: number): number =>
  milesOf(dataThen(race, Act.ResourceRanking, player, world, now), player, world);

board(RankType.RankingTypeActivity23Player, (player, { world, now }) => mileage(player, world, now));
// A guild has a place only once one of its players has run: residents alone earn them nothing.
guildBoard(RankType.RankingTypeActivity23Guild, ({ id }, { world, now }) => {
  const members = membersOf(findGuild(id, world), world);
  const players = members.filter((member) => !world.isResident(member));
  if (players.length && !players.some((member) => mileage(member, world, now))) return 0;
  return members.reduce((sum, member) => sum + mileage(member, world, now), 0);
});
