import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { MagicalModule } from "./MagicalModule";

/** A trained treasure to look at its screens with. */
export const demoTreasure = (): { magicalInfo: Magical } => ({
  magicalInfo: MagicalModule.Ins.wearable.find(({ starLevel }) => starLevel === 1)!,
});
