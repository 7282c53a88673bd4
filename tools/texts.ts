// Lists the Chinese texts of code, prefabs and tables that lack English; "add" gives them rows to fill in texts/.
import { existsSync, readFileSync } from "node:fs";
import { save } from "./files";
import { collectTexts, readTranslations } from "./tables/texts";

const quoted = (text: string): string => `"${text.replaceAll('"', '""')}"`;
const featureOf = (file: string): string => /^(?:data|assets|src\/module)\/([^/]+)\//.exec(file)?.[1] ?? "core";

export default function texts([command]: string[]): void {
  const known = readTranslations();
  const all = new Map(Object.values(collectTexts()).flatMap((found) => [...found]));
  const missing = [...all].filter(([text]) => !known.get(text)?.en);
  for (const [text, file] of missing) console.log(`${file}: ${JSON.stringify(text)}`);
  console.log(`${all.size} texts, ${missing.length} without English`);

  if (command !== "add") return;
  for (const [text, file] of missing) {
    const target = `texts/${featureOf(file)}.csv`;
    if (!known.has(text)) save(target, `${existsSync(target) ? readFileSync(target, "utf8") : "source,en,tw\n"}${quoted(text)},,\n`);
  }
}
