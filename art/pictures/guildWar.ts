// The guild war: its field with three ways between two camps, cups, badges and signs.
import { GuildWarCrystalPos, GuildWarTowerPos, type Point, SoldierPos } from "@/module/guild_war/types/GuildWarType";
import {
  backdrop, circle, drawEmoji, gradient, icon, ink, medal, path, picture, type Pictures, plate, rect, star, stroke, type Tone, tones,
} from "../kit";
import { ellipse } from "../scenes";

const [WIDTH, HEIGHT] = [720, 760];
const at = ([x, y]: Point): [x: number, y: number] => [WIDTH / 2 + x, HEIGHT / 2 - y];
const blue = GuildWarCrystalPos[0];
const red = GuildWarCrystalPos[1];

const way = (points: readonly Point[], colour: string, width: number, fall = 0): string =>
  path(`M${points.map((point) => at(point).map((value, i) => value + i * fall).join(" ")).join("L")}`, "none", stroke(colour, width));

const ways = Object.values(SoldierPos).map((points) => [blue, ...points, red]);
const camp = (point: Point, tone: Tone): string => {
  const [x, y] = at(point);
  const [light, middle, dark] = tones[tone];
  return ellipse(x, y + 8, 96, 52, dark) + ellipse(x, y, 96, 52, middle) + ellipse(x, y - 4, 74, 38, light, 'opacity=".55"');
};
const plinth = (point: Point, tone: Tone): string => {
  const [x, y] = at(point);
  return ellipse(x, y + 34, 50, 24, tones[tone][2]) + ellipse(x, y + 28, 50, 24, tones[tone][1]);
};
const bushes: [emoji: string, x: number, y: number, size: number][] = [
  ["deciduous-tree", 300, 150, 92], ["deciduous-tree", 420, 620, 92], ["evergreen-tree", 214, 330, 74], ["evergreen-tree", 520, 470, 74],
  ["rock", 330, 236, 52], ["rock", 384, 540, 52], ["deciduous-tree", 196, 200, 64], ["deciduous-tree", 530, 590, 64], ["herb", 356, 480, 40], ["herb", 356, 300, 40],
];

/** Green on one side, sand on the other, seen from above. */
const field = picture(
  WIDTH, HEIGHT,
  rect(6, 14, 708, 740, 70, "#3f6a35") + rect(6, 6, 708, 734, 70, gradient("#f0cf8e", "#9fdc7a")) +
    path("M14 690V76Q14 14 76 14H150Q330 300 706 620V676Q706 732 644 732H76Q14 732 14 690z", "#8fd873", 'opacity=".65"') +
    ways.map((points) => way(points, "#a8794a", 74, 8)).join("") + ways.map((points) => way(points, "#e9c48c", 66)).join("") + ways.map((points) => way(points, "#f6ddb0", 40, -4)).join("") +
    camp(blue, "blue") + camp(red, "red") +
    Object.values(GuildWarTowerPos).map(([own, other]) => plinth(own, "blue") + plinth(other, "red")).join("") +
    bushes.map(([emoji, x, y, size]) => ellipse(x, y, size * 0.36, size * 0.1, ink, 'opacity=".2"') + drawEmoji(emoji, x - size / 2, y - size * 0.92, size, 1.5)).join(""),
);

const cup = (tone: Tone, broken = false): string => {
  const [light, middle, dark] = tones[tone];
  const bowl = path("M18 10H62L58 38Q54 52 40 54Q26 52 22 38z", gradient(light, middle), stroke(ink, 4));
  const handles = path("M19 16Q4 14 8 28Q12 38 23 38M61 16Q76 14 72 28Q68 38 57 38", "none", stroke(ink, 9)) + path("M19 16Q4 14 8 28Q12 38 23 38M61 16Q76 14 72 28Q68 38 57 38", "none", stroke(middle, 4));
  const foot = rect(34, 52, 12, 12, 2, dark, stroke(ink, 3)) + rect(24, 62, 32, 10, 4, dark, stroke(ink, 4));
  return handles + bowl + foot + (broken ? path("M42 8L34 24L46 32L38 54", "none", stroke(ink, 4)) : path("M28 16L30 34", "none", stroke("#fff", 4)));
};
const seal = (emoji: string, tone: Tone) => picture(120, 120, star(tone, 120).body + drawEmoji(emoji, 28, 26, 64, 2));

export const cups = { gold: picture(80, 80, cup("gold")), broken: picture(80, 80, cup("grey", true)), grey: picture(80, 80, cup("white")) };

export default {
  "guild_war/new_ui/": {
    backdrop: backdrop("#4f6fc8", "#8a4a8f"),
    field,
    gjls_img_pm1: plate(220, 250, 26, "#d9a12a", "#96611a", ink),
    gjls_img_pm2: plate(220, 250, 26, tones.white[1], tones.white[2], ink),
    gjls_img_pm3: plate(220, 250, 26, tones.orange[1], tones.orange[2], ink),
    lane: picture(96, 52, rect(3, 3, 90, 46, 20, ink) + rect(6, 6, 84, 38, 17, gradient(tones.blue[1], tones.blue[2]))),
    mine: icon("backhand-index-pointing-down", 52),
    lit: picture(72, 72, circle(36, 36, 33, "#fff3b0", 'opacity=".75"') + drawEmoji("flashlight", 14, 14, 44, 1.5)),
    dark: picture(72, 72, circle(36, 36, 30, ink, 'opacity=".55"') + drawEmoji("white-question-mark", 20, 20, 32, 0)),
    duel: picture(250, 104, rect(3, 3, 244, 98, 26, ink, 'opacity=".78"') + rect(6, 6, 238, 92, 23, "none", stroke("#8f9ae8", 3))),
    swords: icon("crossed-swords", 60),
    enrol: medal("clipboard", "green"),
    line_up: medal("chess-pawn", "blue"),
    fights: medal("crossed-swords", "red"),
    matches: medal("scroll", "purple"),
    shop: medal("convenience-store", "orange"),
    ranks: medal("bar-chart", "teal"),
    rewards: medal("wrapped-gift", "pink"),
    peak: medal("crown", "gold"),
    flare: medal("flashlight", "yellow"),
    nobody: icon("white-question-mark", 90),
    tick: icon("check-mark-button", 44),
    missing: icon("cross-mark-button", 44),
  },
  "guild_war/new_ui/ui_atlas/": {
    gjls_img_xjb1: cups.gold, gjls_img_xjb2: cups.broken, gjls_img_xjb3: cups.grey,
    gjls_img_win: seal("trophy", "gold"), gjls_img_lose: seal("broken-heart", "grey"), gjls_img_draw: seal("handshake", "blue"),
  },
} satisfies Pictures;

