import { State } from "@/extension/basecore/state";
import { onceTranslated, prefabText } from "@/extension/language/prefabText";
import { LangCodeLO, LangConfigLO, LangPrefabLO } from "../language";
import { configText } from "../table/columns";
import type { BundleHeader } from "./layout";
import { TableParser } from "./TableParser";

const version = new State(() => 0);
/** Callbacks that wait until the tables are loaded. */
const waiting = new State(() => new Set<() => void>());

/** Parses the language tables and translates source texts. Texts without a translation stay as they are. */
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

  /** Calls back once the tables are loaded, or never if they already are. Returns a function that stops waiting. */
  static onceLoaded(callback: () => void): () => void {
    if (!version.value) waiting.value.add(callback);
    return () => void waiting.value.delete(callback);
  }

  protected readonly tables = [LangConfigLO, LangPrefabLO, LangCodeLO];

  protected done(header: BundleHeader): void {
    version.value = header.version;
    const callbacks = [...waiting.value];
    waiting.reset();
    for (const callback of callbacks) callback();
  }
}

configText.fill(LangParser.getConfig);
prefabText.fill(LangParser.getPrefab);
onceTranslated.fill(LangParser.onceLoaded);
