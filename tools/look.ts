// Takes pictures of all screens in a real browser with the demo account, with a sheet for each bundle, and of the widgets in
// `test/sheets`. NAME …: only these screens and sheets. 1600x900: size of the window (390x844@3: three pixels per point, as on phones).
// en, tw: English, traditional Chinese. +92h: hours after a Friday's midnight. readme: the picture in the README.
// SKILL: a film strip of a skill; 12010011-2-135-4 is used by hero 2 on enemies 1, 3 and 5 and on friend 4.
// SCREEN/TEXT/TEXT: a film strip of what follows taps on these texts, as in ActView343/路上有什么/掷一次.
import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { type BrowserContextOptions, chromium, type Page } from "playwright-core";
import { build } from "vite";
import { startServer } from "../server";
import { addDemo } from "../server/demo";
import { guildOf } from "../server/guild/guilds";
import { staticPages } from "../server/web/staticPages";
import type { World } from "../server/World";
import type { Screen } from "../test/support/screens";
import { Advice } from "./Advice";
import { findBrowser } from "./browser";
import pack from "./pack";
import { writeStrip, writeTaps } from "./strips";

const SCREEN = { width: 450, height: 800 };
/** Regions for the language options. */
const ZONES: Readonly<Record<string, string>> = { en: "SEA", tw: "GAT" };
const SKILL = /^\d+(-\d*)*$/;
const HOURS = /^\+(\d+(?:\.\d+)?)h$/;
const SHAPE = /^(?<width>\d+)x(?<height>\d+)(?:@(?<scale>\d))?$/;
const SHEET = { width: 720, height: 1280 };
const THUMB = 225;
const COLUMNS = 6;
/** Screens in the README's picture, and the expression to run before each is taken. */
const README_SCREENS = {
  MainView: "until(isFighting)",
  NewHeroGetView: 'until(() => UIMgr.Ins.getView("NewHeroGetView").ui.closeBtn.node.scale)',
  FishingMainView: "showCatch()",
};
/** Width, height and distance of these pictures, in pixels. */
const README_SIZE = [360, 640, 12];
/** One browser page per `SHARE` pictures, up to `PAGES`. */
const SHARE = 15;
const PAGES = 4;
/** Milliseconds without a request after which a screen counts as settled. */
const REST = 200;
/** Weekday on which all modes are open. */
const FRIDAY = 5;
const folder = "build/look";
const pages = "build/lookPages";

