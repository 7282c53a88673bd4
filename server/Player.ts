import { isDeepStrictEqual } from "node:util";
import { DAY, startOfServerDay, startOfServerWeek } from "@/rules/serverZone";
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

/** Sets `offlineDt` to the last request. */
export const markOffline = (player: Player): void => change(player, { offlineDt: player.heardDt });

/** Adds fields that a saved player lacks, and marks him offline: he may have been online when the server ended. */
export function addMissingFields(player: Player): void {
  const fresh = newPlayer(player.playerId, player.serverId, player.offlineDt);
  change(player, { ...fresh, ...player, holdings: { ...fresh.holdings, ...player.holdings } });
  markOffline(player);
}

/**
 * Declares a family's data of each player. `fresh` gives the initial values, also of fields that older saves lack: `const record =
 * records("TouchGold", () => ({ times: 0 }))`, then `record(player).times++`.
 */
export function records<T extends object>(family: string, fresh: () => T): (player: Player) => T {
  const whole = new WeakSet<T>();
  return ({ records }) => {
    noteChange(records, family);
    readFamilies?.add(family);
    const known = (records[family] ??= {}) as T;
    if (!whole.has(known)) {
      whole.add(known);
      const first = fresh();
      for (const key in first) if (!(key in known)) known[key] = first[key];
    }
    return noteForUndo(known);
  };
}

/** Families whose records the running `make` of `remembered` has read. */
let readFamilies: Set<string> | undefined;

/** Holdings that change all the time. Nothing `remembered` may depend on them. */
const PURSE = ["exp", "exps", "items", "money", "spent"];
const isAlike = (one: Fields, other: Fields): boolean =>
  Object.keys({ ...one, ...other }).every((name) => PURSE.includes(name) || one[name] === other[name]);

/** Caches what `make` computes from a player's holdings and records, until one of those that it read changes. */
export function remembered<T>(make: (player: Player) => T): (player: Player) => T {
  const known = new WeakMap<Player, { holdings: Player["holdings"]; families: Set<string>; text: string; made: T }>();
  return (player) => {
    const { holdings, records } = player;
    const textOf = (families: Set<string>): string => JSON.stringify(Array.from(families, (family) => records[family]));
    const outer = readFamilies;
    let last = known.get(player);
    if (!last || !isAlike(holdings as Fields, last.holdings as Fields) || last.text !== textOf(last.families)) {
      const families = (readFamilies = new Set());
      try {
        const made = make(player);
        known.set(player, (last = { holdings, families, text: textOf(families), made }));
      } finally {
        readFamilies = outer;
      }
    }
    for (const family of last.families) outer?.add(family);
    return last.made;
  };
}

/** Changes what a player holds. Unchanged parts remain the same objects. */
export function changeHoldings(player: Player, other: Partial<Player["holdings"]>): void {
  const before = player.holdings as Fields;
  const changed = Object.entries(other).filter(([name, held]) => !isDeepStrictEqual(held, before[name]));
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
