// Opens screens in a real browser with the demo account and writes their pictures, and one sheet a bundle; then the
// sheets of widgets in `test/sheets`. With names, just those screens and sheets; with a shape such as 1600x900, in a
// window of that size (390x844@3: of a phone with three pixels to the point); with `en`, in English.
import { mkdirSync, readFileSync } from "node:fs";
import { chromium, type Page } from "playwright-core";
import { startServer } from "../server";
import type { Screen } from "../test/support/screens";
import { Advice } from "./Advice";
import { findBrowser } from "./browser";
import { devPages } from "./client";
import pack from "./pack";

const SCREEN = { width: 450, height: 800 };
const SHAPE = /^(\d+)x(\d+)(?:@(\d))?$/;
const SHEET = { width: 720, height: 1280 };
const THUMB = 225;
const COLUMNS = 6;
const folder = "build/look";

export default async function look(options: string[]): Promise<void> {
  const names = options.filter((option) => !SHAPE.test(option) && option !== "en");
  const shape = options.map((option) => SHAPE.exec(option)).find(Boolean) ?? [];
  const [, width, height, deviceScaleFactor = 1] = shape.map((part) => Number(part ?? 1));
  await pack();
  const server = await startServer({ pages: devPages });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  try {
    const page = await browser.newPage({ viewport: width && height ? { width, height } : SCREEN, deviceScaleFactor });
    const told = new Set<string>();
    const tell = (text: string): void => void (told.has(text) || (told.add(text), console.error(text)));
    page.on("console", (message) => message.type() === "error" && tell(message.text()));
    page.on("pageerror", (error) => tell(String(error)));
    await page.goto(server.url);
    mkdirSync(folder, { recursive: true });
    const take = async (name: string): Promise<void> => {
      await page.waitForTimeout(500);
      await page.screenshot({ path: `${folder}/${name}.png` });
    };
    const login = `until(() => UIMgr.Ins.isOpenAndShowed("LoginView") && !UIMgr.Ins.isOpen("SplashScreenView"))`;
    await run(page, login);
    if (options.includes("en")) await run(page, `speakEnglish(), await until(() => UIMgr.Ins.isOpen("SplashScreenView")), await ${login}`);
    await take("LoginView");
    await run(page, 'playAs("demo")');
    await run(page, "enterGame(until)");
    const wanted = (name: string): boolean => !names.length || names.includes(name);
    const screens = ((await run(page, "screens()")) as Screen[]).filter(({ name }) => wanted(name));
    const sheets = ((await run(page, "sheets()")) as string[]).filter(wanted);
    if (!screens.length && !sheets.length) throw new Advice(`no screen or sheet is named ${names.join(" or ")}`);
    for (const { name } of screens) {
      if (name === "LoginView") continue;
      const open = await run(page, `UIMgr.Ins.isOpen("${name}")`);
      if (!open) await run(page, `openScreen("${name}", until)`).catch((error: Error) => console.error(name, error.message));
      await take(name);
      if (!open) await run(page, `UIMgr.Ins.close("${name}", true)`);
    }
    await page.setViewportSize(SHEET);
    for (const name of sheets) {
      await run(page, `showSheet("${name}", until).then(() => {})`);
      await take(name);
      console.log(`${folder}/${name}.png`);
    }
    const missing = (await run(page, "[...missingPictures.value]")) as string[];
    if (missing.length) console.log(`Pictures that nobody has made yet: ${missing.join(" ")}`);
    if (names.length) return screens.forEach(({ name }) => console.log(`${folder}/${name}.png`));
    for (const bundle of new Set(screens.map((screen) => screen.bundle))) {
      await writeSheet(await browser.newPage(), bundle, screens.filter((screen) => screen.bundle === bundle));
    }
  } finally {
    await browser.close();
    await server.close();
  }
}

/** Runs an expression in the page over the same functions as the tests. */
const run = (page: Page, expression: string): Promise<unknown> =>
  page.evaluate(`(async () => {
    const { enterGame, openScreen, playAs, screens, speakEnglish } = await import("/test/support/screens.ts");
    const { missingPictures } = await import("/src/engine/components/Sprite.ts");
    const { sheets, showSheet } = await import("/test/support/sheets.ts");
    const { UIMgr } = await import("/src/core/manager/UIMgr.ts");
    const until = async (holds) => {
      for (const end = Date.now() + 20000; !holds(); await new Promise(requestAnimationFrame)) {
        if (Date.now() > end) throw new Error("never came true: " + holds);
      }
    };
    return ${expression};
  })()`);

async function writeSheet(page: Page, bundle: string, screens: Screen[]): Promise<void> {
  const picture = (name: string): string => `data:image/png;base64,${readFileSync(`${folder}/${name}.png`).toString("base64")}`;
  const cells = screens.map(({ name }) => `<figure><img width="${THUMB}" src="${picture(name)}"><figcaption>${name}</figcaption></figure>`);
  await page.setViewportSize({ width: Math.min(screens.length, COLUMNS) * (THUMB + 16) + 16, height: 100 });
  const style = "body{margin:8px;display:flex;flex-wrap:wrap;font:13px sans-serif}figure{margin:8px}";
  await page.setContent(`<style>${style}</style>${cells.join("")}`);
  await page.screenshot({ path: `${folder}/${bundle}.png`, fullPage: true });
  await page.close();
  console.log(`${folder}/${bundle}.png: ${screens.length} screens`);
}
