import { port } from "@/extension/basecore/port";

/** Whether the player owns a skin, for the features that keep them. */
export const skinPorts = { hero: port((_code: number) => false), summoner: port((_code: number) => false) };
