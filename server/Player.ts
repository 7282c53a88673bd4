import { isDeepStrictEqual } from "node:util";
import { DAY, startOfServerDay, startOfServerWeek } from "@/rules/serverZone";
import { change, keep } from "./attempt";
import type { Fields } from "./difference";
import { note } from "./store";

/** What is kept of a hero; its strength follows: see `heroes.ts`. */
export interface Hero {
  uuid: string;
  code: number;
  level: number;
  sectionLevel?: number;
  awakeLevel?: number;
  /** Slot of the main team. */
  pos?: number;
  fosterLevel?: number;
  /** Points by place. */
  fosterAttr?: Record<number, number>;
  transformLevel?: number;
  transformBuffList?: number[];
  dermaCode?: number;
  /** What developers have added, by attribute. */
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
  /** An `expiredDt` of 0 never comes. */
  frames: { frameId: number; expiredDt: number }[];
}

type ReadOnly<T> = T extends object ? { readonly [K in keyof T]: ReadOnly<T[K]> } : T;

/** One role as the server keeps it. */
export interface Player {
  readonly playerId: number;
  readonly serverId: number;
  readonly createDt: number;
  name: string;
  /** When something last came from them. */
  heardDt: number;
  /** When they last left. */
  offlineDt: number;
  /** When they left and came back, for about a week. */
  absences: readonly (readonly [left: number, back: number])[];
  /** Changed by `settle` and `hold` alone. */
  readonly holdings: ReadOnly<Holdings>;
  /** What each family keeps of the player; see `records`. */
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

/** They have left when they were last heard. */
export const part = (player: Player): void => change(player, { offlineDt: player.heardDt });

/** Gives a player who was saved what has been added to players since. Whoever was there as the server ended has left then. */
export function complete(player: Player): void {
  const fresh = newPlayer(player.playerId, player.serverId, player.offlineDt);
  change(player, { ...fresh, ...player, holdings: { ...fresh.holdings, ...player.holdings } });
  part(player);
}

/**
 * What a family keeps of a player, made from `fresh` at first; later additions to that reach older players too:
 * `const record = records("TouchGold", () => ({ times: 0 }))`, then `record(player).times++`.
 */
export function records<T extends object>(family: string, fresh: () => T): (player: Player) => T {
  const whole = new WeakSet<T>();
  return ({ records }) => {
    note(records, family);
    asked?.add(family);
    const known = (records[family] ??= {}) as T;
    if (!whole.has(known)) {
      whole.add(known);
      const first = fresh();
      for (const key in first) if (!(key in known)) known[key] = first[key];
    }
    return keep(known);
  };
}

/** The families whose records are asked for while something is made of them. */
let asked: Set<string> | undefined;

/** What comes and goes all the time: nothing that is `remembered` follows from it. */
const PURSE = ["exp", "exps", "items", "money", "spent"];
const isAlike = (one: Fields, other: Fields): boolean =>
  Object.keys(one).every((name) => PURSE.includes(name) || one[name] === other[name]);

/** Makes something of a player's holdings and records, and anew only once any that it was made of has changed. */
export function remembered<T>(make: (player: Player) => T): (player: Player) => T {
  const known = new WeakMap<Player, { holdings: Player["holdings"]; families: Set<string>; text: string; made: T }>();
  return (player) => {
    const { holdings, records } = player;
    const textOf = (families: Set<string>): string => JSON.stringify(Array.from(families, (family) => records[family]));
    const outer = asked;
    let last = known.get(player);
    if (!last || !isAlike(holdings as Fields, last.holdings as Fields) || last.text !== textOf(last.families)) {
      const families = (asked = new Set());
      try {
        const made = make(player);
        known.set(player, (last = { holdings, families, text: textOf(families), made }));
      } finally {
        asked = outer;
      }
    }
    for (const family of last.families) outer?.add(family);
    return last.made;
  };
}

/** Changes what a player holds. What is still the same remains the same object. */
export function hold(player: Player, other: Partial<Player["holdings"]>): void {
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

/** A record of what holds for a day: on another one it begins anew with these values. */
export const ofDay = ofPeriod(startOfServerDay);
/** The same for a week; its `day` is the Monday. */
export const ofWeek = ofPeriod(startOfServerWeek);

/** How many days a player has been there; on the one on which they began, 1. */
export const dayOfLife = ({ createDt }: Player, now: number): number => (startOfServerDay(now) - startOfServerDay(createDt)) / DAY + 1;
