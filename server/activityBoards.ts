import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import type { AnyRule, DataOf } from "@/rules/activity";
import { limitRank } from "@/rules/activity/limitRank";
import { startOfServerDay } from "@/rules/serverZone";
import type { Run } from "../data/activity/running";
import { runs } from "../data/activity/runs";
import { dataThen, periodOf } from "./activities";
import { board, payPlaces } from "./boards";
import { whenOver } from "./calendar";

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

const { config: limits } = runs.find(({ code }) => code === Act.LimitTimeRanking) as Run<typeof limitRank>;
for (const [type, least] of limits) {
  activityBoard(limitRank, Act.LimitTimeRanking, type, ({ counts }) => (counts[type]! >= least ? counts[type] : 0), (stage) => 2 * stage);
}
