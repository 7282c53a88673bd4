import { existsSync, readFileSync } from "node:fs";
import { type Browser, type BrowserContext, chromium, type Page } from "playwright-core";
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { type GameServer, startServer } from "../server";
import { staticPages } from "../server/web/staticPages";

/** Where the built game shows its buttons on a window of 450 × 800. */
const START = { x: 225, y: 647 };
const SKIP = { x: 386, y: 30 };
const BAG = { x: 342, y: 770 };
const HUB = { x: 251, y: 770 };

let server: GameServer;
let browser: Browser;
let context: BrowserContext;
const faults: string[] = [];
/** The page in place of the built one. Browsers may keep it, as they do with most servers. */
let keptPage = "";
/** What has come over the network, in bytes. */
let loaded = 0;
/** Paths that pages have asked for. */
const askedPaths = new Set<string>();

beforeAll(async () => {
  const pages = staticPages("build/web");
  server = await startServer({
    pages: async () => (request, response) =>
      keptPage && request.url === "/"
        ? void response.setHeader("content-type", "text/html").setHeader("cache-control", "max-age=600").end(keptPage)
        : pages(request, response),
  });
  browser = await chromium.launch({ executablePath: process.env.TEST_BROWSER });
  context = await browser.newContext({ viewport: { width: 450, height: 800 } });
  // Some browsers that can read the code lack these.
  await context.addInitScript(() => {
    for (const name of ["findLast", "findLastIndex", "toReversed", "toSorted"]) Reflect.deleteProperty(Array.prototype, name);
    for (const [name, owner] of Object.entries({ Segmenter: Intl, timeout: AbortSignal, structuredClone: window })) {
      Reflect.deleteProperty(owner, name);
    }
  });
});
afterAll(async () => {
  await browser.close();
  await server.close();
});

async function visit(): Promise<Page> {
  const page = await context.newPage();
  page.on("pageerror", (error) => faults.push(String(error)));
  page.on("console", (message) => message.type() === "error" && faults.push(message.text()));
  page.on("request", (request) => askedPaths.add(new URL(request.url()).pathname));
  page.on("requestfinished", (request) => void request.sizes().then(({ responseBodySize }) => (loaded += responseBodySize), () => {}));
  await page.goto(server.url);
  return page;
}

const sees = (page: Page, name: string, shown = true): Promise<unknown> =>
  page.waitForFunction(
    ([name, shown]) => (document.body.dataset.screens ?? "").split(" ").includes(name as string) === shown,
    [name, shown] as const,
    {
      timeout: 120_000,
    },
  );

async function enter(page: Page): Promise<void> {
  await sees(page, "start");
  await page.mouse.click(START.x, START.y);
  await sees(page, "LoginView", false);
}

test("the built game leads from the page to the main screen and its menu, over a lost link, and knows the player again", async () => {
  const page = await visit();
  await enter(page);
  expect(loaded).toBeGreaterThan(0);
  expect(loaded).toBeLessThan(4_000_000);
  await sees(page, "GuideOpenView");
  await page.mouse.click(SKIP.x, SKIP.y);
  await sees(page, "GuideOpenView", false);
  await page.mouse.click(BAG.x, BAG.y);
  await sees(page, "BagView");
  await page.mouse.click(HUB.x, HUB.y);
  await sees(page, "BagView", false);
  const accounts = Object.keys(server.world.accounts);

  const [lost] = server.sessions;
  lost!.close();
  await expect.poll(() => server.sessions.size === 1 && !server.sessions.has(lost!), { timeout: 60_000 }).toBe(true);
  await sees(page, "NetRecontentView", false);
  await page.close();

  await enter(await visit());
  expect(Object.keys(server.world.accounts)).toEqual(accounts);
  expect(faults).toEqual([]);
  const assets = [...askedPaths].filter((path) => path.startsWith("/assets/"));
  expect(assets).not.toEqual([]);
  // Other servers only have what the build has written.
  expect(assets.filter((path) => !existsSync(`build/web${path}`))).toEqual([]);
  // Asked for if the version file names another folder for the models.
  expect(existsSync("build/web/assets/model/index.json")).toBe(true);
}, 120_000);

test("each part of the code that is lost once is fetched again", async () => {
  const page = await context.newPage();
  const asked: string[] = [];
  await page.route(/\/code\/.*js$/, (route) => {
    const url = route.request().url();
    const isLost = !asked.includes(url);
    asked.push(url);
    return isLost ? route.abort() : route.continue();
  });
  await page.goto(server.url);
  await enter(page);
  await sees(page, "MainView");
  await expect.poll(() => asked.filter((url) => url.includes("/screens-")).length, { timeout: 60_000 }).toBe(2);
}, 120_000);

test("a browser that can't read the code says so and stays", async () => {
  const page = await context.newPage();
  let visits = 0;
  await page.route(/\/$|\/code\/.*js$/, async (route) => {
    if (route.request().isNavigationRequest()) visits++;
    const response = await route.fetch();
    await route.fulfill({ response, body: (await response.text()).replace(/static\s*{/g, "static? {") });
  });
  await page.goto(server.url);
  await page.getByText("This browser can't show the game").waitFor();
  // Long enough for a page that loads anew, as it does after a lost script.
  await page.waitForTimeout(4000);
  expect(visits).toBe(1);
});

test("a page whose server has another version by now loads anew before it plays", async () => {
  keptPage = readFileSync("build/web/index.html", "utf8");
  const page = await context.newPage();
  const loads = vi.fn();
  page.on("load", loads);
  await page.goto(server.url);
  await sees(page, "start");
  keptPage = keptPage.replace("data-digests='{", `$&"new.json":"",`);
  await page.mouse.click(START.x, START.y);
  await expect.poll(() => loads.mock.calls.length, { timeout: 60_000 }).toBe(2);
  await enter(page);
  expect(loads).toHaveBeenCalledTimes(2);
}, 120_000);
