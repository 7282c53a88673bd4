import { readFileSync } from "node:fs";
import { parse } from "csv-parse/sync";
import { Converter, CustomConverter } from "opencc-js/cn2t";
import { parseSync, visitorKeys } from "oxc-parser";
import { ActivityImgLO } from "@/config/activity";
import { mainTables } from "@/config/mainTables";
import { ConstLO, ErrorCodeLO } from "@/config/preload";
import { list } from "../files";
import { rowsOf } from "./bundle";
import { readData } from "./data";

/** Table in which the game looks a text up. */
export type Origin = "config" | "prefab" | "code";

/** Chinese texts by origin, each with its source file. */
export type Texts = Record<Origin, Map<string, string>>;

/** A text in English, traditional Chinese, and other languages that have a column in `texts/`. */
export interface Translation {
  en: string;
  tw: string;
  [language: string]: string;
}

type Ast = { type: string } & Record<string, unknown>;

/** The demo account's letters. */
const DEMO_MAILS = "data/demo/mail.json";
const convert = Converter({ from: "cn", to: "twp" });
/** Corrections of the converter for players in Taiwan: regional words, and characters that it gets wrong. */
const wording = CustomConverter(
  `繫結=綁定 賬=帳 高階=高級 登出賬號=刪除帳號 重新整理=刷新 許可權=權限 稽核=審核 佇列=隊伍 型別=類型 溢位=溢出 點選=點擊 點贊=按讚 鏈接=連結
  指標停=指針停 完成專案=完成項目 份支援=份支持 新增=添加 檢視=查看 郵箱=信箱 “=「 ”=」 釐米=公分 印度尼西亞=印尼 打call=應援 除錯階段=調試階段
  通過郵件=透過郵件 通過點選=透過點擊 通過主介=透過主介 通過日常=透過日常 通過活動=透過活動 通過以下=透過以下
  周卡=週卡 周結算=週結算 周活躍=週活躍 周禮包=週禮包 持續四周=持續四週 前四周=前四週 }周=}週 迴歸=回歸 迴流=回流 熒光=螢光 加鍾=加鐘 出徵狗將=出征狗將 隊長髮起=隊長發起
  遊起來=游起來 海里=海裡 八格里=八格裡 副本里=副本裡 戴錶情=戴表情 最多隻能=最多只能 系圍巾=繫圍巾 鼠後=鼠后 燈後=燈后 喂=餵 喂，=喂，
  臺=台 倒計時=倒數 舉報=檢舉 拉黑=封鎖 關注=追蹤 拼團=團購 平局=平手 半決賽=準決賽 運營=營運 月度=每月 自定義=自訂 文本最大=文字最多 手機號=手機號碼 手機號碼=手機號碼
  知道新訊息=知道新消息 小貼士=小提示 洗髮水=洗髮精 抓娃娃=夾娃娃 悠悠球=溜溜球 蹦迪=熱舞 迪斯科=迪斯可 紅薯=地瓜 金槍魚=鮪魚 浮漂=浮標 魚護=魚簍 比格=米格魯
  高昇=高升 扇扇=搧搧 代金劵=代金券 使用者協議=使用者條款 隱私協議=隱私權政策`
    .split(/\s+/).map((pair) => pair.split("=") as [string, string]),
);
/** Matches texts to translate: Chinese, and punctuation or letters around a value, which also differ by language. */
const translatable = /[\p{Script=Han}：，、（]|[^$]\{0\}|\{0\}./u;
/** Source files whose texts players never see, such as reports, or that have their own translations. */
const hiddenFiles = /^src\/(core\/(nodeRecord|manager\/RGMgr)|module\/rg)\//;
const logs = /^(log|logWarning|logError|warn|error|Error)$/;

