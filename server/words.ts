const RUDE = /笨蛋|傻瓜|蠢货|滚开|\b(?:idiot|stupid|moron|shut up)\b/giu;

/** "TRUE" for what may be said as it stands, or what may be said in its place. */
export function checkWords(text: string): string {
  const clean = text.replace(RUDE, (word) => "*".repeat(word.length));
  return clean === text ? "TRUE" : clean;
}
