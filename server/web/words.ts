import { inLanguage, LANGUAGES, languageOf } from "../languages";
import smallTalk from "../resident/smallTalk.json";

const RUDE = /笨蛋|傻瓜|蠢[货貨]|滚开|滾開|\b(?:idiot|stupid|moron|shut up)\b/giu;

/** As the client names them to whoever translates. */
const CODES: Readonly<Record<string, string>> = { zh_cn: "cn", zh_tw: "tw" };

/** "TRUE" for what may be said as it stands, or what may be said in its place. */
export function checkWords(text: string): string {
  const clean = text.replace(RUDE, (word) => "*".repeat(word.length));
  return clean === text ? "TRUE" : clean;
}

/** What residents say, in another language, with the face at its end; "" for anything else. */
export function translate(text: string, to: string): string {
  const [, words, face] = /^(.*?)(\s*\/\d\d)?$/s.exec(text)!;
  const phrase = [...smallTalk.says, ...smallTalk.answers].find((known) => known.slice(0, LANGUAGES.length).includes(words!));
  const known = phrase && inLanguage(phrase, languageOf(CODES[to]));
  return known && known !== words ? known + (face ?? "") : "";
}
