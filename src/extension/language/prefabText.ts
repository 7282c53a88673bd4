import { port } from "../basecore/port";

/** A prefab's text in the player's language; the language tables answer. */
export const prefabText = port((source: string): string => source);

/** Calls back once the language tables have arrived, if they haven't yet; answers how to stop waiting. */
export const onceTranslated = port((_callback: () => void): (() => void) => () => {});
