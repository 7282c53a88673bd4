import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { MagicalModule } from "./MagicalModule";

/** A trained treasure to look at its screens with. */
export function demoTreasure(): { magicalInfo: Magical } {
  const { wearable } = MagicalModule.Ins;
  const magicalInfo = wearable.find(({ starLevel }) => starLevel === 1) ?? wearable[0];
  if (!magicalInfo) throw new Error("the player has no treasure to look at");
  return { magicalInfo };
}
