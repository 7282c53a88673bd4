import { startOfServerDay, startOfServerWeek } from "@/rules/serverZone";
import { noteForUndo } from "./attempt";
import type { Fields } from "./difference";
import type { Player } from "./Player";
import { noteChange } from "./store";

/**
 * Declares a family's data of each player. `fresh` gives the initial values, also of fields that older saves lack: `const recordOf =
 * records("TouchGold", () => ({ times: 0 }))`, then `recordOf(player).times++`.
 */
export function records<T extends object>(family: string, fresh: () => T): (player: Player) => T {
  const completeRecords = new WeakSet<T>();
  return ({ records }) => {
    noteChange(records, family);
    readFamilies?.add(family);
    records[family] ??= {};
    const record = records[family] as T;
    if (!completeRecords.has(record)) {
      completeRecords.add(record);
      const initial = fresh();
      for (const key in initial) if (!(key in record)) record[key] = initial[key];
    }
    return noteForUndo(record);
  };
}

const ofPeriod =
  (startOf: (time: number) => number) =>
  <T extends { day?: number }>(record: T, now: number, fresh: Partial<T>): T => {
    const day = startOf(now);
    return record.day === day ? record : Object.assign(record, fresh, { day });
  };

/** Resets a daily record to these values once its day is over, and returns it. */
export const resetDaily = ofPeriod(startOfServerDay);
/** The same for a week; its `day` is the Monday. */
export const resetWeekly = ofPeriod(startOfServerWeek);

interface Result<T> {
  value: T;
  /** Families whose records it depends on, and their JSON. */
  families: Set<string>;
  recordsText: string;
  holdings: Player["holdings"];
}

/** Caches what `compute` returns for a player, until their holdings or a record that it has read change. */
export function remembered<T>(compute: (player: Player) => T): (player: Player) => T {
  const results = new WeakMap<Player, Result<T>>();
  return (player) => {
    let result = results.get(player);
    if (!result || !isCurrent(result, player)) {
      result = resultOf(compute, player);
      results.set(player, result);
    }
    // Calls may nest: what an inner one reads, the outer one depends on, too.
    for (const family of result.families) readFamilies?.add(family);
    return result.value;
  };
}

/** Families whose records have been read by the running `compute`. */
let readFamilies: Set<string> | undefined;

function resultOf<T>(compute: (player: Player) => T, player: Player): Result<T> {
  const { holdings } = player;
  const families = new Set<string>();
  const outerFamilies = readFamilies;
  readFamilies = families;
  try {
    const value = compute(player);
    return { value, families, recordsText: textOf(player, families), holdings };
  } finally {
    readFamilies = outerFamilies;
  }
}

const isCurrent = (result: Result<unknown>, player: Player): boolean =>
  areAlike(player.holdings as Fields, result.holdings as Fields) && result.recordsText === textOf(player, result.families);

const textOf = ({ records }: Player, families: Set<string>): string => JSON.stringify(Array.from(families, (family) => records[family]));

/** Holdings that change all the time. Nothing `remembered` may depend on them. */
const PURSE = ["exp", "exps", "items", "money", "spent"];
const areAlike = (a: Fields, b: Fields): boolean =>
  Object.keys({ ...a, ...b }).every((name) => PURSE.includes(name) || a[name] === b[name]);
