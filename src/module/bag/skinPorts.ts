import { port } from "@/extension/basecore/port";

/** Whether the player owns a skin. Implemented by the features that hold skins. */
export const skinPorts = { hero: port((_code: number) => false), summoner: port((_code: number) => false) };
