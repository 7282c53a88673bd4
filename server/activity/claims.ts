import type { Triple } from "@/config/table";
import { type AnyRule, isClaimable, isRequested, type Row } from "@/rules/activity";
import { mergeAmounts, multiply } from "@/rules/costs";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { featureOf, type Run } from "../../data/activity/running";
import { runs } from "../../data/activity/runs";
import type { Doer } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { newGoods, offerForSale, type Sale } from "../payment/orders";
import type { Session } from "../Session";
import { settle } from "../settle";
import { activityOf, endedOf, operationsOf, visit } from "./activities";
import type { OperationResult, PlayerActivity } from "./operations";
import { openRun } from "./playerRuns";

type Args = Readonly<Record<string, unknown>>;

/** Error codes for unavailable rows. */
const REASONS: Partial<Record<Status, number>> = {
  [Status.RECEIVED]: ErrorCode.Claimed,
  [Status.HASBUY]: ErrorCode.Limit,
  [Status.UNAVAILABLE]: ErrorCode.NotReached,
};

/** Answers a request to an activity, by its operations or else by its rows. */
export function operate(session: Session, code: number, jsonArgs: string): Omit<OperationResult, "info"> & { info: string } {
  const args = parse(jsonArgs);
  const { run, activity } = requestedRun(code, args, session);
  const operations = operationsOf.get(run.rule)!;
  const answer = operations.operate?.(activity, args, session) ?? requestedRows(activity, args);
  const result = Array.isArray(answer) ? handOver(answer, args, run, activity) : answer;
  operations.refresh(activity);
  return { ...result, info: JSON.stringify(result.info ?? operations.sentData(activity)) };
}

function parse(jsonArgs: string): Args {
  try {
    const args = JSON.parse(jsonArgs || "{}") as unknown;
    if (args instanceof Object && !Array.isArray(args)) return args as Args;
  } catch {}
  return refuse(ErrorCode.BadRequest);
}

/** The run of a request: the current one, or the last if that takes late requests. */
function requestedRun(code: number, args: Args, doer: Doer): { run: Run; activity: PlayerActivity<AnyRule> } {
  const lateRun = runs.find((run) => run.code === code && operationsOf.get(run.rule)?.canComeLate?.(args));
  const endedActivity = lateRun && endedOf(lateRun, doer.player, doer.world);
  if (endedActivity) return { run: lateRun, activity: endedActivity };
  const run = openRun(code, doer);
  return { run, activity: visit(run, doer) };
}

/** Hands over rows for their price. */
function handOver(rows: readonly Row[], args: Args, run: Run, activity: PlayerActivity<AnyRule>): OperationResult {
  const available = rows.filter(isAvailable);
  const { num = 1 } = args;
  if (!available.length) refuse(REASONS[rows[0]?.status as Status] ?? ErrorCode.BadRequest);
  if (typeof num !== "number" || !Number.isSafeInteger(num) || num < 1) return refuse(ErrorCode.BadRequest);
  if (available.some(({ remaining = 1 }) => num > remaining)) refuse(ErrorCode.Limit);
  const costs = multiply(available.flatMap((row) => row.costs ?? []), num);
  const rewards = multiply(available.flatMap((row) => row.rewards ?? []), num);
  const settled = settle(activity.player, costs, rewards);
  for (const row of available) markTaken(row, num, run, activity);
  return settled;
}

function markTaken(row: Row, num: number, { rule, code }: Run, activity: PlayerActivity<AnyRule>): void {
  const previousData = JSON.stringify(activity.data);
  operationsOf.get(rule)!.onClaim(activity, row, num);
  const isNoted = row.remaining === Infinity || JSON.stringify(activity.data) !== previousData;
  if (!isNoted) throw new Error(`activity ${code} doesn't note that row ${row.id} has been taken`);
}

/** Returns the rows that a request names; code 0 stands for all that are free now. */
function requestedRows(activity: PlayerActivity<AnyRule>, args: Args): Row[] {
  const rows = (activity.rows as Row[]).filter(({ isTry }) => !isTry);
  return rows.filter((row) => (args.code === 0 ? isClaimable(row) && !row.isAd : isRequested(row, args)));
}

/** `settle` refuses unaffordable rows; those sold for money must be paid for. */
function isAvailable({ status, goods }: Row): boolean {
  if (goods) return status === Status.AVAILABLE;
  return [Status.AVAILABLE, Status.CANBUY, Status.UNAVAILABLE_BUY].includes(status);
}

// Purchases for money

for (const run of runs) {
  offerForSale(Object.entries(run.goods).map(([id, price]) => newGoods(Number(id), price, run.title, featureOf(run.code))), {
    check(sale) {
      openRun(run.code, sale);
      const { status } = soldRow(run, sale).row;
      if (status !== Status.CANBUY) refuse(REASONS[status] ?? ErrorCode.BadRequest);
    },
    reward(sale) {
      const { activity, row, isOver } = soldRow(run, sale);
      return isOver ? takeWith(row, run, activity) : (row.rewards ?? []);
    },
    sold(sale) {
      const { activity, row, isOver } = soldRow(run, sale);
      if (!isOver) operationsOf.get(run.rule)!.onClaim(activity, row, 1);
    },
  });
}

/** The row that a purchase pays for. The order names it, as rows of one price share goods. Orders still count for a run that has ended. */
function soldRow(run: Run, { player, world, goods, ext }: Sale): { activity: PlayerActivity<AnyRule>; row: Row; isOver: boolean } {
  // Runs without an end go on for players who paid.
  const endedActivity = run.days ? endedOf(run, player, world) : undefined;
  const activity = endedActivity ?? activityOf(run, player, world);
  const rows = (activity.rows as Row[]).filter((row) => row.goods === goods.id);
  const { code } = parse(ext);
  return { activity, row: rows.find(({ id }) => id === code) ?? rows[0] ?? refuse(ErrorCode.Missing), isOver: !!endedActivity };
}

/** Takes a row of an ended run and all rows that it unlocks, as nobody can claim those later. */
function takeWith(row: Row, run: Run, activity: PlayerActivity<AnyRule>): Triple[] {
  const { onClaim } = operationsOf.get(run.rule)!;
  const keyOf = ({ kind = "", id }: Row): string => kind + id;
  const claimableRows = (): Row[] => (activity.rows as Row[]).filter(isClaimable);
  const previousKeys = claimableRows().map(keyOf);
  onClaim(activity, row, 1);
  const unlockedRows = claimableRows().filter((claimable) => !previousKeys.includes(keyOf(claimable)));
  for (const unlocked of unlockedRows) onClaim(activity, unlocked, 1);
  return mergeAmounts([row, ...unlockedRows].flatMap(({ rewards = [] }) => rewards));
}
