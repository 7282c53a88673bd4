import { FriendCansLO } from "@/config/friend";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { CanInfo_Friend_S2C } from "@/proxy/proto/FriendProto";
import type { Recovery } from "./energy";
import { constant, type Rows } from "./rows";

/** How the energy for homelands comes back. */
export const powerTerms = (rows: Rows): Recovery => ({
  most: constant<number>("FriendPowerMax", rows) ?? 0,
  interval: constant<number>("FriendRecoverPowerCD", rows) ?? 1,
});

export enum DishState {
  None,
  Making,
  Free,
  /** Somebody waits for it to be ready, and can lose it meanwhile. */
  Occupied,
  Ready,
}

export function dishState({ level, playerId, openDt = 0, refreshDt = 0 }: Fill<CanInfo_Friend_S2C> = {}, now: number): DishState {
  if (!level) return DishState.None;
  if (now < refreshDt) return DishState.Making;
  if (!playerId) return DishState.Free;
  return now < openDt ? DishState.Occupied : DishState.Ready;
}

/** Until when a free draw of recommendations rests. */
export const nextFreeDraw = (last: number, rows: Rows): number => last + (constant<number>("FriendFreeRefreshInterval", rows) ?? 0);

/** No player can hold more. */
export const MOST_DISHES = 3;

export const dishSeconds = (level: number, rows: Rows): number => Number(rows(FriendCansLO).get(level)?.openDts ?? 0);

/** What it takes to have a dish before it's ready: less, the less is left. */
export function openingCosts({ level = 0, openDt = 0 }: Fill<CanInfo_Friend_S2C>, now: number, rows: Rows): Triple[] {
  const price = Number(rows(FriendCansLO).get(level)?.quickCap ?? 0);
  const left = openDt - now;
  return left > 0 ? [[1, 1, Math.max(Math.ceil((price * left) / dishSeconds(level, rows)), 1)]] : [];
}

/** The feature whose line-up takes and defends dishes of a level. */
export const lineUpOfDish = (level: number): Feature => Feature.CaptureCan1 + level - 1;
