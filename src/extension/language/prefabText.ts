import { port } from "../basecore/port";

/** Returns a prefab's text in the player's language. The language tables fill this. */
export const prefabText = port((source: string): string => source);

/** Calls back once the language tables have loaded, unless they already have. Returns a function that stops waiting. */
export const onceTranslated = port((_callback: () => void): (() => void) => () => {});
