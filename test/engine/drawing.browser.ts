import { type Browser, chromium, type Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { type GameServer, startServer } from "../../server";
import { drawing, layOut } from "../../tools/art/atlas";
import { devPages } from "../../tools/client";

const ORANGE = [255, 128, 0];
/** What the canvas shows where nothing stands. */
const BACKGROUND = [44, 36, 82];
/** What the scene shows; each material draws the orange picture with 0.5 for all its numbers. */
const COLORS: Record<string, number[]> = {
  "2d-sprite": ORANGE,
  "2d-spine": ORANGE,
  "2d-gray-sprite": [151, 151, 151],
  "gray-spine": [151, 151, 151],
  "2d-black-sprite": [128, 64, 0],
  "black-spine": [128, 64, 0],
  "color-offset": [255, 255, 128],
  hero_quality_rect: [255, 192, 0],
  light_move: ORANGE,
  uv_repeat: ORANGE,
  uv_offset: ORANGE,
  "filter-light-mat": [255, 254, 0],
  "label-color-gradual": [0, 128, 0],
  "custom-2d-shadow": ORANGE,
  custom_scissor: ORANGE,
  tinted: [128, 0, 0],
  flipped: [0, 0, 255],
  filled: [255, 0, 0],
  "not filled": BACKGROUND,
  "filled later": [0, 0, 255],
  masked: ORANGE,
  "beyond the mask": BACKGROUND,
  captured: [0, 0, 255],
  "greyed later": [151, 151, 151],
  "like parts together": [0, 255, 0],
  text: [0, 255, 0],
  number: [0, 255, 0],
  "text in other colours": [0, 0, 255],
  "rich text": [18, 52, 86],
  "text that has grown": [0, 255, 0],
  // Over the background.
  model: [150, 82, 105],
};

let server: GameServer;
let browser: Browser;
beforeAll(async () => {
  server = await startServer({ pages: devPages });
  browser = await chromium.launch({ executablePath: process.env.TEST_BROWSER });
});
afterAll(async () => {
  await browser.close();
  await server.close();
});

type Places = Record<string, [x: number, y: number]>;

const open = (): Promise<Page> => browser.newPage({ viewport: { width: 720, height: 1280 } });

/** Runs a function of the drawings in the page. */
async function draw(page: Page, name: string, ...options: string[]): Promise<Places> {
  await page.goto(`${server.url}/agent.js`);
  return page.evaluate(`import("/test/support/drawings.ts").then((drawings) => drawings.${name}(...${JSON.stringify(options)}))`);
}

/** Waits until the page shows these colours. Slow machines need more than one look. */
const shows = (page: Page, places: Places, colors: Record<string, number[]>): Promise<void> =>
  expect.poll(() => look(page, places), { timeout: 30_000 }).toEqual(colors);

/** The colours at some places of the page, after a while. */
async function look(page: Page, places: Places): Promise<Record<string, number[]>> {
  await page.waitForTimeout(1000);
  const shot = (await page.screenshot()).toString("base64");
  return page.evaluate(
    async ([shot, places]) => {
      const image = new Image();
      image.src = `data:image/png;base64,${shot}`;
      await image.decode();
      const context = Object.assign(document.createElement("canvas"), { width: image.width, height: image.height }).getContext("2d")!;
      context.drawImage(image, 0, 0);
      return Object.fromEntries(
        Object.entries(places).map(([name, [x, y]]) => [name, [...context.getImageData(x, y, 1, 1).data.slice(0, 3)]]),
      );
    },
    [shot, places] as const,
  );
}

const loseCard = (page: Page): Promise<void> =>
  page.evaluate(async () => {
    const card = document.querySelector("canvas")!.getContext("webgl2")!.getExtension("WEBGL_lose_context")!;
    card.loseContext();
    await new Promise((done) => setTimeout(done, 100));
    card.restoreContext();
  });

test("the browser draws sprites, texts, masks and every material", async () => {
  const page = await open();
  const faults: string[] = [];
  page.on("console", (message) => /error|warning/.test(message.type()) && faults.push(message.text()));
  const places = await draw(page, "drawAll");
  expect(Object.keys(places)).toEqual(Object.keys(COLORS));
  // Graphics cards round differently.
  const isWrong = ([name, color]: [string, number[]]): boolean => color.some((value, i) => Math.abs(value - COLORS[name]![i]!) > 3);
  await expect.poll(async () => Object.entries(await look(page, places)).filter(isWrong), { timeout: 30_000 }).toEqual([]);
  expect(faults.filter((text) => /shader|webgl error|invalid/i.test(text))).toEqual([]);
}, 60_000);

test("models in two colours are drawn together with all else, in one call", async () => {
  const page = await open();
  const colors = { "123456": [18, 52, 86], fedcba: [254, 220, 186], "010000": [1, 0, 0], "0000ff": [0, 0, 255], "00ff00": [0, 255, 0] };
  await shows(page, await draw(page, "drawTogether", ...Object.keys(colors)), colors);
  expect(await page.locator("body").getAttribute("data-calls")).toBe("1");
}, 60_000);

test("a page counts as premultiplied only if all of its rows may be", async () => {
  const page = await open();
  await page.goto(`${server.url}/agent.js`);
  // The upper rows' colour, then that of those below, both half transparent.
  const isPremultiplied = (top: number, below: number): Promise<boolean> =>
    page.evaluate(`import("/src/engine/render/premultiplied.ts").then(async ({ isPremultiplied }) => {
      const pixels = new Uint8ClampedArray(64 * 64 * 4).map((_, i) => (i % 4 === 3 ? 128 : i < 64 * 20 * 4 ? ${top} : ${below}));
      return isPremultiplied(await createImageBitmap(new ImageData(pixels, 64)));
    })`);
  expect([await isPremultiplied(20, 100), await isPremultiplied(20, 200), await isPremultiplied(200, 20)]).toEqual([true, false, false]);
}, 60_000);

test("texts whose letters come late look as if they had come in time, also on a screen that was closed meanwhile", async () => {
  const [early, late] = [await open(), await open()];
  const shot = async (page: Page): Promise<string> => (await page.screenshot()).toString("base64");
  let letCome = (): unknown => undefined;
  await late.route(/woff2$/, (route) => void (letCome = () => route.continue()));
  await Promise.all([draw(early, "drawNumbers"), draw(late, "drawNumbers")]);
  const wanted = await shot(early);
  expect(await shot(late)).not.toBe(wanted);
  letCome();
  await expect.poll(() => shot(late), { timeout: 30_000 }).toBe(wanted);
}, 60_000);

test("a scene at rest shows, though it was refused at first, the window changes and the graphics card was away", async () => {
  const page = await open();
  const body = '<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40"><path fill="#ff8000" d="M0 0h40v40H0z"/></svg>';
  let asked = 0;
  await page.route("**/picture.svg", (route) => {
    asked++;
    if (asked === 1) return route.abort();
    return route.fulfill(asked === 2 ? { status: 404 } : { contentType: "image/svg+xml", body });
  });
  await draw(page, "drawOne");
  await shows(page, { picture: [360, 640] }, { picture: ORANGE });
  await page.setViewportSize({ width: 900, height: 1280 });
  await shows(page, { picture: [450, 640] }, { picture: ORANGE });
  await loseCard(page);
  await shows(page, { picture: [450, 640] }, { picture: ORANGE });
}, 60_000);

test("all of many pictures come back after the graphics card was away", async () => {
  const page = await open();
  const places = await draw(page, "drawMany");
  await loseCard(page);
  await shows(page, places, Object.fromEntries(Object.keys(places).map((name) => [name, ORANGE])));
}, 60_000);

test("pictures leave no bitmap in memory, and one that made room for others comes back", async () => {
  const page = await open();
  await page.addInitScript(`{
    const create = createImageBitmap;
    globalThis.bitmaps = [];
    globalThis.createImageBitmap = (...picture) => create(...picture).then((bitmap) => (bitmaps.push(bitmap), bitmap));
  }`);
  await draw(page, "drawAgain");
  await shows(page, { picture: [360, 640] }, { picture: ORANGE });
  // 20 pictures, and again the one that was hidden, but not the one behind it.
  expect(await page.evaluate("bitmaps.map(({ width }) => width)")).toEqual(Array(21).fill(0));
}, 60_000);

test("another picture may stand at a web address the next time", async () => {
  const page = await open();
  const colors = ["#0000ff", "#ff8000"];
  await page.route("**/news.svg", (route) => {
    const body = `<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40"><path fill="${colors.shift()}" d="M0 0h40v40H0z"/></svg>`;
    return route.fulfill({ contentType: "image/svg+xml", headers: { "cache-control": "no-store" }, body });
  });
  await page.exposeFunction("forget", () => page.requestGC());
  await page.goto(`${server.url}/agent.js`);
  await page.evaluate(`import("/test/support/drawings.ts").then((drawings) => drawings.drawNews(forget))`);
  await shows(page, { picture: [360, 640] }, { picture: ORANGE });
}, 60_000);

test("a photo that is gone from its site, or never comes, doesn't keep the game's own files waiting for long", async () => {
  const page = await open();
  const asked: string[] = [];
  await page.route("**/*.jpg", (route) => {
    asked.push(new URL(route.request().url()).pathname);
    return asked.at(-1) === "/gone.jpg" ? route.fulfill({ status: 404 }) : undefined;
  });
  await page.clock.install();
  await page.goto(`${server.url}/agent.js`);
  await page.evaluate(`import("/src/engine/render/PictureSource.ts").then(({ PictureSource }) => {
    globalThis.ended = [];
    for (const url of ["/gone.jpg", "/slow.jpg"]) PictureSource.measure(url).catch(() => ended.push(url));
  })`);
  await expect.poll(() => page.evaluate("ended")).toEqual(["/gone.jpg"]);
  await page.clock.runFor(20_000);
  expect([await page.evaluate("ended"), asked]).toEqual([["/gone.jpg", "/slow.jpg"], ["/gone.jpg", "/slow.jpg"]]);
}, 60_000);

test("a picture's edges are drawn once more around it", async () => {
  const [page] = layOut(new Map([["plate", { width: 10, height: 6, body: '<path fill="#ff8000" d="M0 0h10v6H0z"/>' }]]));
  const opacity = await (await open()).evaluate(async (drawing) => {
    const image = new Image();
    image.src = `data:image/svg+xml,${encodeURIComponent(drawing)}`;
    await image.decode();
    const context = document.createElement("canvas").getContext("2d")!;
    context.drawImage(image, 0, 0);
    const line = (...box: [number, number, number, number]) => [...context.getImageData(...box).data].filter((_, i) => i % 4 === 3);
    return [line(0, 14, 36, 1), line(14, 0, 1, 28)];
  }, drawing(page!));
  // The page has 8 empty pixels on each side of the picture. The edge fills the innermost one.
  const line = (length: number) => Array.from({ length: length + 16 }, (_, i) => (i < 7 || i > length + 8 ? 0 : 255));
  expect(opacity).toEqual([line(20), line(12)]);
}, 60_000);

test("the enter key that ends the choice of a Chinese character doesn't leave the field", async () => {
  const page = await open();
  await page.goto(`${server.url}/agent.js`);
  await page.evaluate(`import("/src/platform/textFields.ts").then(({ textFields }) => {
    document.body.append(document.createElement("canvas"));
    const onLeave = (key) => (document.body.dataset.leaveKey = key);
    textFields.open({ text: "", kind: "text", place: () => ({ x: 0, y: 0, width: 1, height: 1 }), onChange() {}, onLeave });
  })`);
  const keyboard = await page.context().newCDPSession(page);
  await keyboard.send("Input.dispatchKeyEvent", { type: "rawKeyDown", key: "Enter", windowsVirtualKeyCode: 229 });
  expect(await page.locator("input").count()).toBe(1);
  await page.keyboard.press("Enter");
  expect(await page.locator("input").count()).toBe(0);
  expect(await page.locator("body").getAttribute("data-leave-key")).toBe("Enter");
}, 60_000);

test.each([
  ["the finger is lifted", "touchEnd"],
  ["the system takes the touch", "touchCancel"],
] as const)("a touch beside the field ends typing, but the keyboard stays until %s", async (_until, type) => {
  const page = await open();
  await page.goto(`${server.url}/agent.js`);
  await page.evaluate(`import("/src/platform/textFields.ts").then(({ textFields }) => {
    document.body.append(document.createElement("canvas"));
    const onLeave = () => (document.body.dataset.left = "yes");
    textFields.open({ text: "", kind: "text", place: () => ({ x: 0, y: 0, width: 0.5, height: 1 }), onChange() {}, onLeave });
  })`);
  const state = (): Promise<unknown> => page.evaluate("[document.body.dataset.left, document.activeElement.localName]");
  const finger = await page.context().newCDPSession(page);
  expect(await state()).toEqual([undefined, "input"]);
  // The browser may answer before the page has heard of the touch.
  await finger.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: [{ x: 300, y: 300 }] });
  await expect.poll(state).toEqual(["yes", "input"]);
  await finger.send("Input.dispatchTouchEvent", { type, touchPoints: [] });
  await expect.poll(state).toEqual(["yes", "body"]);
}, 60_000);

