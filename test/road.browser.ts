import { existsSync, readFileSync } from "node:fs";
import type { BrowserContext, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { type GameServer, startServer } from "../server";
import { profile } from "../server/profile";
import { staticPages } from "../server/web/staticPages";
import { withSources } from "../tools/trace";
import { enter, launchBrowser, sees, skipStory, START } from "./support/builtGame";
import { PNG } from "./support/FakeFiles";

/** Where the built game shows its buttons. */
const BAG = { x: 342, y: 770 };
const HUB = { x: 251, y: 770 };

let server: GameServer;
let context: BrowserContext;
const faults: string[] = [];
/** The page in place of the built one. Browsers may keep it, as they do with most servers. */
let keptPage = "";
/** What has come over the network, in bytes. */
let loaded = 0;
/** Addresses that pages have asked for. */
const asked = new Set<string>();

beforeAll(async () => {
  const pages = staticPages("build/web");
  server = await startServer({
    pages: async () => (request, response) =>
      keptPage && request.url === "/"
        ? void response.setHeader("content-type", "text/html").setHeader("cache-control", "max-age=600").end(keptPage)
        : pages(request, response),
  });
  context = await launchBrowser();
});
afterAll(async () => {
  await context.browser()!.close();
  await server.close();
});

async function visit(): Promise<Page> {
  const page = await context.newPage();
  page.on("pageerror", (error) => faults.push(String(error)));
  page.on("console", (message) => message.type() === "error" && faults.push(message.text()));
  page.on("request", (request) => asked.add(request.url()));
  page.on("requestfinished", (request) => void request.sizes().then(({ responseBodySize }) => (loaded += responseBodySize), () => {}));
  await page.goto(server.url);
  return page;
}

test("the built game leads from the page to the main screen and its menu, over a lost link, and knows the player again", async () => {
  const page = await visit();
  await enter(page);
  expect(loaded).toBeGreaterThan(0);
  expect(loaded).toBeLessThan(4_000_000);
  await skipStory(page);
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

  const photo = "https://photos.example/1.jpg";
  await context.route(photo, (route) => route.fulfill({ headers: { "access-control-allow-origin": "*" }, body: Buffer.from(PNG) }));
  for (const player of server.world.players) profile(player).avatar = photo;
  const nextPage = await visit();
  await enter(nextPage);
  await expect.poll(() => asked.has(photo), { timeout: 30_000 }).toBe(true);
  expect(Object.keys(server.world.accounts)).toEqual(accounts);
  expect(faults).toEqual([]);
  const assets = [...asked].map((address) => new URL(address).pathname).filter((path) => path.startsWith("/assets/"));
  expect(assets).not.toEqual([]);
  // Other servers only have what the build has written.
  expect(assets.filter((path) => !existsSync(`build/web${path}`))).toEqual([]);
  // Asked for if the version file names another folder for the models.
  expect(existsSync("build/web/assets/model/index.json")).toBe(true);

  // The browser keeps its cache on the disk.
  const logins = [...asked].filter((address) => address.includes("password="));
  expect(logins).not.toEqual([]);
  const readCached = (address: string): Promise<boolean> =>
    fetch(address, { cache: "only-if-cached", mode: "same-origin" }).then(() => true, () => false);
  for (const address of logins) expect(await nextPage.evaluate(readCached, address)).toBe(false);
}, 120_000);

/** The page as a platform may serve it: with scripts of its own, of which one is blocked, and attributes quoted in another way. */
function platformPage(): string {
  const page = readFileSync("build/web/index.html", "utf8");
  const scripts = '<script type="module">window.platform = 1;</script><script type="module" src="/ads.js"></script>';
  const withScript = page.replace('<script type="module"', `${scripts}$&`);
  return withScript.replace(/ (data-\w+)='(.*?)'/g, (_, name: string, value: string) => ` ${name}="${value.replaceAll('"', "&quot;")}"`);
}

test("a page whose server has another version by now loads anew before it plays, and only then", async () => {
  keptPage = platformPage();
  const page = await context.newPage();
  const loads = vi.fn();
  page.on("load", loads);
  await page.goto(server.url);
  await sees(page, "start");
  keptPage = keptPage.replace('data-digests="{', "$&&quot;new.json&quot;:&quot;&quot;,");
  await page.mouse.click(START.x, START.y);
  await expect.poll(() => loads.mock.calls.length, { timeout: 60_000 }).toBe(2);
  await enter(page);
  expect(loads).toHaveBeenCalledTimes(2);
}, 120_000);

test("a page that has lost the graphics card for good loads anew, and says so", async () => {
  const report = vi.spyOn(server.world, "report").mockReturnValue();
  const page = await context.newPage();
  await page.goto(server.url);
  await sees(page, "start");
  const isNew = page.waitForEvent("load", { timeout: 60_000 });
  await page.evaluate(() => document.querySelector("canvas")!.getContext("webgl2")!.getExtension("WEBGL_lose_context")!.loseContext());
  await isNew;
  await sees(page, "start");
  expect(report.mock.calls.join()).toContain("the graphics card is lost");
}, 120_000);

test("a place in the built code leads to our file and line", async () => {
  const page = await context.newPage();
  await page.goto(server.url);
  await sees(page, "start");
  const stack = await page.evaluate(() => new Promise<string>((done) => {
    globalThis.requestAnimationFrame = () => {
      done(new Error("here").stack!);
      return 0;
    };
  }));
  const [, file, line] = /(src\/.*):(\d+)/.exec(withSources(stack))!;
  expect(readFileSync(file!, "utf8").split("\n")[Number(line) - 1]).toContain("requestAnimationFrame(");
}, 120_000);
