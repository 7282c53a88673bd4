import type { Triple } from "@/config/table";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EntityDataLoader } from "./entites/EntityDataLoader";

/** What a skin, a title or a vehicle is to the player, in the order of the lists. */
export enum SummonerSkinState {
  /** It can be paid for. */
  canActive,
  weared,
  /** Owned. */
  actived,
  unActive,
}

/** For a collection that is only looked at. */
export const shownOnly = (state: SummonerSkinState): SummonerSkinState =>
  state === SummonerSkinState.canActive ? SummonerSkinState.unActive : state;

/** What has no price can't be bought. */
export const canAfford = (costs: readonly Triple[]): boolean => costs.length > 0 && EntityDataLoader.Ins.checkEnough(costs);

/** It can be had, and isn't merely for sale: a red dot tells so. */
export const isWaiting = (costs: readonly Triple[]): boolean =>
  canAfford(costs) && costs.every(([type]) => type !== Number(Entity.EEntityTypeMoney));