test.each([
  ["on its text", 80, "number", "5"],
  ["beside its text", 200, "number", "5"],
  ["on its text", 80, "digits", "305"],
] as const)("a finger %s (%i) opens a field of the kind %s with 30, and a 5 makes it %s", async (_where, x, kind, typed) => {
  const page = await browser.newPage({ hasTouch: true });
  await page.goto(`${server.url}/agent.js`);
  await page.evaluate(`import("/src/platform/textFields.ts").then(({ textFields }) => {
    document.body.append(document.createElement("canvas"));
    const onChange = (text) => (document.body.dataset.text = text);
    const options = { text: "30", kind: "${kind}", place: () => ({ x: 0, y: 0, width: 0.5, height: 1 }), onChange, onLeave() {} };
    addEventListener("pointerup", () => textFields.open(options), { once: true });
  })`);
  await page.touchscreen.tap(x, 50);
  await page.keyboard.type("5");
  expect(await page.locator("body").getAttribute("data-text")).toBe(typed);
}, 60_000);

test("texts that were measured don't stay in memory", async () => {
  const page = await open();
  await page.goto(`${server.url}/agent.js`);
  const browserMemory = await page.context().newCDPSession(page);
  const measure = async (count: number): Promise<number> => {
    await page.evaluate(`import("/src/engine/typefaces.ts").then(({ textWidth }) => {
      for (let i = 0; i < ${count}; i++) textWidth("fight " + i, { size: 20 });
    })`);
    await browserMemory.send("HeapProfiler.collectGarbage");
    return (await browserMemory.send("Runtime.getHeapUsage")).embedderHeapUsedSize / 1e6;
  };
  const before = await measure(1);
  expect((await measure(20_000)) - before).toBeLessThan(5);
}, 60_000);
