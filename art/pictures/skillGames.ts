// The fields of the games of skill. Pages show them 720 wide, cut above where a phone is shorter.
import type { Picture } from "../../tools/art/atlas";
import { circle, drawEmoji, gradient, icon, ink, move, path, picture, type Pictures, rect, stroke } from "../kit";
import { cloud, ellipse, hill, mountain, pine, type Shades, sun, woods } from "../scenes";

const frosted: Shades = ["#5f9fbd", "#8cc7dc", "#ffffff"];
const gloomy: Shades = ["#2b1b54", "#43306b", "#6a4a8f"];

/** Height of a field, which suits all phones. Landscapes are drawn half as large again and scaled down. */
const [HEIGHT, SCALE] = [860, 2 / 3];
type Place = [x: number, y: number, size?: number];
const placed =
  (what: (place: Place, shades: Shades) => string) =>
  ([x, y, size]: Place, shades: Shades): string => what([x, y * SCALE, size], shades);
const low = {
  sun: (x: number, y: number, colour: string, radius?: number) => sun(x, y * SCALE, colour, radius),
  cloud: (x: number, y: number, size: number, opacity?: number) => cloud(x, y * SCALE, size, opacity),
  hill: (y: number, edge: string, top: string, bottom: string) => hill(y * SCALE, edge, top, bottom),
  woods: (y: number, colour: string) => woods(y * SCALE, colour),
  draw: (name: string, x: number, y: number, ...rest: [number, number?, string?]) => drawEmoji(name, x, y * SCALE, ...rest),
  pine: placed(pine), mountain: placed(mountain),
};
const air = (top: string, bottom: string): string => rect(0, 0, 720, HEIGHT, 0, gradient(top, bottom));
const scene = (...parts: string[]): Picture => picture(720, HEIGHT, parts.join(""));

const firework = (x: number, y: number, radius: number, colour: string): string => {
  const spark = (_: unknown, i: number): string => {
    const [dx, dy] = [Math.cos((i * Math.PI) / 6), Math.sin((i * Math.PI) / 6)];
    const [from, to] = [radius * 0.35, radius * (i % 2 ? 1 : 0.75)];
    return `M${(x + dx * from).toFixed(1)} ${(y + dy * from).toFixed(1)}L${(x + dx * to).toFixed(1)} ${(y + dy * to).toFixed(1)}`;
  };
  return path(Array.from({ length: 12 }, spark).join(""), "none", `${stroke(colour, 6)} opacity=".7"`);
};

/** A pillar with a visible end, shaped like a bone. */
const pillar = (shaft: string, shade: string, light: string, mark = ""): Picture =>
  picture(
    110, 987,
    path("M22 60H88V987H22z", ink) + circle(30, 36, 34, ink) + circle(80, 36, 34, ink) +
      path("M27 60H83V987H27z", shaft) + circle(30, 36, 29, shaft) + circle(80, 36, 29, shaft) +
      path("M70 62H83V987H70z", shade) + path("M36 70V980", "none", stroke(light, 8)) + ellipse(24, 26, 9, 12, light) + mark,
  );

/** Ground that repeats every 720. */
const floor = (top: string, edge: string, soil: string, tuft: string): Picture =>
  picture(
    724, 90,
    rect(0, 14, 724, 76, 0, gradient(soil, edge)) + rect(0, 8, 724, 22, 0, top) + path("M0 8H724", "none", stroke(ink, 4)) +
      Array.from({ length: 18 }, (_, i) => path(`M${i * 40} 30q10 18 20 0t20 0`, top)).join("") +
      [60, 210, 390, 540, 660].map((x) => path(`M${x} 10q-6 -12 -12 -10q8 -2 12 4q4 -10 12 -8q-8 4 -12 14z`, tuft)).join(""),
    [0, 60, 0, 10],
  );

