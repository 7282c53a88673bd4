/** What stands outside the game at a publisher's, in Chinese and in English. */
const PAGES = {
  forum: ["论坛", "forum"], payment: ["充值中心", "payment page"], help: ["客服中心", "help centre"], live: ["直播间", "live stream"],
  ranking: ["战力排行榜", "ranking"],
  shared: ["分享页", "page for friends"], facebook: ["Facebook主页", "Facebook page"], fansVietnam: ["越南粉丝专页", "Vietnamese fan page"],
  twitter: ["Twitter主页", "Twitter account"], youtube: ["Youtube频道", "YouTube channel"], vk: ["VK主页", "VK page"],
  lounge: ["Lounge", "lounge"], kakao: ["Kakao频道", "Kakao channel"],
} as const;
type Page = keyof typeof PAGES;

/** Where players of a region follow the game, and what they share. */
const CHANNELS: Readonly<Record<string, readonly Page[]>> = {
  GAT: ["facebook"], KR: ["lounge", "kakao", "shared"], JA: ["twitter", "shared"], SEA: ["facebook", "fansVietnam"],
  EN: ["facebook", "twitter", "youtube", "vk", "shared"],
};

/** Where links of the game lead to; the forum's takes the player's token behind its last sign. */
export function outsidePages(url: string, zone = ""): Partial<Record<Page, string>> {
  const all: Page[] = ["forum", "payment", "help", "live", ...(CHANNELS[zone] ?? [])];
  const pages = all.map((name) => [name, `${url}/pages/${name}${name === "forum" ? "?oauth_token=" : ""}`]);
  return { ...Object.fromEntries(pages), questionnaire: url };
}

/** One plain page, which says what a link leads to. */
export function outsidePage(path: string): string | undefined {
  const [, name = ""] = /^\/pages\/(\w+)$/.exec(path) ?? [];
  if (!Object.hasOwn(PAGES, name)) return undefined;
  const [chinese, english] = PAGES[name as Page];
  return `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${chinese}</title>
<body style="margin:20vh 24px;font:20px sans-serif;text-align:center">
<h1>${chinese}</h1><p>这里会打开发行商的${chinese}。</p><p>The publisher's ${english} opens here.</p>`;
}
