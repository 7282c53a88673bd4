import type { Triple } from "@/config/table";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EntityDataLoader } from "./entites/EntityDataLoader";

/** State of a skin, title or vehicle, in sorting order. */
export enum SummonerSkinState {
  /** The player can afford it. */
  canActive,
  weared,
  /** Owned. */
  actived,
  unActive,
}

/** Returns the state where nothing can be bought. */
export const shownOnly = (state: SummonerSkinState): SummonerSkinState =>
  state === SummonerSkinState.canActive ? SummonerSkinState.unActive : state;

/** Whether the player can pay. Things without a price aren't for sale. */
export const canAfford = (costs: readonly Triple[]): boolean => costs.length > 0 && EntityDataLoader.Ins.checkEnough(costs);

/** Whether a red dot shows: it's affordable, and costs no currency. */
export const canUnlock = (costs: readonly Triple[]): boolean =>
  canAfford(costs) && costs.every(([type]) => type !== Number(Entity.EEntityTypeMoney));
