import { isDeepStrictEqual } from "node:util";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { markOffline } from "./absences";
import { change } from "./attempt";
import type { Fields } from "./difference";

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

/** Changes what a player holds. Unchanged parts remain the same objects. */
export function changeHoldings(player: Player, holdings: Partial<Player["holdings"]>): void {
  const before = player.holdings as Fields;
  const changed = Object.entries(holdings).filter(([name, value]) => !isDeepStrictEqual(value, before[name]));
  change(player, { holdings: { ...player.holdings, ...Object.fromEntries(changed) } });
}

/** The day of a player's life, counted from 1. */
export const dayOfLife = ({ createDt }: Player, now: number): number => (startOfServerDay(now) - startOfServerDay(createDt)) / DAY + 1;
