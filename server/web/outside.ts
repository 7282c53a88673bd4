/** What stands outside the game at a publisher's, in Chinese and in English. */
const PAGES = {
  forum: ["论坛", "forum"], payment: ["充值中心", "payment page"], help: ["客服中心", "help centre"], live: ["直播间", "live stream"],
} as const;

/** Where links of the game lead to; the forum's takes the player's token behind its last sign. */
export const outsidePages = (url: string): Record<keyof typeof PAGES, string> => ({
  forum: `${url}/pages/forum?oauth_token=`, payment: `${url}/pages/payment`, help: `${url}/pages/help`, live: `${url}/pages/live`,
});

/** One plain page, which says what a link leads to. */
export function outsidePage(path: string): string | undefined {
  const [, name = ""] = /^\/pages\/(\w+)$/.exec(path) ?? [];
  if (!Object.hasOwn(PAGES, name)) return undefined;
  const [chinese, english] = PAGES[name as keyof typeof PAGES];
  return `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${chinese}</title>
<body style="margin:20vh 24px;font:20px sans-serif;text-align:center">
<h1>${chinese}</h1><p>这里会打开发行商的${chinese}。</p><p>The publisher's ${english} opens here.</p>`;
}
