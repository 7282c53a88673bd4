// The land that guilds fight over, seen from above.
import { drawings, TILE_SIZE } from "../../data/fortress/maps";
import type { Picture } from "../../tools/art/atlas";
import { circle, drawEmoji, gradient, ink, medal, path, picture, type Pictures, plate, rect, stroke, type Tone, tones } from "../kit";
import { ellipse } from "../scenes";

const [WIDTH, HEIGHT, SOIL] = [256, 222, 28];

/** The corners of a hexagon around a point, its radius from there to a corner. */
const hexagon = (x: number, y: number, radius: number): string => {
  const corners = Array.from({ length: 6 }, (_, i) => [x + radius * Math.cos((i * Math.PI) / 3), y + radius * Math.sin((i * Math.PI) / 3)]);
  return `M${corners.map(([cx, cy]) => `${cx!.toFixed(1)} ${cy!.toFixed(1)}`).join("L")}z`;
};
const [MIDDLE_X, MIDDLE_Y] = [WIDTH / 2, HEIGHT / 2];

/** A tile with earth below it, which shows where the land ends. */
function ground(
  soil: string, grass: string, light: string, ...marks: readonly [emoji: string, x: number, y: number, size: number][]
): Picture {
  const top = hexagon(MIDDLE_X, MIDDLE_Y, WIDTH / 2 + 0.6);
  return picture(
    WIDTH, HEIGHT + SOIL,
    path(`M0 111V139L64 250H192L256 139V111L192 222H64z`, soil) + path(top, grass) + path(
      hexagon(MIDDLE_X, MIDDLE_Y, 119), light, 'opacity=".45"',
    ) +
      marks.map(([emoji, x, y, size]) => drawEmoji(emoji, x, y, size, 0, 'opacity=".8"')).join(""),
  );
}

const tuft = (x: number, y: number, colour: string): string => path(
  `M${x} ${y}q-3 -12 -9 -15M${x} ${y}q0 -14 1 -20M${x} ${y}q4 -12 10 -15`, "none", stroke(colour, 4),
);
const withTufts = (tile: Picture, colour: string): Picture => (
  { ...tile, body: tile.body + tuft(74, 80, colour) + tuft(184, 62, colour) + tuft(146, 178, colour) }
);

/** A building with its shadow and the place that it stands on. */
const building = (emoji: string, size: number, tone: Tone): Picture => {
  const [light, middle, dark] = tones[tone];
  const [width, foot] = [Math.max(size + 20, 200), size + 6];
  const stand = (y: number, fill: string, more = ""): string => ellipse(width / 2, foot - 18 + y, width * 0.46, width * 0.17, fill, more);
  return picture(
    width, size + 36,
    stand(8, ink, 'opacity=".3"') + stand(4, dark) + stand(0, middle) + stand(-3, light, 'opacity=".6"') + drawEmoji(
      emoji, (width - size) / 2, 4, size, 4,
    ),
  );
};

/** The water around the land, at a sixth of its size. */
function shore(name: keyof typeof drawings): Picture {
  const { rows } = drawings[name];
  const scale = 6;
  const radius = TILE_SIZE / 2 / scale;
  const inner = radius * 0.866;
  const margin = 60;
  const land = rows.flatMap((letters, row) =>
    [...letters].flatMap(
      (letter, col) => (
        letter === " " ? [] : [hexagon(margin + radius * (1 + 1.5 * col), margin + inner * (2 * row + (col & 1 ? 1 : 2)), radius)]
      ),
    ),
  );
  const rim = (
    width: number, colour: string, opacity: number
  ): string => `<g opacity="${opacity}">${path(land.join(""), colour, stroke(colour, width))}</g>`;
  const [across, high] = [radius * 1.5 * (rows[0]!.length + 0.34), inner * 2 * (rows.length + 0.5)];
  return picture(
    Math.round(across + 2 * margin), Math.round(high + 2 * margin),
    rim(84, "#7fe3f5", 0.3) + rim(50, "#a8f0f5", 0.5) + rim(24, "#e6fffb", 0.75),
  );
}

const meadow = withTufts(ground("#b98a5c", "#d5eaa6", "#e6f4c4"), "#b4d27c");
const [home, camp, fortress] = [building("house-with-garden", 170, "green"), building("camping", 140, "brown"), building("castle", 240, "gold")];
/** Who goes for the castle from the left, or from the right. */
const pair = (sword: string, who: string, side = 0): Picture =>
  picture(200, 150, drawEmoji(sword, side ? 4 : 96, 0, 92, 4) + drawEmoji(who, side ? 76 : 8, 22, 116, 4));

