import { chromium } from "playwright-core";
import { expect, test } from "vitest";
import { startServer } from "../../server";
import { devPages } from "../../tools/client";

const ORANGE = [255, 128, 0];
const BLACK = [0, 0, 0];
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
  "not filled": BLACK,
  masked: ORANGE,
  "beyond the mask": BLACK,
  captured: [0, 0, 255],
  "like parts together": [0, 255, 0],
  text: [0, 255, 0],
  number: [0, 255, 0],
  "text in other colours": [0, 0, 255],
  "rich text": [18, 52, 86],
};

test("the browser draws sprites, texts, masks and every material", async () => {
  const server = await startServer({ pages: devPages });
  const browser = await chromium.launch({ executablePath: process.env.BROWSER });
  try {
    const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
    const faults: string[] = [];
    page.on("console", (message) => /error|warning/.test(message.type()) && faults.push(message.text()));
    await page.goto(`${server.url}/agent.js`);
    const places = (await page.evaluate(`import("/test/support/drawings.ts").then(({ draw }) => draw())`)) as Record<string, [number, number]>;
    await page.waitForTimeout(1000);
    const shot = (await page.screenshot()).toString("base64");
    const seen = (await page.evaluate(
      async ([shot, places]) => {
        const image = new Image();
        image.src = `data:image/png;base64,${shot}`;
        await image.decode();
        const context = Object.assign(document.createElement("canvas"), { width: image.width, height: image.height }).getContext("2d")!;
        context.drawImage(image, 0, 0);
        return Object.fromEntries(Object.entries(places).map(([name, [x, y]]) => [name, [...context.getImageData(x, y, 1, 1).data.slice(0, 3)]]));
      },
      [shot, places] as const,
    )) as Record<string, number[]>;
    expect(faults.filter((text) => /shader|webgl error|invalid/i.test(text))).toEqual([]);
    expect(Object.keys(seen)).toEqual(Object.keys(COLORS));
    // Graphics cards round differently.
    const wrong = Object.keys(seen).filter((name) => seen[name]!.some((value, i) => Math.abs(value - COLORS[name]![i]!) > 3));
    expect(wrong).toEqual([]);
  } finally {
    await browser.close();
    await server.close();
  }
}, 60_000);
