// Landscapes in soft shapes without lines, so that figures and buttons stand out before them.
import type { Picture } from "../tools/art/atlas";
import { circle, drawEmoji, gradient, move, path, picture, rect, stroke } from "./kit";

/** The height of the longest phones. The middle 1280 are always visible. */
export const width = 720;
export const height = 1600;

/** Dark, middle and light. */
export type Shades = readonly [dark: string, middle: string, light: string];
/** Middle of the foot, and scale. */
type Place = [x: number, y: number, size?: number];

export const ellipse = (x: number, y: number, rx: number, ry: number, fill: string, more = ""): string =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}" ${more}/>`;
const at = ([x, y, size = 1]: Place, body: string): string => `<g transform="translate(${x} ${y}) scale(${size})">${body}</g>`;
const shadow = (rx: number): string => ellipse(rx * 0.12, 0, rx, rx * 0.18, "#1f1b3d", 'opacity=".16"');

/** Reaches below the horizon. */
export const sky = (top: string, bottom: string): string => rect(0, -100, width, 1000, 0, gradient(top, bottom));

export const sun = (x: number, y: number, colour: string, radius = 62): string =>
  [3.4, 2.4, 1.6].map((size) => circle(x, y, radius * size, colour, 'opacity=".16"')).join("") + circle(x, y, radius, colour);

export const cloud = (x: number, y: number, size: number, opacity = 0.9, under = "#d5ecfb"): string => {
  const puffs = (fill: string) =>
    circle(30, 34, 22, fill) + circle(64, 24, 31, fill) + circle(101, 34, 23, fill) + rect(8, 32, 116, 26, 13, fill);
  return move(
    x,
    y,
    `<g transform="scale(${size})" opacity="${opacity}">${puffs(under)}${move(-3, -7, `<g transform="scale(.96)">${puffs("#fff")}</g>`)}</g>`,
  );
};

/** A shape that runs from an edge line down to the bottom. */
export const hill = (y: number, edge: string, top: string, bottom: string): string =>
  move(0, y, path(`${edge}V${height + 100 - y}H0z`, gradient(top, bottom)));

/** A row of tree tops along a ridge, far away. */
export const woods = (y: number, colour: string, tops = "M-20 60"): string =>
  move(
    0,
    y,
    path(
      `${tops}${Array.from({ length: 16 }, (_, i) => `q${12 + (i % 3) * 5} ${-50 - ((i * 37) % 40)} 48 ${((i * 23) % 17) - 8}`).join("")}V200H-20z`,
      colour,
    ),
  );

export const tree = (place: Place, [dark, middle, light]: Shades, trunk = "#8a5a3c"): string => {
  const crown = (fill: string) =>
    circle(-46, -112, 46, fill) + circle(46, -108, 48, fill) + circle(0, -160, 58, fill) + circle(0, -100, 50, fill);
  return at(
    place,
    shadow(74) +
      path("M-15 2Q-9 -40 -14 -90H14Q9 -40 15 2z", trunk) +
      crown(dark) +
      move(-5, -10, `<g transform="scale(.93)">${crown(middle)}</g>`) +
      [
        [-52, -138, 20],
        [-16, -190, 26],
        [30, -138, 17],
        [-20, -112, 12],
      ]
        .map(([x, y, r]) => ellipse(x!, y!, r!, r! * 0.75, light, 'opacity=".8"'))
        .join(""),
  );
};

export const pine = (place: Place, [dark, middle, light]: Shades, trunk = "#7d5540"): string => {
  const tier = (y: number, wide: number, high: number) =>
    path(`M0 ${y - high}L${wide} ${y}Q0 ${y + 18} ${-wide} ${y}z`, middle, stroke(middle, 14)) +
    path(`M2 ${y - high}L${wide} ${y}Q${wide / 2} ${y + 12} ${wide * 0.2} ${y + 9}z`, dark, stroke(dark, 10)) +
    path(`M${-wide * 0.16} ${y - high * 0.72}L${-wide * 0.72} ${y - 8}`, "none", stroke(light, 9));
  return at(place, shadow(58) + rect(-11, -34, 22, 36, 5, trunk) + tier(-30, 64, 76) + tier(-82, 51, 68) + tier(-130, 37, 62));
};

