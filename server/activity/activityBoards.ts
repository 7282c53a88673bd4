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
import { activityDataAt, operationsOf } from "./activities";
import { periodAt } from "./playerRuns";

/** Boards of guilds, ranked by what all members have done. */
const OF_GUILDS: readonly RankType[] = [
  RankType.RankingTypeNewZoneBeachRank, RankType.RankingTypeActivity23Guild, RankType.RankingTypeGuildCultivate,
];

/** The runs of each leaderboard. Runs that share a board never overlap, and begin on the same day of the week. */
const runsOf = new Map<RankType, Run[]>();
for (const run of runs) for (const type of run.boards ?? []) runsOf.set(type, [...(runsOf.get(type) ?? []), run]);

const rankedBy = ({ rule }: Run) => operationsOf.get(rule)!.ranked!;

/** The best figure in a player's data of the board's runs. */
function bestOf(type: RankType, player: Player, now: number, figureOf: (run: Run, data: unknown) => number | undefined): number {
  const figures = (runsOf.get(type) ?? []).map((run) => {
    const data: unknown = activityDataAt(run.rule, run.code, player, now);
    return data === undefined ? 0 : (figureOf(run, data) ?? 0);
  });
  return Math.max(0, ...figures);
}

/** A player's best figure; residents get one from their stage. */
function playerFigure(type: RankType, player: Player, world: World, now: number): number {
  const best = bestOf(type, player, now, (run, data) => rankedBy(run).figure(data, type));
  const [firstRun] = runsOf.get(type) ?? [];
  if (best || !firstRun || !world.isResident(player)) return best;
  return rankedBy(firstRun).residentPace * hangUp(player).record;
}

/** Returns a guild's figure. A guild with players gets none before one of them has done something. */
function guildFigure(type: RankType, members: readonly Player[], world: World, now: number): number {
  const players = members.filter((member) => !world.isResident(member));
  if (players.length && !players.some((member) => playerFigure(type, member, world, now))) return 0;
  const guildFigures = players.map((member) => bestOf(type, member, now, (run, data) => rankedBy(run).guildFigure?.(data)));
  return Math.max(0, ...guildFigures) || members.reduce((sum, member) => sum + playerFigure(type, member, world, now), 0);
}

for (const [type, [firstRun]] of runsOf) {
  if (OF_GUILDS.includes(type)) {
    guildBoard(type, ({ id }, { world, now }) => guildFigure(type, membersOf(findGuild(id, world), world), world, now));
  } else {
    const least = (): number => rankedBy(firstRun!).least?.(type, configOf(firstRun!.rule, firstRun!)) || 1;
    board(type, (player, { world, now }) => playerFigure(type, player, world, now), { least });
  }
  whenOver(`Activity.${type}`, startOfServerDay, (world, last) => {
    const isNewRun = periodAt(last, firstRun!, world).startDt !== periodAt(world.now, firstRun!, world).startDt;
    if (isNewRun) payPlaces(world, type, last);
  });
}
