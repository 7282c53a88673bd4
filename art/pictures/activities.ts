import { festivals } from "../../data/activity/festivals";
import { runs } from "../../data/activity/runs";
import { draw, glow, icon, ink, medal, move, picture, type Pictures, rays, rect, down, type Tone, tones } from "../kit";

/** The head of a page, behind its title on the left and its emblem on the right. */
function banner(tone: Tone): Pictures[string] {
  const [light, middle, dark] = tones[tone];
  const paws = [[60, 96], [210, 20], [330, 120], [420, 30]].map(([x, y]) => draw("paw-prints", x!, y!, 64, 0, 'opacity=".08"')).join("");
  return picture(
    640,
    190,
    rect(1, 1, 638, 188, 30, ink) + rect(4, 4, 632, 182, 27, dark) + rect(4, 4, 632, 174, 27, down(middle, dark)) + paws +
      `<svg x="4" y="4" width="632" height="174">${move(360, -96, rays(360, light, "#ffffff"))}</svg>` +
      rect(30, 11, 580, 7, 3.5, "#fff", 'opacity=".35"'),
  );
}

/** Behind a page: its colour, strongest at the top. Gold and brown would turn the blue below them grey. */
function shine(tone: Tone): Pictures[string] {
  const colour = tones[/yellow|gold|brown/.test(tone) ? "orange" : tone][2];
  return picture(128, 64, `<svg width="128" height="64">${rect(0, -64, 128, 128, 0, glow(colour))}</svg>`);
}
const inUse = [...new Set(runs.map(({ look }) => look[1]))];

export default {
  "ext_ui/activity/": {
    "entranceIcon/": Object.fromEntries([
      ...runs.map(({ code, look }) => [`act${code}`, medal(...look)]),
      ...festivals.map(({ entrance, look }) => [`festival${entrance}`, medal(...look)]),
    ]),
    "title/": Object.fromEntries(runs.map(({ code, look: [emoji] }) => [`act${code}`, icon(emoji, 176)])),
    "background/": Object.fromEntries(inUse.map((tone) => [tone, banner(tone)])),
    "glow/": Object.fromEntries(inUse.map((tone) => [tone, shine(tone)])),
  },
} satisfies Pictures;
