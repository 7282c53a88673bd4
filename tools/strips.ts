// Film strips of skills, for those who write their presentations.
import type { Page } from "playwright-core";

type Run = (code: string) => Promise<unknown>;

const TIMES = 12;
const GAP = 0.13;
/** The battlefield on a canvas of half its size. */
const FIELD = { x: 0, y: 150, width: 360, height: 360 };

/** Plays a skill in slow motion; the board puts its pictures into one. */
export async function writeStrip(skill: string, file: string, page: Page, run: Run, board: Page): Promise<void> {
  await page.setViewportSize({ width: 360, height: 640 });
  const [id, place = 2, enemies = "1", friends = ""] = skill.split("-");
  const targets = (text: string | number): string => JSON.stringify(`${text}`.split("").map(Number));
  const cast = `castSkill(${id}, ${place}, ${targets(enemies)}, ${targets(friends)})`;
  // Once for the models that it needs.
  await run(`${cast}, await rehearse(until)`);
  await run(cast);
  const pictures: string[] = [];
  for (let i = 0; i < TIMES; i++) {
    await run(`advance(${GAP}), await draw()`);
    pictures.push((await page.screenshot({ clip: FIELD })).toString("base64"));
    if (await run("isOver()")) break;
  }
  await board.setViewportSize({ width: 4 * 366, height: 100 });
  const cells = pictures.map((picture) => `<img width="360" src="data:image/png;base64,${picture}">`);
  await board.setContent(`<style>body{margin:2px}img{margin:2px}</style>${cells.join("")}`);
  await board.screenshot({ path: file, fullPage: true });
  await board.close();
}
