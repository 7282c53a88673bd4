// The hall of puzzles and its games.
import type { Picture } from "../../tools/art/atlas";
import { circle, drawEmoji, glow, gradient, ink, move, path, picture, type Pictures, rect, stroke, type Tone, tones } from "../kit";

const stars = (count: number, height: number): string =>
  Array.from({ length: count }, (_, i) => circle((i * 173) % 720, (i * 311) % height, 1.6 + (i % 4), "#fff", `opacity="${(0.25 + (i % 5) * 0.13).toFixed(2)}"`)).join("");
const night = (top: string, bottom: string, ...more: string[]): Picture =>
  picture(720, 1600, rect(0, 0, 720, 1600, 0, gradient(top, bottom)) + stars(90, 1600) + more.join(""));

/** A game on its stand. */
function poster(tone: Tone, body: string): Picture {
  const [light, middle, dark] = tones[tone];
  return picture(
    540, 580,
    rect(1, 1, 538, 578, 46, ink) + rect(6, 6, 528, 568, 42, dark) + rect(6, 6, 528, 552, 42, middle) + rect(26, 26, 488, 512, 30, gradient("#4a4f93", "#2a2d5c")) +
      circle(270, 280, 240, glow(light), 'opacity=".5"') + body,
  );
}

const star = (x: number, y: number, size: number, fill: string, edge = ink): string => {
  const points = Array.from({ length: 10 }, (_, i) => {
    const [angle, far] = [(Math.PI * i) / 5 - Math.PI / 2, i % 2 ? 0.5 : 1];
    return `${(x + Math.cos(angle) * size * far).toFixed(1)} ${(y + Math.sin(angle) * size * far).toFixed(1)}`;
  });
  return path(`M${points.join("L")}z`, fill, stroke(edge, size * 0.16));
};
const starPicture = (fill: string, edge: string, shine = ""): Picture => picture(100, 100, star(50, 53, 40, edge, edge) + star(50, 53, 33, fill, fill) + shine);

const strip = (colour: string, light: string): Picture => picture(26, 40, rect(0, 0, 26, 40, 0, colour) + rect(6, 0, 8, 40, 0, light), [2, 2, 2, 2]);
const constellation = [[120, 400], [270, 130], [420, 400], [100, 220], [440, 220], [120, 400]];

/** A picture of how a game is played; a finger shows where to tap. */
const lesson = (body: string, finger?: readonly [x: number, y: number]): Picture =>
  picture(520, 360, rect(1, 1, 518, 358, 30, ink) + rect(6, 6, 508, 348, 26, gradient("#4a4f93", "#2a2d5c")) + body + (finger ? drawEmoji("backhand-index-pointing-up", finger[0] - 30, finger[1], 76, 4) : ""));
const lessons = (type: number, ...pictures: readonly Picture[]): Pictures => Object.fromEntries(pictures.map((one, i) => [`lesson_${type}_${i + 1}`, one]));

const kite = [[130, 180], [260, 70], [390, 180], [260, 290], [130, 180]] as const;
const drawn = (count: number): string =>
  path(`M${kite.map((place) => place.join(" ")).join("L")}`, "none", stroke("#7078c8", 14)) +
  (count > 1 ? path(`M${kite.slice(0, count).map((place) => place.join(" ")).join("L")}`, "none", stroke("#ffb02e", 16)) : "") +
  kite.slice(0, 4).map(([x, y], i) => star(x, y, 34, i < count ? "#ffd65c" : "#9aa2dd")).join("");

const pipe = (way: string, isWet: boolean): string => path(way, "none", stroke(ink, 62)) + path(way, "none", stroke("#a9b1cf", 50)) + path(way, "none", stroke(isWet ? "#4fc3ff" : "#676d8e", 22));
const pipes = (isJoined: boolean, isWet: boolean): string =>
  pipe("M60 180H160", isWet) + pipe(isJoined ? "M160 180H360" : "M160 290H360", isWet) + pipe("M360 180H400", isWet) + drawEmoji(isWet ? "tulip" : "seedling", 412, 130, 84, 4);

const piece = (x: number, y: number, sign: string): string => rect(x, y, 84, 92, 16, ink) + rect(x + 5, y + 5, 74, 82, 12, "#e3cfa6") + rect(x + 5, y + 5, 74, 72, 12, "#fff4dc") + drawEmoji(sign, x + 17, y + 16, 50, 0);
/** Three bones, of which `taken` are down in the tray. */
const pile = (taken: number): string =>
  rect(100, 226, 320, 112, 20, ink) + rect(106, 232, 308, 100, 16, "#7a4a2b") +
  [0, 1, 2].map((i) => piece(118 + i * 100, i < taken ? 236 : 60, "bone")).join("");

