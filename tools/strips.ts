// Film strips of animations, for those who make them.
import type { Page } from "playwright-core";

type Run = (code: string) => Promise<unknown>;

/** Number of pictures, seconds between them, and the area shown. */
interface Film {
  times: number;
  gap: number;
  clip?: { x: number; y: number; width: number; height: number };
}

/** The battlefield's area on a canvas of half size. */
const FIELD = { x: 0, y: 150, width: 360, height: 360 };

/** Writes a film strip of a skill. `board` is a page that combines the pictures. */
export async function writeStrip(skill: string, file: string, page: Page, run: Run, board: Page): Promise<void> {
  await page.setViewportSize({ width: 360, height: 640 });
  const [id, place = 2, enemies = "1", friends = ""] = skill.split("-");
  const targets = (text: string | number): string => JSON.stringify(`${text}`.split("").map(Number));
  const cast = `castSkill(${id}, ${place}, ${targets(enemies)}, ${targets(friends)})`;
  // A first run loads the models.
  await run(`${cast}, await rehearse(until)`);
  await run(cast);
  await writeFilm(file, page, run, board, { times: 12, gap: 0.13, clip: FIELD }, "isOver()");
}

/** Writes a film strip of what follows the last of several taps on a screen. */
export async function writeTaps(taps: readonly string[], file: string, page: Page, run: Run, board: Page): Promise<void> {
  for (const tap of taps) await run(`until(() => tryTap(${JSON.stringify(tap)}) || scrollOn()).then(settled)`);
  await writeFilm(file, page, run, board, { times: 16, gap: 0.2 });
  await run("goOn()");
}

async function writeFilm(file: string, page: Page, run: Run, board: Page, { times, gap, clip }: Film, isOver = "false"): Promise<void> {
  const pictures: string[] = [];
  for (let i = 0; i < times; i++) {
    await run(`advance(${gap}), await draw()`);
    pictures.push((await page.screenshot({ clip })).toString("base64"));
    if (await run(isOver)) break;
  }
  await board.setViewportSize({ width: 4 * 366, height: 100 });
  const cells = pictures.map((picture) => `<img width="360" src="data:image/png;base64,${picture}">`);
  await board.setContent(`<style>body{margin:2px}img{margin:2px}</style>${cells.join("")}`);
  await board.screenshot({ path: file, fullPage: true });
  await board.close();
}
