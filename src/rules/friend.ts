import type { Fill } from "@/extension/socket/fields";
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