/** A line above the goat, drawn up to `part`. */
const shelter = (part: number): string =>
  drawEmoji("goat", 205, 176, 112, 4) + rect(60, 284, 400, 12, 6, "#6cc653", stroke(ink, 5)) +
  [[24, ink], [14, "#a765f5"]].map(([width, colour]) => path("M140 272C140 50 380 50 380 272", "none", `${stroke(colour as string, width as number)} pathLength="1" stroke-dasharray="${part} 2"`)).join("");
const swarm = [[70, 110], [390, 90], [232, 16]].map(([x, y]) => drawEmoji("honeybee", x!, y!, 60, 3)).join("");

export default {
  "GameHall/bg/": {
    hall: night(
      "#3a3f9c", "#1f1f52", circle(360, 720, 520, glow("#8e7fe0"), 'opacity=".55"'),
      ...[[80, 1330], [220, 1400], [520, 1400], [640, 1320]].map(([x, y]) => drawEmoji("paw-prints", x! - 40, y!, 80, 0, 'opacity=".12"')),
    ),
  },
  "GameHall/ui/": {
    "auto/": {
      xyx_img_dakadie: picture(230, 120, rect(2, 12, 226, 96, 26, ink) + rect(7, 17, 216, 84, 22, "#3b3f86")),
      xyx_img_dakadie2: picture(230, 120, rect(2, 2, 226, 114, 30, ink) + rect(7, 7, 216, 102, 26, "#b5761b") + rect(7, 7, 216, 94, 26, gradient("#ffb648", "#f0873a")) + rect(28, 14, 174, 8, 4, "#fff", 'opacity=".45"')),
    },
    game_1: poster("green", drawEmoji("mahjong-red-dragon", 90, 150, 190, 4) + drawEmoji("cherry-blossom", 230, 110, 180, 4) + drawEmoji("paw-prints", 180, 270, 190, 4)),
    game_2: poster("orange", drawEmoji("goat", 110, 170, 320, 5) + drawEmoji("honeybee", 60, 70, 110, 4) + drawEmoji("honeybee", 380, 110, 100, 4)),
    game_3: poster("blue", path("M90 190H250V380H450", "none", stroke(ink, 74)) + path("M90 190H250V380H450", "none", stroke("#a9b1cf", 60)) + path("M90 190H250V380H450", "none", stroke("#4fc3ff", 26)) + drawEmoji("droplet", 370, 120, 130, 4)),
    game_4: poster(
      "purple",
      path(`M${constellation.map((place) => place.join(" ")).join("L")}`, "none", stroke("#ffe28a", 14)) + constellation.slice(0, 5).map(([x, y], i) => star(x!, y!, i ? 44 : 56, "#ffd65c")).join(""),
    ),
    ...lessons(1, lesson(pile(0), [160, 120]), lesson(pile(2), [360, 120]), lesson(drawEmoji("sparkles", 190, 100, 140, 4))),
    ...lessons(2, lesson(shelter(0.55), [282, 100]), lesson(shelter(1) + swarm), lesson(shelter(1) + drawEmoji("red-heart", 180, 116, 56, 3) + drawEmoji("red-heart", 300, 104, 70, 3))),
    ...lessons(3, lesson(pipes(false, false), [260, 270]), lesson(pipes(true, false)), lesson(pipes(true, true))),
    ...lessons(4, lesson(drawn(1), [130, 190]), lesson(drawn(3), [390, 190]), lesson(drawn(5))),
    done: "check-mark-button",
    hint: "light-bulb",
    win: "trophy",
    lost: "crying-face",
  },
  "MiniGameLine/": { fxdd_bg_fxdd: night("#1c2260", "#47307c", circle(360, 760, 460, glow("#6f63d8"), 'opacity=".6"')) },
  "MiniGameLine/ui/": {
    ybh_img_xian01: strip("#ffb02e", "#ffe9a0"),
    ybh_img_xian02: strip("#5a61b5", "#7078c8"),
    ybh_img_star01: starPicture("#ffd65c", "#c9731a", move(0, 0, circle(38, 44, 6, "#fff6c8"))),
    ybh_img_star02: starPicture("#ffffff", "#8f96d8"),
    ybh_img_star03: starPicture("#9aa2dd", "#3f4590"),
    grid: picture(608, 608, Array.from({ length: 81 }, (_, i) => circle(34 + (i % 9) * 67.5, 34 + Math.floor(i / 9) * 67.5, 9, "#fff")).join("")),
  },
} satisfies Pictures;