const wing = (x: number, side: number, fill: string, shade: string): string =>
  `<g transform="translate(${x} 60) scale(${side} 1)">${path("M0 0C10 -44 44 -56 66 -46C60 -38 62 -34 70 -30C62 -24 60 -20 64 -14C52 -12 48 -6 48 0C36 -2 20 14 0 0z", ink, stroke(ink, 8))}${path("M0 0C10 -44 44 -56 66 -46C60 -38 62 -34 70 -30C62 -24 60 -20 64 -14C52 -12 48 -6 48 0C36 -2 20 14 0 0z", fill)}${path("M8 -4C20 -24 36 -34 56 -38M14 0C26 -14 40 -20 56 -22", "none", stroke(shade, 4))}</g>`;
const wings = (fill: string, shade: string): Picture => picture(150, 96, wing(78, 1, fill, shade) + wing(72, -1, fill, shade));

/** A round fruit with a face. */
function fruit([light, middle, dark]: readonly [string, string, string], leaf: string, more = ""): Picture {
  const face =
    circle(48, 68, 6, ink) + circle(80, 68, 6, ink) + circle(46, 66, 2, "#fff") + circle(78, 66, 2, "#fff") + path("M56 78Q64 86 72 78", "none", stroke(ink, 4)) +
    ellipse(38, 78, 7, 4, "#ff8fa3", 'opacity=".7"') + ellipse(90, 78, 7, 4, "#ff8fa3", 'opacity=".7"');
  return picture(128, 128, circle(64, 64, 63, ink) + circle(64, 64, 58, dark) + circle(62, 60, 54, gradient(light, middle)) + more + ellipse(42, 30, 15, 8, "#fff", 'opacity=".55"') + leaf + face);
}
const greens = path("M64 14Q50 -2 36 8Q46 22 64 14Q80 -2 94 8Q84 22 64 14z", "#5fbf58", stroke(ink, 3));
const seeds = [[30, 50], [98, 50], [28, 86], [100, 88], [64, 104], [46, 100], [82, 100]].map(([x, y]) => ellipse(x!, y!, 3, 5, "#fff3b0")).join("");
const stripes = [26, 50, 78, 102].map((x) => path(`M${x} ${x > 30 && x < 100 ? 8 : 28}Q${x - 9} 64 ${x} ${x > 30 && x < 100 ? 118 : 100}`, "none", stroke("#2f8f45", 9))).join("");

/** A map for the snake, with tufts to tell that it moves. */
const map = (ground: string, light: string, dots: string, edge: string): Picture =>
  picture(
    1500, 1500,
    rect(0, 0, 1500, 1500, 60, edge) + rect(22, 22, 1456, 1456, 44, ground) +
      Array.from({ length: 49 }, (_, i) => ((i + Math.floor(i / 7)) % 2 ? "" : rect(50 + (i % 7) * 200, 50 + Math.floor(i / 7) * 200, 200, 200, 18, light, 'opacity=".35"'))).join("") +
      Array.from({ length: 90 }, (_, i) => path(`M${60 + ((i * 397) % 1380)} ${70 + ((i * 613) % 1370)}q-7 -14 -14 -12q9 3 14 5q5 -12 14 -9q-9 4 -14 16z`, dots)).join(""),
  );
