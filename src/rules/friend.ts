import { FriendCansLO } from "@/config/friend";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { CanInfo_Friend_S2C } from "@/proxy/proto/FriendProto";
import type { Recovery } from "./energy";
import { constant, type Rows } from "./rows";

/** Returns how the energy for homelands regenerates. */
export const powerRecovery = (rows: Rows): Recovery => ({
  limit: constant<number>("FriendPowerMax", rows) ?? 0,
  interval: constant<number>("FriendRecoverPowerCD", rows) ?? 1,
});

export enum DishState {
  None,
  Making,
  Free,
  /** A player is waiting for it to be ready, and can lose it to another until then. */
  Occupied,
  Ready,
}

export function dishState({ level, playerId, openDt = 0, refreshDt = 0 }: Fill<CanInfo_Friend_S2C> = {}, now: number): DishState {
  if (!level) return DishState.None;
  if (now < refreshDt) return DishState.Making;
  if (!playerId) return DishState.Free;
  return now < openDt ? DishState.Occupied : DishState.Ready;
}

/** Returns when the next free draw of recommendations is available. */
export const nextFreeDraw = (last: number, rows: Rows): number => last + (constant<number>("FriendFreeRefreshInterval", rows) ?? 0);

/** Dishes that a player can hold at a time. */
export const MAX_DISHES = 3;

export const dishSeconds = (level: number, rows: Rows): number => Number(rows(FriendCansLO).get(level)?.openDts ?? 0);

/** Returns the price of opening a dish early, which falls with the remaining time. */
export function openingCosts({ level = 0, openDt = 0 }: Fill<CanInfo_Friend_S2C>, now: number, rows: Rows): Triple[] {
  const price = Number(rows(FriendCansLO).get(level)?.quickCap ?? 0);
  const left = openDt - now;
  return left > 0 ? [[1, 1, Math.max(Math.ceil((price * left) / dishSeconds(level, rows)), 1)]] : [];
}

/** Returns the feature whose line-up attacks and defends dishes of a level. */
export const lineUpOfDish = (level: number): Feature => Feature.CaptureCan1 + level - 1;
