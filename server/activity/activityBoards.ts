import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { configOf } from "@/rules/activity";
import { startOfServerDay } from "@/rules/serverZone";
import type { Run } from "../../data/activity/running";
import { runs } from "../../data/activity/runs";
import { board, guildBoard, payPlaces } from "../boards";
import { whenOver } from "../calendar";
import { findGuild, membersOf } from "../guild/guilds";
import { hangUp } from "../modes/hangUp";
import type { Player } from "../Player";
import type { World } from "../World";
import { activityDataAt, operationsOf, periodAt } from "./activities";

/** Boards of guilds, ranked by what all members have done. */
const OF_GUILDS: readonly RankType[] = [
  RankType.RankingTypeNewZoneBeachRank, RankType.RankingTypeActivity23Guild, RankType.RankingTypeGuildCultivate,
];

/** The runs of each leaderboard. Runs that share a board never overlap, and begin on the same day of the week. */
const runsOf = new Map<RankType, Run[]>();
for (const run of runs) for (const type of run.boards ?? []) runsOf.set(type, [...(runsOf.get(type) ?? []), run]);

const rankedBy = ({ rule }: Run) => operationsOf.get(rule)!.ranked!;

/** The best figure in a player's data of the board's runs. */
function bestOf(type: RankType, player: Player, now: number, of: (run: Run, data: unknown) => number | undefined): number {
  const figures = (runsOf.get(type) ?? []).map((run) => {
    const data: unknown = activityDataAt(run.rule, run.code, player, now);
    return data === undefined ? 0 : (of(run, data) ?? 0);
  });
  return Math.max(0, ...figures);
}

/** A player's best figure; residents get one from their stage. */
function figure(type: RankType, player: Player, world: World, now: number): number {
  const best = bestOf(type, player, now, (run, data) => rankedBy(run).figure(data, type, configOf(run.rule, run)));
  const [first] = runsOf.get(type) ?? [];
  return best || !first || !world.isResident(player) ? best : rankedBy(first).perStage * hangUp(player).record;
}

/** Returns a guild's figure. A guild with players gets none before one of them has done something. */
function sum(type: RankType, members: readonly Player[], world: World, now: number): number {
  const players = members.filter((member) => !world.isResident(member));
  if (players.length && !players.some((member) => figure(type, member, world, now))) return 0;
  const together = players.map((member) => bestOf(type, member, now, (run, data) => rankedBy(run).guildFigure?.(data)));
  return Math.max(0, ...together) || members.reduce((all, member) => all + figure(type, member, world, now), 0);
}

for (const [type, [first]] of runsOf) {
  if (OF_GUILDS.includes(type)) guildBoard(type, ({ id }, { world, now }) => sum(type, membersOf(findGuild(id, world), world), world, now));
  else board(type, (player, { world, now }) => figure(type, player, world, now));
  whenOver(`Activity.${type}`, startOfServerDay, (world, last) => {
    const [before, now] = [last, world.now].map((time) => periodAt(time, first!, world).startDt);
    if (before !== now) payPlaces(world, type, last);
  });
}
