import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import type { FishByType } from "./FishTankFishSwimCmpVo";

export interface FishTankMainViewVo {
  heroUuid: string;
  /** Id of a numbered team. Its heroes have the fish of their own tanks. */
  teamId?: number;
  /** Content of another player's tank, which is read-only. */
  showFishInfos?: { level?: number; fishInfo: FishByType };
}

/** A slot of a tank. */
export interface FishTankFishItemVo extends Pick<FishTankMainViewVo, "heroUuid" | "teamId"> {
  /** From 1. */
  pos: number;
  /** Whether the slot never unlocks. */
  isNull: boolean;
  /** Tank level that unlocks the slot. */
  unlockLevel?: number;
  fishType: number;
  breederAttrValue: number;
  justShowFish: boolean;
  showFishTankLevel: number;
  showFish?: Fish;
}

export interface FishTankChangeFishViewVo {
  heroUuid: string;
  fishType: number;
  pos: number;
}
