import type { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";

/** Fish by type and slot. */
export type FishByType = Dictionary<number, Dictionary<number, Fish>>;

export interface FishTankFishSwimCmpVo {
  /** The hero whose tank it is. */
  heroUuid?: string;
  /** Shown instead of the hero's fish. */
  showFish?: FishByType;
  fishScale?: number;
}