export function collectTexts(): Texts {
  const texts: Texts = { config: new Map(), prefab: new Map(), code: new Map() };
  const addText = (origin: Origin, text: string, file: string): void => {
    if (translatable.test(text) && !texts[origin].has(text)) texts[origin].set(text, file);
  };
  const addTextsOfJson = (origin: Origin, file: string): void => {
    JSON.parse(readFileSync(file, "utf8"), (_name, value: unknown) => {
      if (typeof value === "string") addText(origin, value, file);
    });
  };

  const files = readData();
  for (const table of [ConstLO, ErrorCodeLO, ...mainTables]) {
    for (const [name, { kind }] of Object.entries(table.columns)) {
      if (kind !== "lang" && kind !== "shown") continue;
      for (const { cells, file } of rowsOf(table, files)) addText(kind === "lang" ? "config" : "code", cells[name] ?? "", file);
    }
  }
  // The platform uses activities' titles as names of goods.
  for (const { cells, file } of rowsOf(ActivityImgLO, files)) addText("code", cells.des_title ?? "", file);
  for (const file of list("assets").filter((name) => name.endsWith(".json"))) addTextsOfJson("prefab", file);
  addTextsOfJson("code", DEMO_MAILS);
  for (const file of [...list("src"), ...list("server")].filter((name) => name.endsWith(".ts") && !hiddenFiles.test(name))) {
    for (const text of codeTexts(readFileSync(file, "utf8"))) addText("code", text, file);
  }
  return texts;
}

/** Returns the texts in TypeScript code as `i18n` looks them up, except for those in logs and errors. */
export function codeTexts(source: string): string[] {
  const texts: string[] = [];
  const mayHold = translatable.test(source) || source.includes("i18n`");
  if (mayHold) walk(parseSync("code.ts", source).program as unknown as Ast, (text) => texts.push(text));
  return texts.filter((text) => translatable.test(text));
}

function walk(node: Ast, addText: (text: string) => void): void {
  if (node.type === "Literal" && typeof node.value === "string") addText(node.value);
  if (node.type === "TaggedTemplateExpression" && (node.tag as Ast).name === "i18n") {
    const pieces = (node.quasi as unknown as { quasis: { value: { cooked: string } }[] }).quasis.map(({ value }) => value.cooked);
    addText(pieces.reduce((text, piece, i) => `${text}{${i - 1}}${piece}`));
  }
  if (node.type === "CallExpression" || node.type === "NewExpression") {
    const callee = node.callee as Ast;
    if (logs.test(String(callee.name ?? (callee.property as Ast | undefined)?.name))) return;
  }
  for (const key of visitorKeys[node.type] ?? []) {
    for (const child of [node[key]].flat() as (Ast | null)[]) if (child) walk(child, addText);
  }
}

/** Replaces numbers by {0}, {1} and so on, since one translation serves for all numbers. */
export function withoutNumbers(text: string): string {
  let i = 0;
  return text.replace(/\d+/g, () => `{${i++}}`);
}

/** Converts a text to traditional Chinese. Joins characters that are spaced out, as on buttons, for the conversion. */
export function traditional(text: string): string {
  const isApart = /^\p{Script=Han}(?: \p{Script=Han})+$/u.test(text);
  const words = wording(convert(isApart ? text.replaceAll(" ", "") : text));
  return isApart ? [...words].join(" ") : words;
}

/** Returns a function that translates a text, or its form without numbers. Traditional Chinese is converted where it's missing. */
export function translator(rows: readonly Translation[]): (text: string) => Translation | undefined {
  const known = new Map(rows.map(({ source, ...text }) => [source, { ...text, tw: text.tw || traditional(source!) } as Translation]));
  return (text) => {
    const exact = known.get(text);
    if (exact) return exact;
    const general = known.get(withoutNumbers(text));
    if (!general) return undefined;
    const numbers = text.match(/\d+/g) ?? [];
    const fill = (words: string): string => words.replace(/\{(\d+)\}/g, (_, i: string) => numbers[Number(i)]!);
    return Object.fromEntries(Object.entries(general).map(([language, words]) => [language, fill(words)])) as Translation;
  };
}

/** Reads the translations in `texts/`. Languages with few texts may leave their cells out. */
export function readTranslations(): ReturnType<typeof translator> {
  const options = { bom: true, columns: true, skip_empty_lines: true, relax_column_count_less: true } as const;
  return translator(list("texts").flatMap((file) => parse(readFileSync(file), options) as Translation[]));
}