export const bush = (place: Place, [dark, middle, light]: Shades): string => {
  const leaves = (fill: string) =>
    circle(-44, -26, 30, fill) + circle(0, -40, 42, fill) + circle(46, -26, 32, fill) + rect(-70, -28, 146, 30, 15, fill);
  return at(
    place,
    shadow(74) +
      leaves(dark) +
      move(-4, -8, `<g transform="scale(.92)">${leaves(middle)}</g>`) +
      ellipse(-18, -62, 18, 11, light, 'opacity=".8"') +
      ellipse(-52, -40, 11, 8, light, 'opacity=".8"'),
  );
};

export const rock = (place: Place, [dark, middle, light]: Shades): string =>
  at(
    place,
    shadow(52) +
      path("M-46 0L-38 -32L-10 -52L26 -44L46 -16L44 0z", dark, stroke(dark, 10)) +
      path("M-42 -6L-34 -32L-10 -48L10 -26L2 -4z", middle, stroke(middle, 6)) +
      path("M-30 -30L-9 -45L5 -28L-14 -20z", light, stroke(light, 5)),
  );

export const tuft = (place: Place, colour: string): string =>
  at(place, path("M-16 0Q-24 -16 -30 -22Q-14 -20 -8 -6Q-8 -24 -14 -36Q4 -26 4 -6Q10 -22 22 -28Q20 -12 16 0z", colour));

export const flower = (place: Place, petal: string, heart = "#ffd65c"): string => {
  const petals = [0, 72, 144, 216, 288]
    .map((angle) => `<ellipse cy="-10" rx="8" ry="10" fill="${petal}" transform="translate(0 -34) rotate(${angle})"/>`)
    .join("");
  return at(place, path("M0 0V-30M0 -6Q-10 -8 -14 -16M0 -4Q10 -8 14 -14", "none", stroke("#3f9a4c", 5)) + petals + circle(0, -34, 7, heart));
};

export const mountain = (place: Place, [dark, middle, light]: Shades): string =>
  at(
    place,
    path("M-150 0L-20 -190Q0 -214 20 -190L150 0z", middle) +
      path("M34 -169L150 0H40L20 -70L44 -110z", dark) +
      path("M-74 -112L-20 -190Q0 -214 20 -190L72 -114L44 -96L20 -124L-6 -92L-34 -120z", light),
  );

/** The home of the heroes; its gate stands at the place. */
export const castle = (place: Place): string => {
  const [shade, wall, light] = ["#a79fcb", "#cfc8ea", "#efeafc"];
  const slit = (x: number, y: number) => path(`M${x - 9} ${y}V${y - 18}a9 9 0 0 1 18 0V${y}z`, "#5b4a8f");
  const teeth = (x: number, y: number, count: number, wide: number) =>
    Array.from({ length: count }, (_, i) => rect(x + i * wide * 1.6, y - 15, wide, 22, 4, wall)).join("");
  const flag = (x: number, y: number) =>
    path(`M${x} ${y}V${y - 44}`, "none", stroke("#6a5a8a", 5)) +
    path(`M${x + 2} ${y - 42}Q${x + 20} ${y - 50} ${x + 40} ${y - 36}Q${x + 20} ${y - 32} ${x + 2} ${y - 20}z`, "#ffc93c");
  const tower = (x: number, y: number, wide: number) =>
    flag(x, y - wide * 1.25) +
    rect(x - wide / 2, y, wide, -y + 2, 6, wall) +
    rect(x + wide * 0.16, y, wide * 0.34, -y + 2, 6, shade) +
    rect(x - wide / 2 + 5, y + 16, 8, -y - 30, 4, light) +
    path(`M${x - wide * 0.66} ${y + 4}L${x} ${y - wide * 1.2}L${x + wide * 0.66} ${y + 4}z`, "#e8625a", stroke("#e8625a", 12)) +
    path(`M${x + 3} ${y - wide * 1.1}L${x + wide * 0.66} ${y + 4}H${x + wide * 0.2}z`, "#c2424c", stroke("#c2424c", 8)) +
    slit(x, y + 52);
  return at(
    place,
    shadow(190) +
      tower(0, -252, 86) +
      rect(-104, -166, 208, 168, 6, wall) +
      rect(-104, -150, 208, 14, 0, shade) +
      teeth(-104, -160, 9, 15.5) +
      slit(-62, -92) +
      slit(62, -92) +
      tower(-136, -176, 74) +
      tower(136, -176, 74) +
      path("M-46 2V-62A46 46 0 0 1 46 -62V2z", shade) +
      path("M-36 2V-60A36 36 0 0 1 36 -60V2z", "#7a4f35") +
      path("M0 -96V2M-18 -90V2M18 -90V2", "none", stroke("#5f3a28", 3)) +
      drawEmoji("paw-prints", -22, -152, 44, 0, 'opacity=".55"'),
  );
};

