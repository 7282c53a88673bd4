import { inLanguage, type Language } from "../languages";
import words from "./pageWords.json";

/** Web pages that a publisher would host outside the game. */
const { pages: PAGES, opens } = words.outside;
type Page = keyof typeof PAGES;

/** Social pages of each region. */
const CHANNELS: Readonly<Record<string, readonly Page[]>> = {
  GAT: ["facebook"], KR: ["lounge", "kakao", "shared"], JA: ["twitter", "line", "shared"], SEA: ["facebook", "fansVietnam"],
  EN: ["facebook", "twitter", "youtube", "vk", "shared"],
};

/** Addresses of the outside pages. The client appends the player's token to the forum's. */
export function outsidePages(url: string, zone = ""): Partial<Record<Page, string>> {
  const names: Page[] = ["forum", "payment", "help", "live", ...(CHANNELS[zone] ?? [])];
  const addresses = names.map((name) => [name, `${url}/pages/${name}${name === "forum" ? "?oauth_token=" : ""}`]);
  return { ...Object.fromEntries(addresses), questionnaire: url };
}

/** Returns a plain page that says where the link would lead. */
export function outsidePage(path: string, language: Language): string | undefined {
  const [_path, name = ""] = /^\/pages\/(\w+)$/.exec(path) ?? [];
  if (!Object.hasOwn(PAGES, name)) return undefined;
  const page = inLanguage(PAGES[name as Page], language);
  const title = page.replace(/^./, (first) => first.toUpperCase());
  return `<!doctype html><html lang="${inLanguage(words.lang, language)}"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><title>${title}</title>
<body style="margin:20vh 24px;font:20px sans-serif;text-align:center">
<h1>${title}</h1><p>${inLanguage(opens, language).replace("{0}", page)}</p>`;
}