const turretBase = (light: string, dark: string): Picture => picture(100, 100, circle(50, 50, 47, ink) + circle(50, 50, 42, dark) + circle(50, 47, 38, light) + circle(50, 50, 22, dark));
const turretHead = (light: string, dark: string): Picture => picture(100, 100, rect(44, 36, 54, 28, 8, ink) + rect(48, 40, 46, 20, 5, dark) + circle(50, 50, 27, ink) + circle(50, 50, 22, light) + circle(44, 42, 7, "#fff", 'opacity=".6"'));
const ball = (light: string, dark: string): Picture => picture(34, 34, circle(17, 17, 16, ink) + circle(17, 17, 13, dark) + circle(15, 14, 9, light));
const segment = (light: string, dark: string): Picture => picture(54, 54, circle(27, 27, 26, ink) + circle(27, 27, 22, dark) + circle(26, 25, 18, light) + circle(20, 18, 6, "#fff", 'opacity=".5"'));
/** It looks to the right. */
const snakeHead = (light: string, dark: string): Picture =>
  picture(
    84, 84,
    path("M74 42H84M84 42L90 36M84 42L90 48", "none", stroke("#fb5a5f", 5)) + ellipse(42, 42, 38, 34, ink) + ellipse(42, 42, 34, 30, dark) + ellipse(40, 40, 31, 26, light) +
      circle(54, 24, 11, "#fff", stroke(ink, 4)) + circle(54, 60, 11, "#fff", stroke(ink, 4)) + circle(58, 24, 5, ink) + circle(58, 60, 5, ink),
  );

/** A storey with windows, a balcony and somebody in it. */
const storey = (wall: string, shade: string, roof: string, guest: string): Picture =>
  picture(
    160, 116,
    rect(2, 2, 156, 112, 12, ink) + rect(7, 7, 146, 102, 8, shade) + rect(7, 7, 146, 92, 8, wall) + rect(0, 0, 160, 20, 8, ink) + rect(4, 4, 152, 11, 5, roof) +
      rect(18, 32, 44, 52, 8, ink) + rect(22, 36, 36, 44, 5, "#8fd3f5") + rect(98, 32, 44, 52, 8, ink) + rect(102, 36, 36, 44, 5, "#8fd3f5") +
      drawEmoji(guest, 100, 46, 38, 2) + path("M40 36V80M22 58H58", "none", stroke("#fff", 4)) + rect(92, 82, 56, 14, 4, ink) + rect(95, 85, 50, 7, 3, roof),
  );
const storeys = (walls: readonly (readonly [string, string, string])[], guests: readonly string[]): Pictures =>
  Object.fromEntries(walls.map((wall, i) => [`block${i + 1}`, storey(...wall, guests[i]!)]));

/** A block to land on, its top a rhombus of 196 by 112 with its middle at a quarter of the height. */
const cushion = (top: string, left: string, right: string, sign: string): Picture =>
  picture(
    220, 230,
    path("M12 60L110 4L208 60V158L110 216L12 158z", ink, stroke(ink, 10)) + path("M14 62L110 117V210L14 155z", left) + path("M206 62L110 117V210L206 155z", right) +
      path("M14 60L110 6L206 60L110 115z", top) + path("M62 60L110 33L158 60L110 87z", "#fff", 'opacity=".35"') + drawEmoji(sign, 94, 44, 32, 0, 'opacity=".9"'),
  );
const cushions = (...signs: readonly [string, string, string]): Pictures => ({
  block1: cushion("#9be07f", "#57b94f", "#3f9a4c", signs[0]),
  block2: cushion("#ffe28a", "#f0a83b", "#d07a1a", signs[1]),
  block3: cushion("#a9dcff", "#4fa3ea", "#2f7dc8", signs[2]),
});

/** A tile of an isometric board: half as high as it's wide, with a foot. */
function tile(top: string, side: string, dark: string, sign: string, isSuper = false): Picture {
  const face = isSuper ? path("M50 10L82 30L50 50L18 30z", "#fff6c8", stroke("#ffd65c", 5)) : path("M50 14L76 30L50 46L24 30z", "#fff", 'opacity=".28"');
  return picture(
    100, 92,
    path("M3 31L50 2L97 31V60L50 89L3 60z", ink, stroke(ink, 4)) + path("M6 33L50 60V85L6 58z", side) + path("M94 33L50 60V85L94 58z", dark) + path("M6 31L50 5L94 31L50 58z", top) +
      face + drawEmoji(sign, 32, 12, 36, 2),
  );
}
const COLOURS = [["#ff9c92", "#e8474f", "#b92c4a"], ["#93d9ff", "#3b93ea", "#1c64c8"], ["#b5f08a", "#57b94f", "#27893f"], ["#ffe682", "#f0a83b", "#c9751a"]] as const;
const tiles = (...signs: readonly string[]): Pictures =>
  Object.fromEntries(
    COLOURS.flatMap(([top, side, dark], i) => [
      [`Chess_Normal_Item_${i + 1}`, tile(top, side, dark, signs[i]!)], [`Chess_SuperSet_Bg_${i + 1}`, tile(top, side, dark, signs[i]!, true)],
    ]),
  );
