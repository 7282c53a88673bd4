// What heroes and the trainer wear, ride and collect. Names are the icons of the tables: `rune/1_3`, `toy/2`.
import type { Picture } from "../../tools/art/atlas";
import { type Gear, hats, weapons } from "../gear";
import { circle, drawEmoji, gradient, ink, move, path, picture, type Pictures, rect, star, stroke, type Tone, tones } from "../kit";
import vehicles from "../models/vehicles";
import { atRest } from "../rig";

const size = 128;
const edge = stroke(ink, 5);
const square = (body: string): Picture => picture(size, size, body);
const numbered = <T>(list: readonly T[], paint: (entry: T, i: number) => Picture, ending = "") => Object.fromEntries(list.map((entry, i) => [`${i + 1}${ending}`, paint(entry, i)]));
const corner = (name: string, at = 70, wide = 54) => drawEmoji(name, at, at, wide, 3);

/** A drawing turned and fitted into the square. */
const fitted = ({ shows: { width, height, body } }: Gear, turn = 0, wide = 116): string => {
  const scale = wide / Math.max(width, height);
  return `<g transform="translate(64 64) rotate(${turn}) scale(${scale}) translate(${-width / 2} ${-height / 2})">${body}</g>`;
};

const vest =
  path("M36 14Q64 34 92 14L112 34Q104 54 106 74Q108 100 64 118Q20 100 22 74Q24 54 16 34z", gradient("#dfe6f5", "#8b96ba"), edge) +
  path("M64 30V112", "none", stroke(ink, 4)) + path("M24 66Q64 84 104 66V78Q64 96 24 78z", tones.yellow[1], stroke(ink, 4)) + drawEmoji("paw-prints", 44, 36, 40, 0, 'opacity=".55"');
const boot = (x: number, y: number, wide: number) =>
  `<g transform="translate(${x} ${y}) scale(${wide})">${path("M12 8H48V50Q78 52 84 78V90H12z", gradient("#e3a26c", "#a8623c"), edge) + rect(6, 2, 48, 18, 8, "#fff3dd", edge) + path("M10 92H86", "none", stroke("#5b3a2a", 12)) + path("M50 54L38 60M56 62L44 68", "none", stroke("#fff3dd", 5))}</g>`;

/** What a stone shows, and its colour: two families are red, two green, two blue. */
const suits: [sign: string, tone: Tone][] = [["tooth", "red"], ["fire", "red"], ["four-leaf-clover", "green"], ["shield", "green"], ["droplet", "blue"], ["high-voltage", "blue"]];
const stones = [
  "M64 22L98 42V86L64 106L30 86V42z",
  "M64 18L102 40V88L64 110L26 88V40z",
  "M64 14L92 26L106 56L98 92L64 112L30 92L22 56L36 26z",
  "M64 12L94 24L110 56L100 94L64 114L28 94L18 56L34 24z",
  "M64 8L82 22L106 26L108 52L120 66L106 84L98 106L76 108L64 120L52 108L30 106L22 84L8 66L20 52L22 26L46 22z",
  "M64 4L82 18L108 22L112 50L124 66L110 86L102 110L78 112L64 124L50 112L26 110L18 86L4 66L16 50L20 22L46 18z",
];
const rims = ["#8b8fb0", "#b0b6d0", "#dfe6f5", "#e3a26c", "#ffd24d", "#fff3b0"];
const rune = ([sign, tone]: [string, Tone], level: number): Picture => {
  const [light, middle, dark] = tones[tone];
  const glow = level > 3 ? circle(64, 64, 62, light, `opacity="${level === 4 ? 0.35 : 0.55}"`) : "";
  const pips = Array.from({ length: (level % 2) + 1 }, (_, i) => circle(64 + (i - (level % 2) / 2) * 16, 104 + (level > 3 ? 6 : 0), 6, "#fff3b0", stroke(ink, 3))).join("");
  return square(
    glow + path(stones[level]!, rims[level]!, edge) + `<g transform="translate(64 64) scale(.8) translate(-64 -64)">${path(stones[level]!, gradient(middle, dark), stroke(ink, 4)) + path(stones[level]!, "none", `${stroke(light, 5)} opacity=".5"`)}</g>` + drawEmoji(sign, 37, 34, 54, 3) + pips,
  );
};

/** Treasures have rays behind them. */
const holy = (tone: Tone, sign: string): Picture => {
  const [light, middle] = tones[tone];
  const rays = Array.from({ length: 8 }, (_, i) => path("M0 -30L-9 -60Q0 -66 9 -60z", light, `transform="translate(64 64) rotate(${i * 45})" opacity=".8"`)).join("");
  return square(rays + circle(64, 64, 50, middle, 'opacity=".45"') + circle(64, 64, 42, light, 'opacity=".6"') + drawEmoji(sign, 20, 18, 88, 3.4));
};