export default async function look(options: string[]): Promise<void> {
  const isForReadme = options.includes("readme");
  if (isForReadme) options = [...Object.keys(README_SCREENS), "en", "450x800@2"];
  const names = options.filter((option) => !SHAPE.test(option) && !HOURS.test(option) && !ZONES[option]);
  const { width, height, scale } = options.map((option) => SHAPE.exec(option)?.groups).find(Boolean) ?? {};
  const viewport = width && height ? { width: Number(width), height: Number(height) } : SCREEN;
  const reported = new Set<string>();
  const reportOnce = (text: string): void => {
    if (reported.has(text)) return;
    reported.add(text);
    console.error(text);
  };
  await pack();
  await build({
    logLevel: "error",
    build: {
      outDir: pages,
      assetsDir: "code",
      rolldownOptions: {
        input: ["index.html", "test/support/look.ts"],
        preserveEntrySignatures: "strict",
        output: { entryFileNames: "[name].js" },
      },
    },
  });
  mkdirSync(folder, { recursive: true });
  const [hours] = options.flatMap((option) => HOURS.exec(option)?.slice(1).map(Number) ?? []);
  const server = await startServer({ weekday: FRIDAY, hours, inSeason: true, pages: async () => staticPages(pages) });
  server.agent.zone = options.map((option) => ZONES[option]).find(Boolean) ?? server.agent.zone;
  const browser = await chromium.launch({ executablePath: findBrowser() });
  /** Opens a page without a timeout, since a busy machine may take long. */
  const open = async (options?: BrowserContextOptions): Promise<Page> => {
    const page = await browser.newPage(options);
    page.setDefaultTimeout(0);
    return page;
  };
  const startVisit = async (): Promise<Visit> => {
    const visit = new Visit(await open({ viewport, deviceScaleFactor: Number(scale ?? 1), bypassCSP: true }), reportOnce);
    await visit.page.goto(server.url);
    await visit.run(`until(() => UIMgr.Ins.isOpenAndShowed("LoginView") && !UIMgr.Ins.isOpen("SplashScreenView"))`);
    return visit;
  };
  try {
    const first = await startVisit();
    const isWanted = (name: string): boolean => !names.length || names.includes(name);
    if (isWanted("LoginView")) await first.take("LoginView");
    await first.enter(server.world);
    if (isForReadme) {
      first.ready = README_SCREENS;
      await first.run("PopMgr.Ins.hold()");
    }
    const screens = ((await first.run("screens()")) as Screen[]).filter(({ name }) => isWanted(name));
    const sheets = ((await first.run("sheets()")) as string[]).filter(isWanted);
    const skills = names.filter((name) => SKILL.test(name));
    const films = names.filter((name) => name.includes("/"));
    const known = [...screens.map(({ name }) => name), ...sheets, ...skills, ...films];
    const unknown = names.filter((name) => !known.includes(name));
    if (unknown.length) throw new Advice(`no screen or sheet is named ${unknown.join(" or ")}`);
    const waitingScreens = screens.map(({ name }) => name).filter((name) => name !== "LoginView");
    const waitingSheets = [...sheets];
    const takePictures = async (visit: Visit): Promise<void> => {
      for (let name = waitingScreens.shift(); name; name = waitingScreens.shift()) await visit.takeScreen(name);
      await visit.page.setViewportSize(SHEET);
      for (let name = waitingSheets.shift(); name; name = waitingSheets.shift()) await visit.takeSheet(name);
      const missing = (await visit.run("[...missingPictures.value]")) as string[];
      for (const name of missing) reportOnce(`nobody has made this picture yet: ${name}`);
    };
    const helpOnAnotherPage = async (number: number): Promise<void> => {
      const visit = await startVisit();
      // An account can only play on one page at a time.
      addDemo(server.world, `demo${number}`, number);
      const { posts } = guildOf(server.world.demo, server.world)!;
      posts[number] = posts[server.world.demo.playerId]!;
      await visit.enter(server.world, `demo${number}`);
      await takePictures(visit);
    };
    const otherPages = Math.min(Math.floor((waitingScreens.length + waitingSheets.length) / SHARE), PAGES - 1);
    await Promise.all([takePictures(first), ...Array.from({ length: otherPages }, (_, i) => helpOnAnotherPage(i + 2))]);
    for (const name of films) {
      const [screen = "", ...taps] = name.split("/");
      const film = await open();
      await first.takeScreen(screen, () => writeTaps(taps, `${folder}/${screen}.png`, first.page, (code) => first.run(code), film));
    }
    if (skills.length) await first.run("openStage(until)");
    for (const skill of skills) {
      await writeStrip(skill, `${folder}/${skill}.png`, first.page, (code) => first.run(code), await open());
    }
    if (isForReadme) return await writeReadmePicture(await open());
    for (const name of names) console.log(`${folder}/${name.split("/")[0]}.png`);
    if (names.length) return;
    console.log(`${folder}: ${sheets.join(" ")}`);
    for (const bundle of new Set(screens.map((screen) => screen.bundle))) {
      await writeSheet(await open(), bundle, screens.filter((screen) => screen.bundle === bundle));
    }
  } finally {
    await browser.close();
    await server.close();
  }
}

class Visit {
  /** Expressions to run before some pictures, by screen. */
  ready: Record<string, string> = {};
  private loads = 0;
  private lastLoad = 0;

  constructor(
    readonly page: Page,
    report: (text: string) => void,
  ) {
    page.on("console", (message) => {
      if (message.type() === "error") report(message.text());
    });
    page.on("pageerror", (error) => report(String(error)));
    const countLoads = (change: number): void => {
      this.loads += change;
      this.lastLoad = Date.now();
    };
    page.on("request", () => countLoads(1));
    page.on("requestfinished", () => countLoads(-1));
    page.on("requestfailed", () => countLoads(-1));
  }

