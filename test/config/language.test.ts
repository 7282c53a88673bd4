import { expect, test } from "vitest";
import { LangCodeLO, LangConfigLO, LangPrefabLO } from "@/config/language";
import { mainTables } from "@/config/mainTables";
import { LangParser } from "@/config/parser/LangParser";
import { ConstLO, ErrorCodeLO } from "@/config/preload";
import { int, lang, table } from "@/config/table";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n, setGetCodeFun } from "@/extension/language/i18n";
import { BinaryReader } from "@/extension/stream/BinaryReader";
import { BinaryWriter } from "@/extension/stream/BinaryWriter";
import { LanguageType } from "@/extension/language/LanguageType";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { SettingModule } from "@/module/setting/SettingModule";
import { nameOf, packBundle, rowsOf } from "../../tools/tables/bundle";
import { readData } from "../../tools/tables/data";
import { codeTexts, collectTexts, readTranslations, traditional, translator } from "../../tools/tables/texts";
import { show } from "../support/scene";
import { simplifiedTexts } from "../support/simplified";

class DogLO extends table({ id: int, name: lang }) {}

/** Rows as a bundle hands them out, to be parsed on first use. */
function handOut(): void {
  const rows = new BinaryWriter();
  ["柴犬", "柯基", ""].forEach((name, i) => {
    rows.writeInt(i);
    rows.writeString(name);
  });
  DogLO.init(new BinaryReader(rows.sourceBuffer), rows.length, 3);
}

function loadLanguage(): void {
  const texts = { LangConfigLO: ["柴犬", "Shiba"], LangPrefabLO: ["开始", "Start"], LangCodeLO: ["第{0}关", "Stage {0}"] };
  const files = Object.entries(texts).map(([name, [source, text]]) => ({
    file: name, table: name, columns: [], rows: [{ file: name, line: 2, cells: { source: source!, text: text! } }],
  }));
  new LangParser().parse(new BinaryReader(packBundle([LangConfigLO, LangPrefabLO, LangCodeLO], files, { branch: "trunk", version: 3 })));
  UpdateMgr.Ins.onUpdate(0);
}

test("without language tables every text stands as written", () => {
  handOut();
  expect([DogLO.get(0)!.name, DogLO.get(2)!.name, LangParser.getPrefab("开始"), LangParser.getCode("第{0}关"), LangParser.version]).toEqual([
    "柴犬", "", "开始", "第{0}关", 0,
  ]);
});

test("with them a table read much later speaks the language, and a text they lack stays", () => {
  handOut();
  loadLanguage();
  setGetCodeFun(LangParser.getCode);
  expect([DogLO.get(0)!.name, DogLO.get(1)!.name, DogLO.get(2)!.name]).toEqual(["Shiba", "柯基", ""]);
  expect([LangParser.getPrefab("开始"), i18n`第${7}关`, i18n("任务")]).toEqual(["Start", "Stage 7", "任务"]);
});

test("a label made before the language tables takes the language once they are there", () => {
  SettingModule.Ins.language = LanguageType.English;
  const scene = show({
    children: { tip: { GameLabel: { string: "开始" } }, name: { GameLabel: { string: "开始" } }, gone: { GameLabel: { string: "开始" } } },
  });
  const label = (name: string) => scene.find(name)!.getComponent(GameLabel)!;
  const gone = label("gone");
  gone.node.destroy();
  label("name").string = "小明";
  loadLanguage();
  expect([label("tip").string, label("name").string, gone.string]).toEqual(["Start", "小明", "开始"]);
});

test("texts are collected from code as i18n asks for them", () => {
  const code = "const a = { label: '邮件' }; i18n`通关第${f(x)}关，还差${n}关`; i18n('背包', a); this.logError('坏了'); throw new Error('坏'); // 注释";
  expect(codeTexts(code)).toEqual(["邮件", "通关第{0}关，还差{1}关", "背包"]);
});

test("a text has each language that its row has, for all its numbers", () => {
  const translate = translator([{ source: "第{0}关", en: "Stage {0}", tw: "", es: "Fase {0}" }]);
  expect(translate("第7关")).toEqual({ en: "Stage 7", tw: "第7關", es: "Fase 7" });
});

test("what stands around a value is the original's in code, and the proofread one in English", () => {
  const { code } = collectTexts();
  const english = readTranslations();
  const pairs = [["lv.{0}", "Lv.{0}"], ["{0}X{1}", "{0} x{1}"], ["{0}({1}/4)", "{0} ({1}/4)"], ["{0}({1})", "{0} ({1})"]];
  expect(pairs.map(([text]) => [code.has(text!) && text, english(text!)?.en])).toEqual(pairs);
});

test("all that players read has its English", () => {
  const english = readTranslations();
  // The map's editor and what goes to the log speak to developers.
  const unread = /mapEditor|SocketMgr|FortressTips/;
  const texts = Object.values(collectTexts()).flatMap((found) => [...found]);
  expect(texts.filter(([text, file]) => !unread.test(file) && !english(text)?.en)).toEqual([]);
});

test("tables have their Chinese in columns that are translated", () => {
  // Activities' names, which have a table of their own, notes, and a tab that a hint points to.
  const others = ["ConstLO constValue", "ActivityImgLO des", "ActivityLangLO key", "GuideStepLO target"];
  const files = readData();
  const chinese = [ConstLO, ErrorCodeLO, ...mainTables].flatMap((one) => {
    const columns = Object.entries(one.columns).filter(([, { kind }]) => kind !== "lang" && kind !== "shown");
    const found = columns.filter(([name]) => rowsOf(one, files).some(({ cells }) => /\p{Script=Han}/u.test(cells[name] ?? "")));
    return found.map(([name]) => `${nameOf(one)} ${name}`);
  });
  expect(chinese.filter((column) => !others.includes(column)), "declare these as lang, or as shown if screens translate them").toEqual([]);
});

test("a text with a number goes by the translation for all numbers, unless it has its own", () => {
  const english = readTranslations();
  expect(["在商店购买1次", "在商店购买15次"].map((text) => english(text)?.en)).toEqual(["Buy something in a shop", "Buy 15 things in shops"]);
});

test.each([
  ["布 阵", "佈 陣"],
  ["注销账号", "刪除帳號"],
  ["敲晕地鼠，引出鼠后", "敲暈地鼠，引出鼠后"],
  ["确定前往该新服参与回归福利活动吗？", "確定前往該新服參與回歸福利活動嗎？"],
])("who reads traditional Chinese reads %s as %s", (text, shown) => expect(traditional(text)).toBe(shown));

test("the scan of all screens finds what still stands in simplified Chinese, and takes no sign that both have for it", () => {
  const texts = ["开始", "任务 3/5", "鼠后在沙海裡", "佈陣", "週末"];
  show({ children: Object.fromEntries(texts.map((string, i) => [i, { GameLabel: { string } }])) });
  expect(simplifiedTexts()).toEqual(["开始", "任务 3/5"]);
});