/** A cottage; its door stands at the place. */
export const house = (place: Place, wall: string, roof: Shades, door = "#9a6540"): string => {
  const window = (x: number) =>
    rect(x, -70, 34, 34, 6, "#fff6da") +
    rect(x + 4, -66, 26, 26, 4, "#8fd3f5") +
    path(`M${x + 17} -66v26M${x + 4} -53h26`, "none", stroke("#fff6da", 4));
  return at(
    place,
    shadow(104) +
      rect(42, -186, 26, 60, 5, roof[0]) +
      rect(-84, -100, 168, 102, 8, wall) +
      rect(-84, -100, 168, 16, 0, "#1f1b3d", 'opacity=".12"') +
      path("M-104 -92L-60 -160H60L104 -92z", roof[1], stroke(roof[1], 14)) +
      path("M-96 -96L-58 -154H-30L-46 -96z", roof[2], stroke(roof[2], 8)) +
      path("M-108 -90H108", "none", stroke(roof[0], 12)) +
      path("M-18 2V-48Q-18 -66 0 -66Q18 -66 18 -48V2z", door) +
      circle(10, -26, 3.5, "#ffd65c") +
      window(-70) +
      window(36),
  );
};

export const kennel = (place: Place, wall: Shades, roof: Shades): string =>
  at(
    place,
    shadow(88) +
      path("M-66 0V-66L0 -112L66 -66V0z", wall[1], stroke(wall[1], 10)) +
      path("M-62 -20H62M-62 -42H62", "none", stroke(wall[0], 4)) +
      path("M-34 4V-34A34 34 0 0 1 34 -34V4z", "#4a3140") +
      path("M-84 -54L0 -116L84 -54", "none", stroke(roof[0], 26)) +
      path("M-82 -59L0 -120L82 -59", "none", stroke(roof[1], 17)) +
      drawEmoji("bone", -20, -102, 40, 0),
  );

export const fence = (y: number, from: number, to: number, [dark, middle, light]: Shades, size = 1): string => {
  const pickets = Array.from({ length: Math.floor((to - from) / (34 * size)) }, (_, i) =>
    at(
      [from + 17 * size + i * 34 * size, y, size],
      path("M-11 0V-58L0 -72L11 -58V0z", middle, stroke(middle, 4)) + path("M-9 -2V-56L0 -67", "none", stroke(light, 4)),
    ),
  );
  const rail = (up: number) => rect(from, y - up * size, to - from, 10 * size, 4, dark);
  return rail(50) + rail(22) + pickets.join("");
};

/** Draws `body` at places, from the middle of its foot. */
export const stand =
  (body: string, wide = 50) =>
  (place: Place): string =>
    at(place, shadow(wide) + body);

export type Thing = [emoji: string, x: number, y: number, size: number];

/** Things without a line around them, each from the middle of its foot. */
export const things = (...list: Thing[]): string =>
  list.map(([name, x, y, size]) => at([x, y], shadow(size * 0.42)) + drawEmoji(name, x - size / 2, y - size * 0.97, size, 0)).join("");

