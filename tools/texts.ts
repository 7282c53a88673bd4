// Lists the Chinese texts of code, prefabs and tables without English, or with "es" those without Spanish. "add" adds empty rows for
// those without English to texts/, "add 中文 English …" adds translations; both remove unused rows. {0} in a text stands for any number.
// "tw 中文 …" prints texts in traditional Chinese, for those that the server keeps in both forms.
import { readFileSync } from "node:fs";
import { parse } from "csv-parse/sync";
import { Advice } from "./Advice";
import { list, save } from "./files";
import { collectTexts, readTranslations, traditional, withoutNumbers } from "./tables/texts";

const quoted = (text: string): string => `"${text.replaceAll('"', '""')}"`;
const featureOf = (file: string): string => /^(?:data|assets|src\/module)\/([^/]+)\//.exec(file)?.[1] ?? "core";

/** Fills in the text's empty row, or adds one to the file of the feature that it comes from. */
function write(text: string, en: string, origin: string): void {
  const row = `${quoted(text)},${en && quoted(en)},`;
  const emptyRows = [quoted(text), text].map((cell) => `\n${cell},,`);
  for (const file of list("texts")) {
    const rows = readFileSync(file, "utf8");
    const emptyRow = emptyRows.find((start) => rows.includes(start));
    if (emptyRow) return save(file, rows.replace(emptyRow, () => `\n${row}`));
  }
  const newFile = `texts/${featureOf(origin)}.csv`;
  // File names are case-insensitive on some systems.
  const existingFile = list("texts").find((file) => file.toLowerCase() === newFile.toLowerCase());
  const rows = existingFile ? readFileSync(existingFile, "utf8") : "source,en,tw\n";
  save(existingFile ?? newFile, `${rows}${row}\n`);
}

/** Removes rows of unused texts, and duplicates except for the last one, which is the one in use. */
function tidy(usedTexts: ReadonlySet<string>): void {
  const keptTexts = new Set<string>();
  for (const file of list("texts").reverse()) {
    const content = readFileSync(file, "utf8");
    const options = { raw: true, skip_empty_lines: true, relax_column_count_less: true } as const;
    const [header, ...rows] = parse(content, options) as unknown as { raw: string; record: [string] }[];
    const keptRows: string[] = [];
    for (const { raw, record: [text] } of rows.reverse()) {
      if (!usedTexts.has(text) || keptTexts.has(text)) continue;
      keptTexts.add(text);
      keptRows.unshift(raw);
    }
    const keptContent = [header!.raw, ...keptRows].join("");
    if (keptContent !== content) save(file, keptContent);
  }
}

export default function texts([command = "en", ...words]: string[]): void {
  if (command === "tw") return words.forEach((text) => console.log(traditional(text)));
  const translate = readTranslations();
  const origins = new Map(Object.values(collectTexts()).flatMap((textsOfOrigin) => [...textsOfOrigin]));
  const language = command === "add" ? "en" : command;
  const untranslated = new Map([...origins].filter(([text]) => !translate(text)?.[language]));
  const pairs = words.map((text) => text.replaceAll("\\n", "\n"));
  for (let i = 0; i < pairs.length; i += 2) {
    const [text, en] = pairs.slice(i) as [string, string?];
    if (!en) throw new Advice(`${text}: say it in English, too`);
    const matches = [...origins.keys()].filter((used) => used === text || withoutNumbers(used) === text);
    if (!matches.length) throw new Advice(`${text}: nothing says that`);
    const origin = matches.map((match) => untranslated.get(match)).find(Boolean);
    if (!origin) throw new Advice(`${text}: that has its English already`);
    write(text, en, origin);
    for (const match of matches) untranslated.delete(match);
  }
  for (const [text, file] of untranslated) console.log(`${file}: ${JSON.stringify(text)}`);
  console.log(`${origins.size} texts, ${untranslated.size} without ${language === "en" ? "English" : `"${language}"`}`);
  if (command !== "add") return;
  if (!pairs.length) {
    for (const [text, file] of untranslated) {
      if (!translate(text)) write(text, "", file);
    }
  }
  tidy(new Set([...origins.keys()].flatMap((text) => [text, withoutNumbers(text)])));
}
