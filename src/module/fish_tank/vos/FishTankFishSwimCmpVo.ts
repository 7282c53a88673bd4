import type { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";

/** Fish by their kind and the slot that they have. */
export type ShownFish = Dictionary<number, Dictionary<number, Fish>>;

export interface FishTankFishSwimCmpVo {
  /** The hero whose tank it is. */
  heroUuid?: string;
  /** In place of a hero's. */
  showFish?: ShownFish;
  fishScale?: number;
}
