import { LangCodeLO, LangConfigLO, LangPrefabLO } from "@/config/language";
import { Language_Config } from "@/core/utils/ZoneConfig";
import { store } from "@/extension/zlib/compress";
import { save } from "../files";
import { packBundle } from "../tables/bundle";
import { collectTexts, type Origin, readTranslations } from "../tables/texts";

export const inputs = ["texts", "data", "assets", "src", "server", "tools/tables"];

const tables = { LangConfigLO, LangPrefabLO, LangCodeLO };
const origins: [keyof typeof tables, Origin][] = [["LangConfigLO", "config"], ["LangPrefabLO", "prefab"], ["LangCodeLO", "code"]];

/** Packs a file with translations for each language. */
export default function packTexts(folder: string): void {
  const texts = collectTexts();
  const known = readTranslations();
  // What a language lacks stays English.
  for (const name of new Set(Object.values(Language_Config).flatMap(({ lanFile }) => lanFile || []))) {
    const language = name.slice("lang_".length);
    const files = origins.map(([table, origin]) => ({
      file: "texts",
      table,
      columns: [],
      rows: [...texts[origin].keys()].flatMap((source) => {
        const translation = known(source);
        const text = translation?.[language] || translation?.en;
        return text && text !== source ? [{ file: "texts", line: 0, cells: { source, text } }] : [];
      }),
    }));
    save(`${folder}/login/config/trunk/${name}.bin`, store(packBundle(Object.values(tables), files, { branch: "trunk", version: 1 })));
  }
}