const rows = (count: number, make: (i: number) => string): string => Array.from({ length: count }, (_, i) => make(i)).join("");

const icons: Pictures = {
  format: medal("crossed-swords", "orange"), rest: medal("bed", "teal"), locate: medal("round-pushpin", "red"), log: medal("scroll", "brown"),
  rank: medal("trophy", "gold"), reward: medal("wrapped-gift", "pink"), speed: medal("high-voltage", "yellow"),
};

/** A step of the season. */
const stone = (tone: Tone): Picture => picture(44, 44, circle(22, 22, 20, ink) + circle(22, 22, 16, tones[tone][1]) + circle(22, 18, 9, tones[tone][0], 'opacity=".7"'));

/** Scale of the small maps. */
const SCALE = 0.5;
const small = ({ width, height, body }: Picture, x: number, y: number, scale = SCALE): string =>
  `<g transform="translate(${x - (width * scale) / 2} ${y - height * scale}) scale(${scale})">${body}</g>`;

/** A small map of the war. Tiles have a column, a row, the colour of their owner, and what stands there. */
function land(width: number, height: number, ...tiles: readonly [col: number, row: number, colour?: string, thing?: Picture][]): Picture {
  const placeOf = (col: number, row: number): [x: number, y: number] => [col * WIDTH * 0.75 * SCALE, (row + (col & 1) / 2) * HEIGHT * SCALE];
  const order = [...tiles].sort(([a, b], [c, d]) => b + (a & 1) / 2 - d - (c & 1) / 2);
  const floor = order.map(([col, row, colour]) => {
    const [x, y] = placeOf(col, row);
    const tint = colour ? `<g transform="translate(${x - (WIDTH * SCALE) / 2} ${y}) scale(${SCALE})">${path(hexagon(MIDDLE_X, MIDDLE_Y, 118), colour, 'opacity=".5"')}</g>` : "";
    return small(meadow, x, y + (HEIGHT + SOIL) * SCALE) + tint;
  });
  const things = order.map(([col, row, , thing]) => {
    const [x, y] = placeOf(col, row);
    return thing ? small(thing, x, y + HEIGHT * SCALE * 0.86) : "";
  });
  const frame = `<clipPath id="land">${rect(4, 4, width - 8, height - 8, 24, "#000")}</clipPath>${rect(1, 1, width - 2, height - 2, 27, ink)}`;
  const sea = rect(0, 0, width, height, 0, gradient("#7fe3f5", "#3fb4e8"));
  return picture(width, height, `${frame}<g clip-path="url(#land)">${sea}${floor.join("")}${things.join("")}</g>`);
}

/** Header of the lists of players in a building. */
const header = (top: string, bottom: string, ...signs: readonly [emoji: string, x: number, y: number, size: number][]): Picture =>
  picture(
    644, 132,
    rect(2, 2, 640, 128, 22, gradient(top, bottom), stroke(ink, 4)) + path("M4 112Q120 70 250 100T480 92T640 104V108Q640 128 620 128H24Q4 128 4 108z", "#000", 'opacity=".16"') + signs.map(
      ([emoji, x, y, size]) => drawEmoji(emoji, x, y, size, 4),
    ).join(""),
  );

