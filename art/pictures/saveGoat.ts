// The goat's puzzle: its board, and all that stands and flies on it.
import type { Picture } from "../../tools/art/atlas";
import { backdrop, circle, drawEmoji, glow, gradient, ink, path, picture, type Pictures, rect, stroke } from "../kit";
import { bush, cloud, ellipse, type Shades, sun, tree } from "../scenes";

const leaf: Shades = ["#5fae63", "#83c96f", "#b8e88f"];

/** The air over a meadow, far behind the board's ground. */
const air = picture(
  700, 800,
  rect(0, 0, 700, 800, 0, gradient("#6fc3f2", "#dff4ff")) + sun(590, 120, "#fff3b0", 46) + cloud(60, 70, 1.1) + cloud(420, 190, 0.8, 0.75) + cloud(230, 320, 0.65, 0.6) +
    path("M0 560Q120 470 260 540T520 520T700 560V800H0z", "#a9dfa0", 'opacity=".8"') + path("M0 650Q160 560 330 630T700 610V800H0z", "#8fd18a", 'opacity=".85"') +
    `<g opacity=".55">${tree([90, 640, 0.6], leaf)}${tree([610, 630, 0.7], leaf)}${bush([430, 640, 0.7], leaf)}</g>`,
);

const soil = (spots: readonly (readonly [number, number])[]): Picture =>
  picture(50, 50, rect(0, 0, 50, 50, 0, "#b0764a") + spots.map(([x, y]) => ellipse(x, y, 6, 4, "#94603a")).join(""));
const turf = picture(
  58, 30,
  rect(0, 8, 58, 12, 5, "#4da84b") + [4, 15, 26, 37, 48].map((x, i) => ellipse(x + 3, 18, 6.5, 6 + (i % 2) * 4, "#4da84b")).join("") + rect(2, 7, 54, 8, 4, "#8fdc62") +
    path("M12 8q-3 -8 -7 -7q4 2 5 7zM14 8q3 -7 8 -6q-5 2 -6 6zM42 8q-3 -6 -6 -6q3 2 4 6z", "#6cc653"),
);

const bee = picture(
  52, 40,
  path("M4 22L14 16V28z", ink, stroke(ink, 3)) + ellipse(28, 23, 19, 14, ink) + ellipse(28, 23, 16, 11.5, "#ffc83d") + ellipse(27, 18, 11, 4, "#ffe89a") +
    path("M20 12.5Q16 23 20 33.5M28 11.5Q25 23 28 34.5", "none", stroke(ink, 5)) + circle(38, 20, 4.6, "#fff") + circle(39.4, 20.6, 2.5, ink) +
    path("M33 13L41 16", "none", stroke(ink, 2.6)) + path("M38 11Q41 3 46 5M42 13Q47 8 50 11", "none", stroke(ink, 2)),
);
const wing = picture(26, 30, ellipse(13, 15, 11.5, 13.5, ink) + ellipse(13, 15, 9, 11, "#e3f6ff") + ellipse(10, 11, 4, 5, "#fff"));

const band = (y: number, half: number, fill: string): string => rect(50 - half, y, half * 2, 19, 9.5, fill, stroke(ink, 4));
const hive = picture(
  100, 110,
  path("M50 2V16", "none", stroke(ink, 12)) + path("M50 2V16", "none", stroke("#8a5a3c", 6)) + band(14, 24, "#ffd77a") + band(30, 36, "#f9bd4c") + band(46, 44, "#ffd77a") + band(62, 42, "#f9bd4c") + band(78, 30, "#ffd77a") +
    ellipse(50, 66, 14, 15, ink) + ellipse(50, 67, 10, 11, "#6b3d22"),
);

const balloon = picture(
  64, 78,
  path("M26 66H38L32 58z", "#fb5a5f", stroke(ink, 4)) + ellipse(32, 32, 29, 31, ink) + ellipse(32, 32, 25, 27, "#d63f52") + ellipse(31, 30, 23, 24, "#fb6a6f") + ellipse(22, 20, 6, 9, "#fff", 'opacity=".7" transform="rotate(24 22 20)"'),
);
const rock = picture(
  58, 58,
  path("M10 2H46L56 12V46L46 56H12L2 46V12z", "#8b93ab", stroke(ink, 4)) + path("M12 6H45L51 13L40 20H14L7 13z", "#c3c9dc") + path("M14 20H40L44 42L38 50H16L9 42z", "#a5adc4") + path("M22 20L26 29L21 36", "none", stroke("#5e6580", 2.5)),
);
const cracks = picture(58, 58, path("M20 5L27 20L17 31L28 41L22 53M27 20L41 25L37 38L50 44M17 31L5 34", "none", stroke(ink, 4)));
const drop = picture(
  46, 56,
  path("M23 3C31 17 43 25 43 36A20 18 0 0 1 3 36C3 25 15 17 23 3z", "#7a45d6", stroke(ink, 4)) + path("M23 12C28 22 37 28 37 36A14 13 0 0 1 23 49z", "#a765f5") + ellipse(14, 36, 4, 7, "#fff", 'opacity=".7"'),
);

const pill = (size: number, fill: string): Picture => picture(size, size, circle(size / 2, size / 2, size / 2, fill), (size - 2) / 2);
const waves = (fill: string, top: string): Picture =>
  picture(900, 60, path(`M0 14${Array.from({ length: 9 }, () => "q25 -16 50 0t50 0").join("")}V60H0z`, fill) + path(`M0 14${Array.from({ length: 9 }, () => "q25 -16 50 0t50 0").join("")}`, "none", stroke(top, 4)));

export default {
  "miniGameSaveGoat/ui/": {
    air, turf, bee, wing, hive, balloon, rock, cracks, drop,
    soil1: soil([[12, 14], [36, 34]]),
    soil2: soil([[34, 12], [14, 38]]),
    soil3: soil([[24, 26]]),
    edge: picture(20, 20, rect(0, 0, 20, 20, 7, ink), 9),
    frame: picture(60, 60, rect(3, 3, 54, 54, 22, "none", stroke(ink, 6)) + rect(7, 7, 46, 46, 18, "none", stroke("#fff0cf", 3)), 28),
    stroke_edge: pill(20, ink),
    stroke: pill(14, "#a765f5"),
    stroke_faint: pill(8, "#ffffff"),
    string: picture(6, 20, rect(0, 0, 6, 20, 0, ink) + rect(1.5, 0, 3, 20, 0, "#fff"), [0, 8, 0, 8]),
    water: waves("#3ba2fb", "#d6f3ff"),
    water_back: waves("#2a7fd6", "#8fd0ff"),
    goat: picture(120, 120, drawEmoji("goat", 6, 6, 108, 3)),
    clock: picture(96, 96, circle(48, 48, 46, ink) + circle(48, 48, 41, "#fff0cf") + circle(48, 48, 33, glow("#ffffff")) + [0, 90, 180, 270].map((turn) => `<g transform="rotate(${turn} 48 48)">${rect(46, 11, 4, 7, 2, "#b67c47")}</g>`).join("")),
    grid: picture(700, 800, path([...Array(15)].map((_, i) => `M${i * 50} 0V800`).join("") + [...Array(17)].map((_, i) => `M0 ${i * 50}H700`).join(""), "none", stroke("#ffffff", 2))),
    fear: "sweat-droplets",
    joy: "red-heart",
    pain: "dizzy",
    burst: "collision",
    stop: "prohibited",
  },
  "miniGameSaveGoat/bg/": { meadow: backdrop("#74c26f", "#2b7f62") },
} satisfies Pictures;
