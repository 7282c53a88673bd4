import { port } from "@/extension/basecore/port";

/** Whether the player owns a skin. Implemented by the features that hold skins. */
export const skinPorts = { hasHeroSkin: port((_code: number) => false), hasSummonerSkin: port((_code: number) => false) };