/** A stone with the sign that it engraves on a treasure. */
const engravings: [sign: string, tone: Tone][] = [["shield", "teal"], ["high-voltage", "yellow"], ["fire", "red"], ["bullseye", "orange"], ["crossed-swords", "purple"], ["snowflake", "blue"]];
const stone = ([sign, tone]: [string, Tone]): Picture =>
  square(path(stones[1]!, gradient("#f1f3ff", "#8b93c4"), edge) + circle(64, 64, 33, tones[tone][1], stroke(tones[tone][2], 5)) + drawEmoji(sign, 41, 41, 46, 2.6));

const ride = (i: number): string => {
  const [front, back] = [`vehicle_${i + 1}`, `vehicle_${i + 1}_back`].map((name) => atRest(vehicles[`model/${name}/${name}`]!.parts));
  const [x, y, scale] = [[62, 62, 0.42], [62, 66, 0.43], [71, 66, 0.3], [64, 74, 0.42], [61, 62, 0.385], [64, 86, 0.4]][i]!;
  return `<g transform="translate(${x} ${y}) scale(${scale})">${back}${front}</g>`;
};

const toys = [["teddy-bear", "pink"], ["tennis", "green"], ["duck", "yellow"], ["yo-yo", "red"], ["soccer-ball", "blue"], ["nesting-dolls", "purple"]] as const;
/** Colours that turn the duck emoji into a rubber duck. */
const PLUMAGE: Readonly<Record<string, string>> = {
  "#44911b": "#ffdc5e", "#d3d3d3": "#ffdc5e", "#a56953": "#ffc93c", "#9b9b9b": "#f2a92c", "#f9c23c": "#ff8a3c",
};
const toy = (sign: string, at: number, size: number, line: number): string => {
  const drawing = drawEmoji(sign, at, at, size, line);
  return sign === "duck" ? drawing.replace(/#[0-9a-f]{6}/g, (colour) => PLUMAGE[colour] ?? colour) : drawing;
};
const treasures = [["diya-lamp", "yellow"], ["crystal-ball", "purple"], ["nazar-amulet", "blue"], ["hourglass-done", "orange"], ["bellhop-bell", "gold"], ["compass", "red"], ["trophy", "yellow"], ["prayer-beads", "green"]] as const;

/** A ring around an avatar, with something in its corners. */
const frame = ([tone, sign, second = sign]: [Tone, string, string?]): Picture => {
  const [light, middle, dark] = tones[tone];
  const ring = (inset: number, wide: number, colour: string) => rect(inset, inset, 160 - 2 * inset, 160 - 2 * inset, 40 - inset / 2, "none", `stroke="${colour}" stroke-width="${wide}"`);
  return picture(160, 160, ring(18, 20, ink) + ring(18, 14, dark) + ring(17, 9, middle) + ring(15, 3, light) + drawEmoji(sign, 0, 0, 46, 3) + drawEmoji(sign, 114, 114, 46, 3) + drawEmoji(second, 120, 4, 34, 3) + drawEmoji(second, 6, 122, 34, 3));
};

/** A banner with wings; its middle is free for the title's name. */
const badge = ([tone, sign]: [Tone, string], i: number): Picture => {
  const [light, middle, dark] = tones[tone];
  const wing = path("M74 40Q30 8 6 14Q12 26 24 30Q14 34 10 42Q22 48 34 46Q28 54 30 60Q52 66 78 58z", i > 5 ? "#ffe27a" : "#f4f6ff", edge);
  return picture(
    300,
    104,
    (i > 2 ? wing + `<g transform="translate(300) scale(-1 1)">${wing}</g>` : "") + path("M50 34H250L272 58L250 82H50L28 58z", dark, stroke(ink, 7)) + path("M52 34H248L268 56L248 76H52L32 56z", gradient(light, middle)) +
      path("M60 42H240", "none", `${stroke("#fff", 5)} opacity=".55"`) + (i > 5 ? [92, 208].map((x) => move(x - 14, 70, star("yellow", 28).body)).join("") : "") + drawEmoji(sign, 126, 0, 48, 3.2),
  );
};

export default {
  "shuzhi/equip/": {
    1: square(fitted(weapons.katana, 42)),
    2: square(fitted(hats.plume, 0, 118)),
    3: square(vest),
    4: square(boot(34, 8, 0.92) + boot(6, 30, 0.98)),
    stone: square(path("M22 78L34 40L66 20L98 34L110 74L84 106L44 104z", gradient("#9fc4e8", "#4a7fc0"), edge) + path("M34 42L64 24L74 52L46 66z", "#e4f4ff") + path("M74 52L98 36L106 72L84 84z", "#7fb4e8") + corner("hammer", 62, 62)),
    stone_big: square(path("M18 82L30 40L66 14L104 32L114 76L84 110L40 108z", gradient("#ffd98a", "#d07a10"), edge) + path("M32 42L64 20L76 52L44 66z", "#fff6da") + path("M76 52L102 34L110 72L86 86z", "#ffbd2b") + corner("hammer", 62, 62)),
  },
  "shuzhi/rune/": {
    ...Object.fromEntries(suits.flatMap((suit, i) => stones.map((_, level) => [`${i + 1}_${level + 1}`, rune(suit, level)]))),
    dust: square(path("M20 96Q64 40 108 96Q112 112 64 112T20 96z", gradient("#d9a8ff", "#6a34bd"), edge) + drawEmoji("sparkles", 26, 14, 76, 3)),
    ticket: square(drawEmoji("ticket", 8, 12, 104, 3.4) + `<g transform="translate(58 58) scale(.52)">${rune(suits[4]!, 4).body}</g>`),
  },
  "shuzhi/treasure/": {
    ...numbered(treasures, ([sign, tone]) => holy(tone, sign)),
    ...Object.fromEntries(engravings.map((engraving, i) => [`stone_${i + 1}`, stone(engraving)])),
    exp: holy("teal", "scroll"),
    dust: square(drawEmoji("amphora", 14, 8, 100, 3.4) + corner("sparkles")),
    ticket: square(drawEmoji("ticket", 8, 12, 104, 3.4) + corner("crystal-ball", 64, 58)),
  },
  "shuzhi/toy/": {
    ...numbered(toys, ([sign]) => square(toy(sign, 10, 108, 3.6))),
    ...numbered(toys, ([sign, tone]) => picture(280, 280, circle(140, 140, 128, tones[tone][0], 'opacity=".4"') + circle(140, 140, 100, tones[tone][0], 'opacity=".5"') + toy(sign, 42, 196, 6)), "_big"),
    cotton: square([[42, 74, 30], [84, 76, 32], [62, 48, 34]].map(([x, y, r]) => circle(x!, y!, r!, "#ffffff", edge)).join("") + path("M40 70Q62 40 86 72Q64 92 40 70z", "#ffffff", stroke("#fff", 16)) + path("M50 58Q62 46 72 58M48 82Q60 74 70 84", "none", stroke("#c9d3f2", 5))),
    screw: square(drawEmoji("nut-and-bolt", 10, 10, 108)),
    coin: square(circle(64, 66, 52, ink) + circle(64, 64, 49, gradient("#e4ebff", "#93a0cf")) + circle(64, 64, 37, "#b3bedf", stroke("#8390bf", 4)) + drawEmoji("paw-prints", 36, 34, 56, 0)),
    coin_gold: square(circle(64, 66, 52, ink) + circle(64, 64, 49, gradient("#fff0a0", "#e8941a")) + circle(64, 64, 37, "#ffc93c", stroke("#c9780f", 4)) + drawEmoji("paw-prints", 36, 34, 56, 0)),
    lock: square(drawEmoji("locked", 10, 8, 108)),
  },
  "shuzhi/vehicle/": {
    ...numbered(Array.from({ length: 6 }), (_, i) => square(ride(i))),
    ...numbered(Array.from({ length: 6 }), (_, i) => square(ride(i) + drawEmoji("puzzle-piece", 76, 76, 48, 3)), "_chip"),
    oil: square(drawEmoji("oil-drum", 14, 8, 104) + corner("droplet", 74, 50)),
    wheel: square(drawEmoji("wheel", 10, 10, 108)),
    box: square(drawEmoji("package", 8, 10, 108) + corner("wheel", 66, 58)),
  },
  "shuzhi/frame/": numbered([["brown", "bone"], ["green", "four-leaf-clover"], ["blue", "snowflake"], ["pink", "red-heart", "cherry-blossom"], ["purple", "crescent-moon", "star"], ["orange", "fire"], ["red", "crown", "gem-stone"], ["gold", "trophy", "glowing-star"]] as [Tone, string, string?][], frame),
  "shuzhi/title/": numbered([["green", "paw-prints"], ["blue", "bone"], ["blue", "shield"], ["purple", "crossed-swords"], ["purple", "books"], ["orange", "fire"], ["orange", "crown"], ["red", "trophy"], ["red", "dragon-face"], ["gold", "gem-stone"]] as [Tone, string][], badge),
} satisfies Pictures;
