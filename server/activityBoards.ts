import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import type { AnyRule, DataOf } from "@/rules/activity";
import { dice } from "@/rules/activity/dice";
import { flowers } from "@/rules/activity/flowers";
import { limitRank } from "@/rules/activity/limitRank";
import { race } from "@/rules/activity/race";
import { startOfServerDay } from "@/rules/serverZone";
import type { Run } from "../data/activity/running";
import { runs } from "../data/activity/runs";
import { dataThen, periodOf } from "./activities";
import { board, guildBoard, payPlaces } from "./boards";
import { whenOver } from "./calendar";
import { findGuild, guildOf, membersOf } from "./guilds";
import { hangUp } from "./hangUp";
import type { Player } from "./Player";
import type { World } from "./World";

/** Pays the places of an activity's board as its run ends. */
function paysPlaces(code: number, type: RankType): void {
  const run = runs.find((one) => one.code === code)!;
  whenOver(`Activity${code}.${type}`, startOfServerDay, (world, last) => {
    const [before, now] = [last, world.now].map((time) => periodOf(run, { now: time, openDt: world.openDt }).startDt);
    if (before !== now) payPlaces(world, type, last, code);
  });
}

/** A leaderboard of what players do in an activity; `ofStage` gives residents a figure. */
function activityBoard<R extends AnyRule>(
  rule: R, code: number, type: RankType, figure: (data: DataOf<R>) => number | undefined, ofStage: (stage: number) => number,
): void {
  const of = (data: DataOf<R> | undefined): number | undefined => data && figure(data);
  board(type, (player, { world, now }) => of(dataThen(rule, code, player, world, now)), { ofStage });
  paysPlaces(code, type);
}

/** How far a player has come in the race; residents run by themselves. */
const mileage = (player: Player, world: World, now: number): number =>
  dataThen(race, Act.ResourceRanking, player, world, now)?.mileage ?? (world.isResident(player) ? 12 * hangUp(player).record : 0);

board(RankType.RankingTypeActivity23Player, (player, { world, now }) => mileage(player, world, now));
// A guild has a place only once one of its players has run: residents alone earn them nothing.
guildBoard(RankType.RankingTypeActivity23Guild, ({ id }, { world, now }) => {
  const members = membersOf(findGuild(id, world), world);
  const players = members.filter((member) => !world.isResident(member));
  if (players.length && !players.some((member) => mileage(member, world, now))) return 0;
  return members.reduce((sum, member) => sum + mileage(member, world, now), 0);
});
for (const type of [RankType.RankingTypeActivity23Player, RankType.RankingTypeActivity23Guild]) paysPlaces(Act.ResourceRanking, type);

/** What each member of the player's guild has done for its place. */
export const contributions = (player: Player, world: World): { name: string; value: number }[] => {
  const guild = guildOf(player, world);
  const members = guild ? membersOf(guild, world) : [];
  return members.map((one) => ({ name: one.name, value: mileage(one, world, world.now) })).sort((a, b) => b.value - a.value);
};

activityBoard(flowers, Act.IWD_DogSendFlowers, RankType.RankingTypeDogSendFlowers, ({ strokes }) => strokes, (stage) => stage);
activityBoard(dice, 4343, RankType.RankingTypeMonopoly2, ({ walked }) => walked, (stage) => 4 * stage);

const { config: limits } = runs.find(({ code }) => code === Act.LimitTimeRanking) as Run<typeof limitRank>;
for (const [type, least] of limits) {
  activityBoard(limitRank, Act.LimitTimeRanking, type, ({ counts }) => (counts[type]! >= least ? counts[type] : 0), (stage) => 2 * stage);
}
