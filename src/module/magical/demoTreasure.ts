import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { MagicalModule } from "./MagicalModule";

/** A trained treasure for demos. */
export function demoTreasure(): { magicalInfo: Magical } {
  const { wearable } = MagicalModule.Ins;
  return { magicalInfo: (wearable.find(({ starLevel }) => starLevel === 1) ?? wearable[0])! };
}
