import { inLanguage, LANGUAGES, languageOf } from "../languages";
import smallTalk from "../resident/smallTalk.json";

const RUDE = /笨蛋|傻瓜|蠢[货貨]|滚开|滾開|\b(?:idiot|stupid|moron|shut up)\b/giu;

/** Codes that the client sends for a translation's language. */
const CODES: Readonly<Record<string, string>> = { zh_cn: "cn", zh_tw: "tw" };

/** Returns "TRUE" for a clean text, otherwise the text with its rude words masked. */
export function checkWords(text: string): string {
  const clean = text.replace(RUDE, (word) => "*".repeat(word.length));
  return clean === text ? "TRUE" : clean;
}

/** Translates a resident's phrase and keeps the emoji code at its end. Returns "" for any other text. */
export function translate(text: string, to: string): string {
  const [_text, words, face] = /^(.*?)(\s*\/\d\d)?$/s.exec(text)!;
  const phrase = [...smallTalk.says, ...smallTalk.answers].find((translations) => translations.slice(0, LANGUAGES.length).includes(words!));
  const translation = phrase && inLanguage(phrase, languageOf(CODES[to]));
  return translation && translation !== words ? translation + (face ?? "") : "";
}
