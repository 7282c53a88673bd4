import { FriendCansLO } from "@/config/friend";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { CanInfo_Friend_S2C } from "@/proxy/proto/FriendProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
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
  const remainingSeconds = openDt - now;
  if (remainingSeconds <= 0) return [];
  const fullPrice = Number(rows(FriendCansLO).get(level)?.quickCap ?? 0);
  const price = Math.max(Math.ceil((fullPrice * remainingSeconds) / dishSeconds(level, rows)), 1);
  return [[Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond, price]];
}

/** Returns the feature whose line-up attacks and defends dishes of a level. */
export const lineUpOfDish = (level: number): Feature => Feature.CaptureCan1 + level - 1;
