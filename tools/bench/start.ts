// Measures what a browser downloads over a slow link until the start button, and until the main screen.
import { type BrowserContext, chromium } from "playwright-core";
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
/** Limits over a slow link, in kB and requests since the visit began, for each of the two goals. */
const BARS = {
  "first visit": [[360, 30], [1000, 65]],
  "next visit": [[10, 10], [15, 16]],
} as const;

/** Returns whether all figures are within their limits. `speed` is in Mbit/s, 0 for no limit. */
export default async function start(speed = SLOW): Promise<boolean> {
  await buildClient();
  const server = await startServer({ pages: async () => staticPages("build/web") });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  try {
    const context = await browser.newContext({ viewport: WINDOW });
    await context.addInitScript(drawNothing);
    let fits = true;
    for (const [visit, bars] of Object.entries(BARS)) {
      for (const [i, { goal, size, requests, seconds }] of (await measure(context, server.url, speed * MBIT)).entries()) {
        const [most, many] = bars[i]!;
        console.log(`${visit}, ${goal}: ${size} kB (${most}), ${requests} requests (${many}), after ${seconds.toFixed(1)} s`);
        // On a fast link more files arrive before the button shows.
        if (speed === SLOW) fits &&= size <= most && requests <= many;
      }
    }
    return fits;
  } finally {
    await browser.close();
    await server.close();
  }
}

interface Found {
  goal: string;
  size: number;
  requests: number;
  /** Seconds since the page was requested, or the start button pressed. */
  seconds: number;
}

async function measure(context: BrowserContext, url: string, speed: number): Promise<Found[]> {
  const page = await context.newPage();
  const network = await context.newCDPSession(page);
  let [bytes, requests] = [0, 0];
  // Sounds don't count, since nobody waits for them.
  const counted = new Set<string>();
  network.on("Network.responseReceived", ({ requestId, response: { url, fromDiskCache } }) => {
    if (fromDiskCache || !url.startsWith("http") || url.includes(".flac")) return;
    counted.add(requestId);
    requests++;
  });
  network.on("Network.dataReceived", ({ requestId, encodedDataLength }) => (bytes += counted.has(requestId) ? encodedDataLength : 0));
  await network.send("Network.enable");
  const link = { downloadThroughput: speed || -1, uploadThroughput: speed || -1, latency: speed ? 40 : 0 };
  await network.send("Network.emulateNetworkConditions", { offline: false, ...link });
  const reach = async (goal: string, go: () => Promise<unknown>, screen: string, over?: string): Promise<Found> => {
    const begun = Date.now();
    await go();
    await page.waitForFunction(
      ([screen, over]) => {
        const screens = document.body?.dataset.screens?.split(" ") ?? [];
        return screens.includes(screen!) && !screens.includes(over!);
      },
      [screen, over],
      { timeout: 120_000, polling: 20 },
    );
    return { goal, size: Math.round(bytes / 1000), requests, seconds: (Date.now() - begun) / 1000 };
  };
  const found = [
    await reach("up to the start button", () => page.goto(url, { waitUntil: "commit" }), "start"),
    await reach("up to the main screen", () => page.mouse.click(START.x, START.y), "MainView", "LoginView"),
  ];
  await page.close();
  return found;
}

/** Disables drawing, which is slow on a machine without a graphics card. */
function drawNothing(): void {
  for (const name of ["drawElements", "drawArrays", "texImage2D", "texSubImage2D", "generateMipmap"] as const) {
    WebGL2RenderingContext.prototype[name] = () => {};
  }
}