const hall = (top: string, bottom: string, floor: string): Picture =>
  scene(rect(0, 0, 720, HEIGHT, 0, gradient(top, bottom)), circle(360, 330, 400, "#fff", 'opacity=".1"'), circle(360, 330, 280, "#fff", 'opacity=".1"'), ellipse(360, 760, 620, 220, floor));

/** A round target with a sign. */
const disc = (light: string, dark: string, sign: string): Picture => picture(100, 100, circle(50, 50, 48, ink) + circle(50, 50, 43, dark) + circle(50, 47, 40, light) + drawEmoji(sign, 22, 20, 56, 2));

export default {
  "shuzhi/item/": { glow_stick: "sparkler" },
  "min_game/ui/": {
    night: picture(720, 1600, rect(0, 0, 720, 1600, 0, gradient("#2c1f5e", "#5a2f8a")) + Array.from({ length: 40 }, (_, i) => circle((i * 173) % 720, (i * 311) % 1600, 3 + (i % 4) * 2, ["#ff8fd0", "#ffe28a", "#8fd3f5"][i % 3]!, 'opacity=".35"')).join("")),
    lane: picture(720, 120, rect(0, 0, 720, 120, 0, "#1b1740", 'opacity=".55"') + path("M0 3H720M0 117H720", "none", stroke("#8e7fe0", 4))),
    line: picture(120, 120, circle(60, 60, 54, "#fff", 'fill-opacity=".16"') + circle(60, 60, 52, "none", stroke("#ffe28a", 8))),
    button_1: picture(200, 200, circle(100, 104, 94, ink) + circle(100, 104, 88, "#c9751a") + circle(100, 96, 88, gradient("#ffe682", "#f0a83b")) + ellipse(74, 44, 34, 14, "#fff", 'opacity=".5"')),
    button_2: picture(200, 200, circle(100, 104, 94, ink) + circle(100, 104, 88, "#1c64c8") + circle(100, 96, 88, gradient("#a9dcff", "#3b93ea")) + ellipse(74, 44, 34, 14, "#fff", 'opacity=".5"')),
    floor: picture(460, 150, ellipse(230, 78, 226, 68, ink) + ellipse(230, 74, 221, 63, "#6a34bd") + ellipse(230, 68, 216, 58, "#a765f5") + ellipse(230, 68, 150, 38, "#d9a8ff", 'opacity=".5"')),
    glow_1: disc("#ffc4ec", "#b8479a", "musical-note"),
    glow_2: disc("#a0f3e4", "#16838a", "musical-notes"),
    party: scene(rect(0, 0, 720, HEIGHT, 0, gradient("#2c1f5e", "#7a2f8a")), ...[[90, "#ff8fd0"], [360, "#ffe28a"], [630, "#8fd3f5"]].map(([x, colour]) => path(`M${x} -20L${Number(x) - 150} 900H${Number(x) + 150}z`, String(colour), 'opacity=".16"')), low.draw("mirror-ball", 300, 60, 120, 3)),
  },
  "activity/new_ui/17/": {
    bg: scene(rect(0, 0, 720, HEIGHT, 0, gradient("#1f2a6b", "#7a6cc8")), low.sun(360, 300, "#fff3b0", 150), ...[[90, 200], [600, 260], [150, 560], [560, 620]].map(([x, y]) => low.draw("cloud", x! - 60, y!, 120, 0, 'opacity=".35"'))),
    "auto/": { hhyy_img_yuebing1: disc("#ffe682", "#c9751a", "moon-cake"), hhyy_img_yuebing2: disc("#d9f0ff", "#3b82b5", "rabbit-face") },
  },
  "activity/new_ui/Lantern/entrance/6017/": { qlxr_img_xigua1: disc("#ffb0a0", "#c9394a", "red-paper-lantern"), qlxr_img_xigua2: disc("#ffffff", "#8f96d8", "cooked-rice") },
  "activity/new_ui/9017/auto/": { yxdh_img_ty5: disc("#b5f08a", "#27893f", "teacup-without-handle"), yxdh_img_ty4: disc("#ffffff", "#8f96d8", "rabbit-face") },
  "activity/new_ui/chess/": {
    stand: picture(260, 70, ellipse(130, 38, 126, 30, ink) + ellipse(130, 36, 121, 26, "#b67c47") + ellipse(130, 31, 116, 22, "#e3b27c")),
    "1017/": { bg: hall("#4a4f93", "#8e7fe0", "#6c63c8"), ...tiles("red-heart", "droplet", "four-leaf-clover", "star") },
    "5017/": { bg: hall("#2f69a8", "#a9dcff", "#8cc7dc"), ...tiles("gloves", "snowflake", "evergreen-tree", "bell") },
    "7017/": { bg: hall("#27893f", "#b5f08a", "#7fd45c"), ...tiles("basketball", "volleyball", "tennis", "trophy") },
    "8017/": { bg: hall("#7a2f6a", "#ff9a7d", "#d9536a"), ...tiles("red-paper-lantern", "fish", "herb", "full-moon") },
    "10017/": { bg: hall("#b8479a", "#ffd0e6", "#f7a8d8"), ...tiles("strawberry", "balloon", "wrapped-gift", "birthday-cake") },
  },
  "activity/new_ui/3017/": {
    bg: scene(
      air("#5fb8f0", "#d8f3ff"), low.sun(190, 170, "#fff3b0", 40), low.cloud(60, 250, 1), low.cloud(400, 250, 0.8), rect(0, 250, 720, 300, 0, "#4a4f93"),
      ...Array.from({ length: 72 }, (_, i) => circle(20 + (i % 18) * 40 + (Math.floor(i / 18) % 2) * 20, 280 + Math.floor(i / 18) * 36, 15, ["#ff9c92", "#ffe682", "#93d9ff", "#d9a8ff", "#ffffff"][(i * 7) % 5]!, 'opacity=".75"')),
      rect(0, 400, 720, 460, 0, "#57b94f"),
    ),
    grass: picture(1200, 900, Array.from({ length: 9 }, (_, i) => rect(0, i * 100, 1200, 100, 0, i % 2 ? "#57b94f" : "#6cc95c")).join("") + path("M0 5H1200M210 5L130 210H1070L990 5", "none", stroke("#ffffff", 7)) + ellipse(600, 314, 13, 6, "#ffffff")),
    goal: picture(
      632, 212,
      rect(10, 10, 612, 200, 0, "#2c2452", 'opacity=".28"') + path(Array.from({ length: 21 }, (_, i) => `M${16 + i * 30} 10V206`).join("") + Array.from({ length: 7 }, (_, i) => `M10 ${16 + i * 30}H622`).join(""), "none", `${stroke("#ffffff", 2)} opacity=".55"`) +
        path("M10 206V10H622V206", "none", stroke(ink, 19)) + path("M10 206V10H622V206", "none", stroke("#ffffff", 11)),
    ),
    ring: picture(112, 88, ellipse(56, 44, 54, 42, ink) + ellipse(56, 44, 50, 38, "#ffbd2b") + ellipse(56, 44, 39, 28, "#fff6c8") + drawEmoji("star", 36, 24, 40, 2)),
    ball: picture(54, 54, drawEmoji("soccer-ball", 2, 2, 50, 3)),
    shadow: picture(52, 18, ellipse(26, 9, 25, 8, ink, 'opacity=".35"')),
    dot: picture(20, 20, circle(10, 10, 9, ink) + circle(10, 10, 6, "#ffe682")),
    wind: picture(92, 44, path("M8 22H62M58 6L84 22L58 38z", "#ffffff", stroke(ink, 14)) + path("M8 22H62", "none", stroke("#ffffff", 8)) + path("M58 6L84 22L58 38z", "#ffffff")),
  },
  "activity/new_ui/1071/": {
    bg: scene(air("#8fd0ff", "#fff0cf"), low.sun(590, 160, "#fff3b0", 46)),
    sky: scene(cloud(50, 150, 1.2), cloud(440, 300, 0.9), cloud(140, 450, 1, 0.8), cloud(500, 610, 1.1, 0.8), cloud(240, 760, 0.8)),
    woods: picture(720, 90, woods(30, "#bfe0c8")),
    ground: picture(720, 200, rect(0, 0, 720, 200, 0, "#8a5a3c") + rect(0, 0, 720, 34, 0, "#7fd45c") + path("M0 2H720", "none", stroke(ink, 5)) + drawEmoji("bone", 90, 60, 60, 0)),
    rope: picture(14, 220, rect(2, 0, 10, 206, 4, ink) + rect(4, 2, 6, 200, 3, "#d99a5b") + circle(7, 208, 7, ink)),
    ...storeys([["#fff0cf", "#e3cfa6", "#e8625a"], ["#ffd9e6", "#e8a9c2", "#a765f5"], ["#d9f0ff", "#a9cfe8", "#3ba2fb"], ["#e4f7c8", "#b9d99a", "#57c94f"]], ["dog-face", "cat-face", "rabbit-face", "bear"]),
  },
  "activity/new_ui/11071/": {
    bg: scene(air("#57b8f0", "#e4f7c8")),
    sky: scene(cloud(300, 150, 1), cloud(90, 380, 0.9), cloud(480, 560, 1.1, 0.8), drawEmoji("chequered-flag", 70, 100, 110, 0, 'opacity=".8"'), drawEmoji("sports-medal", 560, 230, 90, 0, 'opacity=".7"'), drawEmoji("soccer-ball", 150, 660, 90, 0, 'opacity=".7"')),
    ...storeys([["#ffb3c6", "#e0849c", "#ffffff"], ["#ffe9b0", "#e8c374", "#f0873a"], ["#c9a5ff", "#9a70dd", "#ffd65c"], ["#a0f3e4", "#63c4b5", "#fb5a5f"]], ["basketball", "volleyball", "tennis", "trophy"]),
  },
  "activity/new_ui/71/": {
    "ui/": { zdpd_bg_tyt: scene(air("#7fe3f5", "#d8f7e8"), low.cloud(80, 200, 1.1), low.cloud(440, 360, 0.9), low.cloud(160, 700, 1, 0.6)) },
    ...cushions("paw-prints", "star", "snowflake"),
  },
  "activity/new_ui/5071/": {
    bg: scene(air("#ff9a7d", "#ffe3a8"), low.draw("red-paper-lantern", 70, 120, 110, 0, 'opacity=".8"'), low.draw("red-paper-lantern", 550, 200, 90, 0, 'opacity=".7"'), low.cloud(260, 420, 0.9, 0.6)),
    ...cushions("bone", "coin", "cyclone"),
  },
  "activity/new_ui/6071/": {
    bg: scene(air("#2c3c8f", "#b08ad9"), low.sun(560, 180, "#fff6d8", 54), low.draw("rabbit", 524, 146, 70, 0, 'opacity=".35"'), low.cloud(80, 420, 1, 0.5), low.cloud(420, 660, 0.9, 0.5)),
    ...cushions("moon-cake", "full-moon", "wind-face"),
  },
  "activity/new_ui/2017/": {
    hlds_bg: scene(air("#ffe3a8", "#ffb98a"), low.sun(130, 170, "#fff6d0", 50), move(0, -40, low.hill(1100, "M0 20Q200 -40 400 10T720 0", "#ffd98a", "#f5b45e")), low.draw("beach-with-umbrella", 520, 960, 160, 0, 'opacity=".7"')),
    jar: picture(
      636, 560,
      path("M8 8V520Q8 552 40 552H596Q628 552 628 520V8", "#ffffff", 'fill-opacity=".22"') + path("M8 8V520Q8 552 40 552H596Q628 552 628 520V8", "none", stroke(ink, 14)) +
        path("M8 8V520Q8 552 40 552H596Q628 552 628 520V8", "none", stroke("#fff6e0", 7)),
    ),
    guide: picture(6, 40, rect(0, 0, 6, 22, 3, "#fff")),
    rim: picture(620, 8, Array.from({ length: 16 }, (_, i) => rect(i * 39, 0, 24, 8, 4, "#fb5a5f")).join("")),
    "auto/": {
      hlds_img_lanmei: fruit(["#9fb4ff", "#5a6be0", "#3a45a8"], path("M64 22l-12 -8l4 12l-10 6l14 0l4 10l4 -10l14 0l-10 -6l4 -12z", "#3a45a8")),
      hlds_img_caomei: fruit(["#ff9a9a", "#f0484f", "#b52c37"], greens, seeds),
      hlds_img_putao: fruit(["#d9a8ff", "#a765f5", "#6a34bd"], greens),
      hlds_img_juzi: fruit(["#ffc98a", "#ff9a35", "#d0661a"], greens),
      hlds_img_ningmeng: fruit(["#fff3a0", "#ffd83b", "#d9a31a"], greens),
      hlds_img_pingguo: fruit(["#ff9c92", "#e8363f", "#a81f33"], path("M64 20Q62 6 70 0", "none", stroke("#7a4a2b", 7)) + greens),
      hlds_img_taozi: fruit(["#ffd9d0", "#ff9fb0", "#e0688a"], greens, path("M64 12Q50 60 64 116", "none", `${stroke("#e0688a", 4)} opacity=".6"`)),
      hlds_img_tiangua: fruit(["#d9f7a0", "#9bd95a", "#5fa83a"], greens, path("M20 64H108M64 14V116M30 30L98 98M98 30L30 98", "none", `${stroke("#e9ffc4", 3)} opacity=".7"`)),
      hlds_img_xigua: fruit(["#8fe07a", "#57b94f", "#27893f"], "", stripes),
    },
  },
  "activity/new_ui/354/": {
    edge: picture(16, 16, rect(0, 0, 16, 16, 0, "#2f2257"), 4),
    stick: picture(190, 190, circle(95, 95, 92, "#fff", 'fill-opacity=".18" stroke="#fff" stroke-width="5" stroke-opacity=".6"')),
    knob: picture(84, 84, circle(42, 42, 40, "#fff", 'fill-opacity=".8"')),
    tctw_bg_ditu: map("#5d4590", "#7458ab", "#8f70c8", "#2f2257"),
    "auto/": {
      tctw_img_nl: picture(50, 50, drawEmoji("candy", 3, 3, 44, 3)),
      tctw_img_pd: ball("#ffb0a0", "#e8473f"),
      tctw_img_pt: turretHead("#ff9a7d", "#b52c37"),
      tctw_img_ptdi: turretBase("#a3a9c2", "#676d8e"),
      tcs_img_zhangaiwu1: picture(96, 96, drawEmoji("rock", 4, 6, 88, 4)),
      tcs_img_zhangaiwu2: picture(96, 96, drawEmoji("mushroom", 6, 4, 86, 4)),
      tcs_img_zhangaiwu3: picture(96, 96, drawEmoji("wood", 4, 6, 88, 4)),
      tcs_img_sheshen: segment("#ffd65c", "#e08a2b"),
      tctw_img_st: snakeHead("#ffd65c", "#e08a2b"),
    },
  },
  "activity/new_ui/1354/": {
    stctw_bg_ditu: map("#dff0fb", "#ffffff", "#a9cfe8", "#7fb2d9"),
    "auto/": {
      stctw_img_lh: picture(50, 50, drawEmoji("wrapped-gift", 3, 3, 44, 3)),
      stctw_img_zd: ball("#ffffff", "#8cc7dc"),
      stctw_img_pt: turretHead("#b9e3f5", "#3b82b5"),
      stctw_img_ptdi: turretBase("#e4f4ff", "#7fb2d9"),
      stctw_img_za1: picture(96, 96, drawEmoji("snowman", 4, 4, 88, 4)),
      stctw_img_za2: picture(96, 96, drawEmoji("evergreen-tree", 4, 4, 88, 4)),
      stctw_img_za3: picture(96, 96, drawEmoji("ice", 6, 8, 82, 4)),
      stctw_img_s: segment("#ff9c92", "#d9393f"),
      stctw_img_st: snakeHead("#ff9c92", "#d9393f"),
    },
  },
  "activity/new_ui/game/": {
    paw: icon("bone", 64),
    heart: icon("red-heart", 64),
    shade: picture(16, 16, rect(0, 0, 16, 16, 0, "#2b2a78", 'opacity=".74"'), 4),
  },
  "activity/new_ui/3071/": {
    hdlx_img_lx1: scene(
      air("#2b1b54", "#b0609a"), low.sun(570, 190, "#ffe6a8", 64), low.cloud(60, 150, 1.1, 0.25), low.cloud(420, 330, 0.8, 0.25), low.draw("bat", 120, 330, 70, 0, 'opacity=".6"'), low.draw("bat", 420, 500, 50, 0, 'opacity=".5"'),
      move(0, 40, low.woods(990, "#5a3a78")), move(0, -20, low.hill(1100, "M0 40Q180 -50 380 10T720 0", "#6a4a8f", "#43306b")), low.pine([110, 1150, 0.8], gloomy), low.draw("headstone", 250, 1010, 80, 2), low.draw("jack-o-lantern", 540, 1020, 90, 2),
    ),
    "auto/": {
      hdlx_img_lx2: floor("#8a63c8", "#3b2a5e", "#5a4080", "#b08ae0"),
      hdlx_img_lx3: pillar("#fff4dc", "#e3cfa6", "#ffffff"),
      hdlx_img_tou: wings("#b98af0", "#6a34bd"),
    },
  },
  "activity/new_ui/13071/": {
    bxkh_bg_bxlx: scene(
      air("#2c3c8f", "#8e7fd6"), low.sun(150, 200, "#fff6d8", 46),
      firework(520, 150, 74, "#ffd65c"), firework(170, 330, 50, "#ff9cc4"), firework(640, 350, 40, "#9ff0e4"),
      low.mountain([520, 1130, 1.3], frosted), low.mountain([160, 1140, 1], frosted), low.hill(1100, "M0 20Q200 -40 400 10T720 0", "#ffffff", "#cfe6f8"), low.pine([90, 1140, 0.8], frosted), low.pine([630, 1150, 0.9], frosted),
    ),
    bxkh_img_bxlx1: floor("#ffffff", "#7fb2d9", "#b9dcf2", "#e4f4ff"),
    bxkh_img_bxlx2: pillar("#e8473f", "#b52c37", "#ff9a7d", [130, 330, 530, 730, 930].map((y) => rect(24, y, 62, 26, 0, "#ffd65c") + rect(24, y + 20, 62, 6, 0, "#d99a2b")).join("")),
    bxkh_img_bxlx3: wings("#ffd65c", "#e08a2b"),
  },
} satisfies Pictures;