/** A pond of water, ice or fire, in rings from its edge inwards. */
export const pool = (place: Place, ...rings: string[]): string =>
  at(place, rings.map((colour, i) => ellipse(0, i * 3, 100 - i * 13, 36 - i * 6, colour)).join(""));

export const mist = (y: number, opacity: number, colour = "#fff"): string =>
  `<g opacity="${opacity}" fill="${colour}">${[
    [90, 0, 240, 30],
    [420, 26, 300, 34],
    [690, -10, 200, 28],
    [240, 50, 260, 24],
  ]
    .map(([x, up, rx, ry]) => ellipse(x!, y + up!, rx!, ry!, colour))
    .join("")}</g>`;

/** The trodden ground where the fights are: two sides of five have their places on it. */
export const arena = (edge: string, [top, bottom]: readonly [string, string], patch: string): string =>
  path("M14 918C0 790 170 694 360 694S722 792 706 926S560 1168 366 1172S28 1050 14 918z", edge) +
  path("M32 910C22 800 182 708 360 708S702 802 688 918S548 1148 366 1152S44 1038 32 910z", gradient(top, bottom)) +
  [
    [190, 802, 70, 11],
    [520, 776, 50, 8],
    [582, 968, 74, 13],
    [150, 1000, 52, 10],
    [380, 1104, 92, 12],
    [330, 900, 60, 9],
  ]
    .map(([x, y, rx, ry]) => ellipse(x!, y!, rx!, ry!, patch, 'opacity=".55"'))
    .join("");

/** What is behind ends where the arena begins; the first row of fighters stands a little lower. */
export const landscape = (behind: string[], ground: string, before: string[]): Picture =>
  picture(width, height, move(0, -70, behind.join("")) + ground + move(0, 50, before.join("")));

/** Rows of spectators. */
const seatRow = (y: number, heads: readonly string[], [light, , dark]: Shades): string =>
  rect(-10, y + 12, 740, 60, 0, dark) +
  Array.from({ length: 26 }, (_, i) => circle(-4 + i * 29, y + ((i * 7) % 11), 15, heads[(i * 3 + y) % heads.length]!)).join("") +
  rect(-10, y + 26, 740, 34, 0, light);
const lamp = (x: number, turn: number, dark: string): string =>
  path("M0 0L-130 620H130z", "#fff3c0", `opacity=".13" transform="translate(${x} 190) rotate(${turn})"`) +
  rect(x - 34, 168, 68, 34, 8, dark) + [-20, 0, 20].map((dx) => circle(x + dx, 185, 9, "#fff6d0")).join("");
const pennant = (x: number, colour: string, dark: string): string =>
  path(`M${x} 560V410`, "none", stroke(dark, 8)) + path(`M${x + 4} 414Q${x + 36} 402 ${x + 74} 420Q${x + 40} 438 ${x + 4} 462z`, colour);

const SEATS = {
  purple: { seats: ["#6a46a8", "#5a3a94", "#4a2f7e"], heads: ["#7a58b8", "#9a78d8", "#6a4aa8", "#b08ae0", "#5a3e98"] },
  orange: { seats: ["#b8603c", "#a04e34", "#843c30"], heads: ["#d8845a", "#f0a878", "#c06c48", "#ffc090", "#a85a40"] },
} as const;

/** Where competitions are held: stands, flags and lamps around the ground. */
export function stadium(top: string, bottom: string, tone: keyof typeof SEATS, ground: readonly [edge: string, light: string, dark: string]): Picture {
  const { seats, heads } = SEATS[tone];
  const flags = ["#ffbd2b", "#fb5a5f", "#35c9bd", "#ffbd2b"].map((colour, i) => pennant(60 + i * 177, colour, seats[2]));
  const rows = [560, 610, 660].map((y) => seatRow(y, heads, seats));
  const lamps = [lamp(110, -16, seats[2]), lamp(610, 16, seats[2])];
  const back = [sky(top, bottom), ...lamps, ...flags, ...rows, hill(730, "M0 0H720", ground[2], seats[1])];
  return landscape(back, arena(ground[0], [ground[1], ground[2]], ground[2]), []);
}
