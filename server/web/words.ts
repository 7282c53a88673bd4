import smallTalk from "../resident/smallTalk.json";

const RUDE = /笨蛋|傻瓜|蠢货|滚开|\b(?:idiot|stupid|moron|shut up)\b/giu;

/** "TRUE" for what may be said as it stands, or what may be said in its place. */
export function checkWords(text: string): string {
  const clean = text.replace(RUDE, (word) => "*".repeat(word.length));
  return clean === text ? "TRUE" : clean;
}

/** What residents say, in the other language, with the face at its end; "" for anything else. */
export function translate(text: string, to: string): string {
  const [, words, face] = /^(.*?)(\s*\/\d\d)?$/s.exec(text)!;
  const [from, into] = to.startsWith("zh") ? [1, 0] : [0, 1];
  const known = [...smallTalk.says, ...smallTalk.answers].find((phrase) => phrase[from] === words)?.[into];
  return known ? known + (face ?? "") : "";
}
