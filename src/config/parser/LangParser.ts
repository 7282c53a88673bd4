import { State } from "@/extension/basecore/state";
import { onceTranslated, prefabText } from "@/extension/language/prefabText";
import { LangCodeLO, LangConfigLO, LangPrefabLO } from "../language";
import { configText } from "../table/columns";
import type { BundleHeader } from "./layout";
import { TableParser } from "./TableParser";

const version = new State(() => 0);
const waiting = new State(() => new Set<() => void>());

/** Parses the language tables and gives source texts in the player's language; a text without translation stays as it is. */
export class LangParser extends TableParser {
  static get version(): number {
    return version.value;
  }

  static getConfig(source: string): string {
    return LangConfigLO.get(source)?.text || source;
  }

  static getPrefab(source: string): string {
    return LangPrefabLO.get(source)?.text || source;
  }

  static getCode(source: string): string {
    return LangCodeLO.get(source)?.text || source;
  }

  /** Calls back when the tables arrive, for texts already on screen; never when they are there. Answers how to stop waiting. */
  static onceLoaded(callback: () => void): () => void {
    if (!version.value) waiting.value.add(callback);
    return () => void waiting.value.delete(callback);
  }

  protected readonly tables = [LangConfigLO, LangPrefabLO, LangCodeLO];

  protected done(read: BundleHeader): void {
    version.value = read.version;
    const callbacks = [...waiting.value];
    waiting.reset();
    for (const callback of callbacks) callback();
  }
}

configText.fill(LangParser.getConfig);
prefabText.fill(LangParser.getPrefab);
onceTranslated.fill(LangParser.onceLoaded);
