import { festivals } from "../../data/activity/festivals";
import { runs } from "../../data/activity/runs";
import {
  drawEmoji, glow, gradient, icon, ink, medal, move, path, picture, type Pictures, rays, rect, stroke, type Tone, tones,
} from "../kit";

/** The head of a page, behind its title on the left and its emblem on the right. */
function banner(tone: Tone): Pictures[string] {
  const [light, middle, dark] = tones[tone];
  const paws = [[60, 96], [210, 20], [330, 120], [420, 30]].map(([x, y]) => drawEmoji("paw-prints", x!, y!, 64, 0, 'opacity=".08"')).join("");
  return picture(
    640,
    190,
    rect(1, 1, 638, 188, 30, ink) + rect(4, 4, 632, 182, 27, dark) + rect(4, 4, 632, 174, 27, gradient(middle, dark)) + paws +
      `<svg x="4" y="4" width="632" height="174">${move(360, -96, rays(360, light, "#ffffff"))}</svg>` +
      rect(30, 11, 580, 7, 3.5, "#fff", 'opacity=".35"'),
  );
}

/** Colours between a tone and the blue below it, which would blend to grey. */
const dusk: Partial<Record<Tone, string>> = {
  yellow: "#c4265e", orange: "#c4265e", gold: "#c4265e", brown: "#b02a6a", red: "#a31f8a", pink: "#8a34c0", teal: "#1d6fc8", green: "#1390a0",
};

/** Behind a page: its colour, strongest at the top. */
function shine(tone: Tone): Pictures[string] {
  const colour = tones[/yellow|gold|brown/.test(tone) ? "orange" : tone][2];
  const light = rect(0, -64, 128, 128, 0, glow(dusk[tone] ?? colour)) + (dusk[tone] ? rect(16, -42, 96, 84, 0, glow(colour)) : "");
  return picture(128, 64, `<svg width="128" height="64">${light}</svg>`);
}
const inUse = [...new Set(runs.map(({ look }) => look[1]))];

/** Flags on a line that hangs from a corner of a festival's window, with its sign between them. */
function garland(emoji: string, tone: Tone): Pictures[string] {
  const [light, middle] = tones[tone];
  const flag = (x: number, i: number): string => {
    const y = 4 + 22 * Math.sin((Math.PI * x) / 200);
    return path(`M${x - 12} ${y}h24l-12 24z`, [middle, "#fff", light][i % 3]!, stroke(ink, 3));
  };
  const flags = [14, 44, 132, 160, 186].map(flag).join("");
  return picture(206, 66, path("M-20 -6Q100 58 216 -8", "none", stroke(ink, 4)) + flags + drawEmoji(emoji, 65, 18, 44, 2));
}

export default {
  "ext_ui/activity/": {
    "entranceIcon/": Object.fromEntries([
      ...runs.map(({ code, look }) => [`act${code}`, medal(...look)]),
      ...festivals.map(({ entrance, look }) => [`festival${entrance}`, medal(...look)]),
    ]),
    "title/": Object.fromEntries(runs.map(({ code, look: [emoji] }) => [`act${code}`, icon(emoji, 176)])),
    "background/": Object.fromEntries(inUse.map((tone) => [tone, banner(tone)])),
    "garland/": Object.fromEntries(festivals.map(({ entrance, look }) => [`festival${entrance}`, garland(...look)])),
    "glow/": Object.fromEntries([
      ...inUse.map((tone) => [tone, shine(tone)]), ...festivals.map(({ entrance, look }) => [`festival${entrance}`, shine(look[1])]),
    ]),
  },
} satisfies Pictures;
