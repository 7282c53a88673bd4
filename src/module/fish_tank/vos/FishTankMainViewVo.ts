import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import type { ShownFish } from "./FishTankFishSwimCmpVo";

export interface FishTankMainViewVo {
  heroUuid: string;
  /** A numbered team, whose heroes have the fish of their own tanks. */
  teamId?: number;
  /** To be looked at only. */
  showFishInfos?: { level?: number; fishInfo: ShownFish };
}

/** A slot of a tank. */
export interface FishTankFishItemVo extends Pick<FishTankMainViewVo, "heroUuid" | "teamId"> {
  /** From 1. */
  pos: number;
  /** It never opens. */
  isNull: boolean;
  /** The level that opens it, if one does. */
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
