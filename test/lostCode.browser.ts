import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import type { Host } from "@/platform/host";
import { type GameServer, startServer } from "../server";
import { KEPT_FOR_GOOD, staticPages } from "../server/web/staticPages";
import { enter, launchBrowser, newPlayer, sees, skipStory, START } from "./support/builtGame";

const pages = staticPages("build/web");
let server: GameServer;
let browser: Browser;
beforeAll(async () => {
  server = await startServer({ pages: async () => pages });
  browser = (await launchBrowser()).browser()!;
});
afterAll(async () => {
  await browser.close();
  await server.close();
});

/** Opens another player's page. Its pauses between tries end at once, as they do when the network returns. */
async function newPage(): Promise<Page> {
  const page = await (await newPlayer(browser)).newPage();
  await page.addInitScript(() => void setInterval(() => dispatchEvent(new Event("online")), 500));
  return page;
}

test.concurrent("each part of the code that is lost once is fetched again", async ({ expect }) => {
  const page = await newPage();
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
  const screens = (): string[] => asked.filter((url) => url.includes("/screens-"));
  await expect.poll(() => screens().length / new Set(screens()).size, { timeout: 60_000 }).toBeGreaterThanOrEqual(2);
  await page.close();
});

test.concurrent.for<[what: string, error: string, names: string[]]>([
  ["error pages", "<html>", ["Main-.*js", "game-.*js"]],
  ["an empty file", "", ["index-.*js"]],
  ["empty files", "", ["index-.*css", "Main-.*js", "game-.*js"]],
])("a browser that has kept %s in the code's place gets the code after all", async ([, error, names], { expect, onTestFinished }) => {
  /** Files that are still to be answered by something else, for good. */
  const broken = new Set(names);
  const ownServer = await startServer({
    pages: async () => (request, response) => {
      const name = [...broken].find((name) => new RegExp(`^/code/${name}$`).test(request.url!));
      if (!name) return pages(request, response);
      broken.delete(name);
      const type = error ? "text/html" : `text/${name.endsWith("css") ? "css" : "javascript"}`;
      response.setHeader("content-type", type).setHeader("cache-control", KEPT_FOR_GOOD).end(error);
    },
  });
  onTestFinished(() => ownServer.close());
  const page = await newPage();
  await page.goto(ownServer.url);
  const shown = (): Promise<string[]> => page.evaluate(() => (globalThis as Host).shownScreens?.() ?? []).catch(() => []);
  const tapStart = async (): Promise<string[]> => {
    const screens = await shown();
    if (screens.includes("start")) await page.mouse.click(START.x, START.y);
    return screens;
  };
  await expect.poll(tapStart, { timeout: 200_000, interval: 1000 }).toContain("MainView");
  expect([...broken]).toEqual([]);
  await page.close();
});

test.concurrent.each([
  ["is empty", () => ""],
  ["names another server", (text: string) => text.replace("/game_api", "/nothing")],
])("a page whose agent.js %s doesn't load anew again and again, and starts once the server has the right one", async (_, spoil) => {
  const page = await newPage();
  const loads = vi.fn();
  page.on("load", loads);
  let isWrong = true;
  let asked = 0;
  await page.route("**/agent.js", async (route) => {
    asked++;
    if (!isWrong) return route.continue();
    const response = await route.fetch();
    await route.fulfill({ response, body: spoil(await response.text()) });
  });
  await page.goto(server.url);
  await vi.waitUntil(() => asked > 5, 60_000);
  expect(loads).toHaveBeenCalledOnce();
  isWrong = false;
  await sees(page, "start");
  await page.close();
});

test.concurrent("a release that is broken for all players is asked for less and less often", async ({ expect }) => {
  const page = await (await browser.newContext()).newPage();
  const pauses: number[] = [];
  page.on("console", (message) => void pauses.push(Number(message.text())));
  await page.addInitScript(() => {
    const wait = setTimeout;
    Math.random = () => 0.5;
    window.setTimeout = ((next: () => void, milliseconds: number) => {
      console.log(milliseconds);
      return wait(next, milliseconds / 100);
    }) as typeof setTimeout;
  });
  await page.route(/\/index-[^/]*js$/, (route) => route.fulfill({ contentType: "text/javascript", body: "throw new Error()" }));
  await page.goto(server.url);
  await expect.poll(() => pauses.slice(0, 7), { timeout: 60_000 }).toEqual([3000, 6000, 12_000, 24_000, 48_000, 60_000, 60_000]);
  await page.close();
});

test.concurrent("a screen whose file has gone with its release brings the new release", async () => {
  const page = await newPage();
  await page.route(/\/guideView-[^/]*$/, (route) => route.fulfill({ status: 404 }));
  await page.goto(server.url);
  await enter(page);
  await page.route(`${server.url}/`, async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, body: (await response.text()).replace("data-digests='{", "$&\"new\":\"1\",") });
  });
  const load = page.waitForEvent("load", { timeout: 60_000 });
  await skipStory(page);
  await load;
  await page.close();
});

test.concurrent("a browser that can't read the code says so and stays", async () => {
  const page = await newPage();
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
  await page.close();
});

test.concurrent("letters that never come don't hold up the game", async () => {
  const page = await newPage();
  await page.route(/woff2$/, () => {});
  await page.goto(server.url, { waitUntil: "commit" });
  await sees(page, "start");
  await page.close();
});