  /** Logs in. Updates the last logout, so that no offline rewards appear. */
  async enter(world: World, account = "demo"): Promise<void> {
    for (const player of world.players) player.offlineDt = world.now;
    await this.run(`playAs("${account}")`);
    await this.run("enterGame(until)");
  }

  async takeScreen(name: string, play = async (): Promise<void> => {}): Promise<void> {
    // Closes screens that have opened by themselves, and those still queued.
    await this.run("UIMgr.Ins.clearAwaitOpenList(), UIMgr.Ins.closeByLayerType(UILayerType.View)");
    const wasOpen = await this.tryOut(name, `UIMgr.Ins.isOpen("${name}") || openScreen("${name}", until)`);
    await this.take(name);
    await play();
    if (!wasOpen) await this.run(`UIMgr.Ins.close("${name}", true)`);
  }

  async takeSheet(name: string): Promise<void> {
    await this.tryOut(name, `showSheet("${name}", until).then(() => {})`);
    await this.take(name);
  }

  /** Runs an expression and logs its errors, so that one failure doesn't stop the other pictures. */
  private tryOut(name: string, expression: string): Promise<unknown> {
    return this.run(expression).catch((error: Error) => console.error(name, error.message));
  }

  /** Takes a picture once everything has loaded. */
  async take(name: string): Promise<void> {
    await this.run(this.ready[name] ?? "true");
    const end = Date.now() + 10_000;
    this.lastLoad = Date.now();
    // A rendered frame can trigger further requests, so it repeats until there are none.
    let drawnLoad = 0;
    while (drawnLoad !== this.lastLoad && Date.now() < end) {
      while ((this.loads > 0 || Date.now() - this.lastLoad < REST) && Date.now() < end) await this.page.waitForTimeout(50);
      drawnLoad = this.lastLoad;
      await this.run("settled()");
    }
    await this.run("draw()");
    await this.page.screenshot({ path: `${folder}/${name}.png` });
  }

  /** Runs an expression in the page, with the functions of `test/support/look.ts`. */
  run(expression: string): Promise<unknown> {
    return this.page.evaluate(`(async () => {
      Object.assign(globalThis, await import("/look.js"));
      return ${expression};
    })()`);
  }
}

const picture = (name: string): string => `data:image/png;base64,${readFileSync(`${folder}/${name}.png`).toString("base64")}`;

/** Writes the README's picture: its screens side by side. */
async function writeReadmePicture(page: Page): Promise<void> {
  await page.setContent(Object.keys(README_SCREENS).map((name) => `<img src="${picture(name)}">`).join(""));
  const packed = (await page.evaluate(`(() => {
    const [width, height, gap] = [${README_SIZE}];
    const canvas = document.createElement("canvas");
    Object.assign(canvas, { width: (width + gap) * document.images.length - gap, height });
    const context = canvas.getContext("2d");
    context.imageSmoothingQuality = "high";
    [...document.images].forEach((image, i) => context.drawImage(image, i * (width + gap), 0, width, height));
    return canvas.toDataURL("image/webp", 0.8);
  })()`)) as string;
  writeFileSync("README.webp", Buffer.from(packed.split(",")[1]!, "base64"));
  console.log("README.webp");
}

async function writeSheet(page: Page, bundle: string, screens: Screen[]): Promise<void> {
  const cells = screens.map(({ name }) => `<figure><img width="${THUMB}" src="${picture(name)}"><figcaption>${name}</figcaption></figure>`);
  await page.setViewportSize({ width: Math.min(screens.length, COLUMNS) * (THUMB + 16) + 16, height: 100 });
  const style = "body{margin:8px;display:flex;flex-wrap:wrap;font:13px sans-serif}figure{margin:8px}";
  await page.setContent(`<style>${style}</style>${cells.join("")}`);
  await page.screenshot({ path: `${folder}/${bundle}.png`, fullPage: true });
  await page.close();
  console.log(`${folder}/${bundle}.png: ${screens.length} screens`);
}
