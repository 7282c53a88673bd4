// Measures what a browser downloads over a slow link until the start button, and until the main screen.
import { type BrowserContext, chromium } from "playwright-core";
import type { Host } from "@/platform/host";
import { startServer } from "../../server";
import { staticPages } from "../../server/web/staticPages";
import { findBrowser } from "../browser";
import buildClient from "../build";

const WINDOW = { width: 450, height: 800 };
/** Position of the start button in the window. */
const START = { x: 225, y: 647 };
const MBIT = 1e6 / 8;

/** Speed in Mbit/s. */
const SLOW = 1.6;
interface Limit {
  /** In kB, since the visit began. */
  size: number;
  requests: number;
}

/** Limits over a slow link, up to the start button and up to the main screen. */
const LIMITS: Readonly<Record<string, readonly Limit[]>> = {
  "first visit": [{ size: 360, requests: 30 }, { size: 1000, requests: 65 }],
  "next visit": [{ size: 10, requests: 10 }, { size: 15, requests: 16 }],
};

/** Returns whether all figures are within their limits. `speed` is in Mbit/s, 0 for no limit. */
export default async function start(speed = SLOW): Promise<boolean> {
  await buildClient();
  const server = await startServer({ pages: async () => staticPages("build/web") });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  try {
    const context = await browser.newContext({ viewport: WINDOW });
    await context.addInitScript(drawNothing);
    let isWithinLimits = true;
    for (const [visit, limits] of Object.entries(LIMITS)) {
      const figures = await measure(context, server.url, speed * MBIT);
      for (const [i, { goal, size, requests, seconds }] of figures.entries()) {
        const limit = limits[i]!;
        const traffic = `${size} kB (${limit.size}), ${requests} requests (${limit.requests})`;
        console.log(`${visit}, ${goal}: ${traffic}, after ${seconds.toFixed(1)} s`);
        // On a fast link more files arrive before the button shows.
        if (speed === SLOW && (size > limit.size || requests > limit.requests)) isWithinLimits = false;
      }
    }
    return isWithinLimits;
  } finally {
    await browser.close();
    await server.close();
  }
}

interface Figures {
  goal: string;
  size: number;
  requests: number;
  /** Seconds since the page was requested, or the start button pressed. */
  seconds: number;
}

async function measure(context: BrowserContext, url: string, speed: number): Promise<Figures[]> {
  const page = await context.newPage();
  const network = await context.newCDPSession(page);
  let bytes = 0;
  let requests = 0;
  // Sounds don't count, since nobody waits for them.
  const counted = new Set<string>();
  network.on("Network.responseReceived", ({ requestId, response: { url, fromDiskCache } }) => {
    if (fromDiskCache || !url.startsWith("http") || /\/(audio|voices)\//.test(url)) return;
    counted.add(requestId);
    requests++;
  });
  network.on("Network.dataReceived", ({ requestId, encodedDataLength }) => {
    if (counted.has(requestId)) bytes += encodedDataLength;
  });
  await network.send("Network.enable");
  const link = { downloadThroughput: speed || -1, uploadThroughput: speed || -1, latency: speed ? 40 : 0 };
  await network.send("Network.emulateNetworkConditions", { offline: false, ...link });
  /** Waits until a screen shows and another one has closed. */
  const waitFor = (screen: string, closedScreen = ""): Promise<unknown> =>
    page.waitForFunction(
      ([screen, closedScreen]) => {
        const screens = (globalThis as Host).shownScreens?.() ?? [];
        return screens.includes(screen!) && !screens.includes(closedScreen!);
      },
      [screen, closedScreen],
      { timeout: 120_000, polling: 20 },
    );
  const figuresAt = (goal: string, startTime: number): Figures =>
    ({ goal, size: Math.round(bytes / 1000), requests, seconds: (Date.now() - startTime) / 1000 });

  const openTime = Date.now();
  await page.goto(url, { waitUntil: "commit" });
  await waitFor("start");
  const startButton = figuresAt("up to the start button", openTime);
  const pressTime = Date.now();
  await page.mouse.click(START.x, START.y);
  await waitFor("MainView", "LoginView");
  const mainScreen = figuresAt("up to the main screen", pressTime);
  await page.close();
  return [startButton, mainScreen];
}

/** Disables drawing, which is slow on a machine without a graphics card. */
function drawNothing(): void {
  for (const name of ["drawElements", "drawArrays", "texImage2D", "texSubImage2D", "generateMipmap"] as const) {
    WebGL2RenderingContext.prototype[name] = () => {};
  }
}
