import { isDeepStrictEqual } from "node:util";
import { DAY, startOfServerDay, startOfServerWeek } from "@/rules/serverZone";
import { markOffline } from "./absences";
import { change, noteForUndo } from "./attempt";
import type { Fields } from "./difference";
import { noteChange } from "./store";

/** A hero as it's saved. `heroes.ts` computes its strength. */
export interface Hero {
  uuid: string;
  code: number;
  level: number;
  sectionLevel?: number;
  awakeLevel?: number;
  /** Slot of the main team. */
  pos?: number;
  fosterLevel?: number;
  /** Potential by slot. */
  fosterAttr?: Record<number, number>;
  transformLevel?: number;
  transformBuffList?: number[];
  dermaCode?: number;
  /** Added by developers, by attribute. */
  added?: Record<number, number>;
  /** The partner of a void hero. */
  boundHeroUuid?: string;
}

/** What rewards bring and costs take. */
export interface Holdings {
  level: number;
  exp: number;
  /** Amounts by code. */
  money: Record<number, number>;
  items: Record<number, number>;
  heroes: Hero[];
  /** An `expiredDt` of 0 means never. */
  frames: { frameId: number; expiredDt: number }[];
}

type ReadOnly<T> = T extends object ? { readonly [K in keyof T]: ReadOnly<T[K]> } : T;

/** A player as the server saves them. */
export interface Player {
  readonly playerId: number;
  readonly serverId: number;
  readonly createDt: number;
  name: string;
  /** When they last sent a request. */
  heardDt: number;
  /** When they last left. */
  offlineDt: number;
  /** When they left and came back, for about a week. */
  absences: readonly (readonly [left: number, back: number])[];
  /** Changed by `settle` and `changeHoldings` alone. */
  readonly holdings: ReadOnly<Holdings>;
  /** Saved data of each family; see `records`. */
  readonly records: Record<string, object>;
}

export const newPlayer = (playerId: number, serverId: number, createDt: number): Player => ({
  playerId,
  serverId,
  createDt,
  heardDt: createDt,
  offlineDt: createDt,
  absences: [],
  name: "",
  holdings: { level: 1, exp: 0, money: {}, items: {}, heroes: [], frames: [] },
  records: {},
});

/** Adds fields that a saved player lacks, and marks him offline: he may have been online when the server ended. */
export function addMissingFields(player: Player): void {
  const fresh = newPlayer(player.playerId, player.serverId, player.offlineDt);
  change(player, { ...fresh, ...player, holdings: { ...fresh.holdings, ...player.holdings } });
  markOffline(player);
}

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

/** Families whose records have been read by the running `compute` of `remembered`. */
let readFamilies: Set<string> | undefined;

/** Holdings that change all the time. Nothing `remembered` may depend on them. */
const PURSE = ["exp", "exps", "items", "money", "spent"];
const areAlike = (a: Fields, b: Fields): boolean =>
  Object.keys({ ...a, ...b }).every((name) => PURSE.includes(name) || a[name] === b[name]);

/** Caches what `compute` returns for a player, until their holdings or a record that it has read change. */
export function remembered<T>(compute: (player: Player) => T): (player: Player) => T {
  const results = new WeakMap<Player, { value: T; holdings: Player["holdings"]; families: Set<string>; recordsText: string }>();
  return (player) => {
    const { holdings, records } = player;
    const textOf = (families: Set<string>): string => JSON.stringify(Array.from(families, (family) => records[family]));
    // Calls may nest: what an inner one reads, the outer one depends on, too.
    const outerFamilies = readFamilies;
    let result = results.get(player);
    if (!result || !areAlike(holdings as Fields, result.holdings as Fields) || result.recordsText !== textOf(result.families)) {
      const families = new Set<string>();
      readFamilies = families;
      try {
        const value = compute(player);
        result = { value, holdings, families, recordsText: textOf(families) };
        results.set(player, result);
      } finally {
        readFamilies = outerFamilies;
      }
    }
    for (const family of result.families) outerFamilies?.add(family);
    return result.value;
  };
}

/** Changes what a player holds. Unchanged parts remain the same objects. */
export function changeHoldings(player: Player, holdings: Partial<Player["holdings"]>): void {
  const before = player.holdings as Fields;
  const changed = Object.entries(holdings).filter(([name, value]) => !isDeepStrictEqual(value, before[name]));
  change(player, { holdings: { ...player.holdings, ...Object.fromEntries(changed) } });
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

/** The day of a player's life, counted from 1. */
export const dayOfLife = ({ createDt }: Player, now: number): number => (startOfServerDay(now) - startOfServerDay(createDt)) / DAY + 1;
