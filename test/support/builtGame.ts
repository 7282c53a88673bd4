import { type Browser, type BrowserContext, chromium, type Page } from "playwright-core";
import type { Host } from "@/platform/host";

/** Where the built game shows its start button. */
export const START = { x: 225, y: 647 };

export const launchBrowser = async (): Promise<BrowserContext> =>
  newPlayer(await chromium.launch({ executablePath: process.env.TEST_BROWSER }));

/** Returns a storage and a cache of their own, for pages of few pixels: the processor draws them all. */
export async function newPlayer(browser: Browser): Promise<BrowserContext> {
  const context = await browser.newContext({ viewport: { width: 450, height: 800 }, deviceScaleFactor: 0.25 });
  // Some browsers that can read the code lack these.
  await context.addInitScript(() => {
    for (const name of ["findLast", "findLastIndex", "toReversed", "toSorted"]) Reflect.deleteProperty(Array.prototype, name);
    for (const [name, owner] of Object.entries({ Segmenter: Intl, timeout: AbortSignal, structuredClone: window })) {
      Reflect.deleteProperty(owner, name);
    }
  });
  return context;
}

/** Waits until a screen is shown, or no longer. */
export const sees = (page: Page, name: string, shown = true): Promise<unknown> =>
  page.waitForFunction(
    ([name, shown]) => ((globalThis as Host).shownScreens?.() ?? []).includes(name) === shown,
    [name, shown] as const,
    { timeout: 120_000 },
  );

/** Starts the game on a page that has just been opened. */
export async function enter(page: Page): Promise<void> {
  await sees(page, "start");
  await page.mouse.click(START.x, START.y);
  await sees(page, "LoginView", false);
}

/** Skips the opening story. The game ignores taps on what has appeared within the last quarter of a second. */
export async function skipStory(page: Page): Promise<void> {
  await sees(page, "GuideOpenView");
  await page.waitForTimeout(300);
  await page.mouse.click(386, 30);
}