export default {
  "guildFortress/new_ui/tile/": {
    ground1: meadow,
    ground2: ground(
      "#b98a5c", "#d5eaa6", "#e6f4c4", ["blossom", 60, 56, 30], ["tulip", 170, 70, 30], ["white-flower", 96, 140, 26],
      ["blossom", 160, 150, 24],
    ),
    ground3: ground("#c09a66", "#f5e8bd", "#fdf5d8"),
    ground4: withTufts(ground("#a8765a", "#f0ddb0", "#f9edcf"), "#d8ba7c"),
    ground5: ground("#a8765a", "#f0ddb0", "#f9edcf", ["maple-leaf", 60, 56, 28], ["fallen-leaf", 168, 66, 30], ["mushroom", 106, 144, 26]),
    ground6: ground("#a8765a", "#f7ead2", "#fff7e8"),
    blz_img_fangkuaik: picture(
      WIDTH, HEIGHT,
      path(hexagon(MIDDLE_X, MIDDLE_Y, 126), "#fff", 'opacity=".42"') + path(
        hexagon(MIDDLE_X, MIDDLE_Y, 116), "none", `${stroke("#fff", 13)} opacity=".8"`,
      ),
    ),
    home,
    small: camp,
    middle: building("hut", 160, "orange"),
    big: building("japanese-castle", 190, "grey"),
    core: building("classical-building", 186, "purple"),
    fortress,
    trees: picture(
      200, 190,
      ellipse(100, 168, 88, 16, ink, 'opacity=".2"') + drawEmoji("deciduous-tree", 8, 40, 100, 2) + drawEmoji(
        "evergreen-tree", 92, 20, 100, 2,
      ) + drawEmoji("deciduous-tree", 54, 74, 96, 2),
    ),
    rocks: picture(
      200, 160, ellipse(100, 138, 90, 16, ink, 'opacity=".2"') + drawEmoji("mountain", 10, 0, 130, 2) + drawEmoji("rock", 100, 60, 80, 2),
    ),
  },
  "guildFortress/maps/": { map_01_shore: shore("map_01"), map_02_shore: shore("map_02") },
  "guildFortress/new_ui/": {
    blz_img_land: land(
      620, 270, [0, 0, "#ff4e4e"], [0, 1, "#ff4e4e"], [1, -1], [1, 0, "#ff4e4e", home], [1, 1, "#ff4e4e"], [2, 0], [2, 1, "#ff4e4e", pair("crossed-swords", "dog-face")],
      [3, -1], [3, 0, undefined, fortress], [3, 1], [4, 0], [4, 1, "#40beff", pair("crossed-swords", "wolf", 1)], [5, -1], [5, 0, "#40beff", home], [5, 1, "#40beff"],
      [6, 0, "#40beff", camp], [6, 1, "#40beff"],
    ),
    blz_img_ct1: header(
      "#7fd6a0", "#2f8f86", ["triangular-flag", 34, 18, 84], ["castle", 120, 10, 104], ["shield", 500, 24, 84], ["dog-face", 410, 26, 84],
    ),
    blz_img_ct2: header(
      "#ff9a86", "#b23a5c", ["castle", 34, 10, 104], ["wolf", 410, 22, 88], ["crossed-swords", 508, 24, 84], ["wolf", 150, 34, 76],
    ),
    blz_img_ct3: header(
      "#ffc46a", "#c9622f", ["dog-face", 40, 22, 88], ["collision", 120, 14, 100], ["wolf", 210, 22, 88], ["crossed-swords", 500, 22, 88],
    ),
    blz_img_jiantou: picture(34, 160, path("M17 4L32 26H24V156H10V26H2z", "#fff", stroke("#fff", 3)), [0, 34, 0, 6]),
  },
  "guildFortress/new_ui/auto/": {
    blz_img_quan: picture(
      72, 72,
      circle(36, 36, 30, "#fff", 'opacity=".35"') + circle(
        36, 36, 29, "none", 'stroke="#fff" stroke-width="8"',
      ) + circle(36, 36, 9, "#fff"),
    ),
    gjls_img_jt: picture(90, 100, path("M45 94L8 48H28V8H62V48H82z", gradient("#fff08a", "#ffb02e"), stroke(ink, 7))),
    ...icons,
    blz_icon_zhushou: "shield", blz_img_zhushou: "shield", common_icon_ytg: "skull", blz_img_dz: "crossed-swords", common_icon_boss: "warning",
    blz_img_xingjun: "dog",
    blz_img_zs1: stone("green"), blz_img_zs2: stone("yellow"), blz_img_zs3: stone("grey"),
    bannerBad: plate(560, 130, 30, "#8a2f4a", "#5a2140", ink, 0.92), bannerGood: plate(560, 130, 30, "#2f7a5c", "#22505a", ink, 0.92),
    report: plate(700, 48, 22, "#2a2d5c", "#1f2148", ink, 0.9),
    fold: picture(48, 34, rect(2, 2, 44, 30, 10, "#3a3f86", stroke(ink, 3)) + path("M14 22L24 12L34 22", "none", stroke("#fff", 5))),
    home: picture(44, 44, drawEmoji("house", 2, 2, 40, 2)),
    more: picture(52, 52, circle(26, 26, 24, ink) + rows(3, (i) => circle(12 + i * 14, 26, 5, "#fff"))),
    plate: plate(220, 38, 18, "#ffffff", "#e8ebff", ink, 1),
    name: plate(220, 44, 18, "#3a3f86", "#262a5c", ink, 0.92),
  },
} satisfies Pictures;
