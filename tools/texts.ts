// Lists the Chinese texts of code, prefabs and tables without English. "add" adds empty rows for them to texts/, "add 中文 English …"
// adds translations; both remove unused rows. {0} in a text stands for any number.
// "tw 中文 …" prints texts in traditional Chinese, for those that the server keeps in both forms.
import { readFileSync } from "node:fs";
import { parse } from "csv-parse/sync";
import { Advice } from "./Advice";
import { list, save } from "./files";
import { collectTexts, readTranslations, traditional, withoutNumbers } from "./tables/texts";

const quoted = (text: string): string => `"${text.replaceAll('"', '""')}"`;
const featureOf = (file: string): string => /^(?:data|assets|src\/module)\/([^/]+)\//.exec(file)?.[1] ?? "core";

function write(text: string, en: string, origin: string): void {
  const waiting = [quoted(text), text].map((cell) => `\n${cell},,`);
  const row = `${quoted(text)},${en && quoted(en)},`;
  for (const file of list("texts")) {
    const rows = readFileSync(file, "utf8");
    const known = waiting.find((start) => rows.includes(start));
    if (known) return save(file, rows.replace(known, () => `\n${row}`));
  }
  const named = `texts/${featureOf(origin)}.csv`;
  // File names are case-insensitive on some systems.
  const target = list("texts").find((file) => file.toLowerCase() === named.toLowerCase());
  save(target ?? named, `${target ? readFileSync(target, "utf8") : "source,en,tw\n"}${row}\n`);
}

/** Removes rows of unused texts, and duplicates except for the last one, which is the one in use. */
function tidy(said: ReadonlySet<string>): void {
  const served = new Set<string>();
  for (const file of list("texts").reverse()) {
    const rows = readFileSync(file, "utf8");
    const all = parse(rows, { raw: true, skip_empty_lines: true }) as unknown as { raw: string; record: [string] }[];
    const left = all.slice(1).reverse().filter(({ record: [text] }) => said.has(text) && !served.has(text) && served.add(text));
    const kept = [all[0]!, ...left.reverse()].map(({ raw }) => raw).join("");
    if (kept !== rows) save(file, kept);
  }
}

export default function texts([command, ...given]: string[]): void {
  if (command === "tw") return given.forEach((text) => console.log(traditional(text)));
  const known = readTranslations();
  const all = new Map(Object.values(collectTexts()).flatMap((found) => [...found]));
  const missing = new Map([...all].filter(([text]) => !known(text)?.en));
  const pairs = given.map((text) => text.replaceAll("\\n", "\n"));
  for (let i = 0; i < pairs.length; i += 2) {
    const [text, en] = pairs.slice(i) as [string, string?];
    const said = [...all.keys()].filter((one) => [one, withoutNumbers(one)].includes(text));
    const origin = said.map((one) => missing.get(one)).find(Boolean);
    const advice = !en ? "say it in English, too" : !said.length ? "nothing says that" : "that has its English already";
    if (!origin || !en) throw new Advice(`${text}: ${advice}`);
    write(text, en, origin);
    for (const one of said) missing.delete(one);
  }
  for (const [text, file] of missing) console.log(`${file}: ${JSON.stringify(text)}`);
  console.log(`${all.size} texts, ${missing.size} without English`);
  if (command !== "add") return;
  if (!pairs.length) for (const [text, file] of missing) if (!known(text)) write(text, "", file);
  tidy(new Set([...all.keys()].flatMap((text) => [text, withoutNumbers(text)])));
}
