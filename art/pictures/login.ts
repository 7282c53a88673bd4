import { button, circle, drawEmoji, gradient, icon, ink, medal, move, path, picture, type Pictures, plate, rect, tones } from "../kit";
import { heroes } from "../figures";
import { outlined, widthOf, write } from "../letters";
import { headOf } from "../rig";
import { bush, castle, cloud, flower, height, hill, mountain, type Shades, sky, sun, tree, tuft, width, woods } from "../scenes";

/** The way to the castle, by day and in the evening. */
const land = (day: boolean): string => {
  const leaf: Shades = day ? ["#3a9150", "#5cba5a", "#a2e37e"] : ["#4a7f5c", "#76a866", "#c6cf7c"];
  const deep: Shades = day ? ["#2f7d4f", "#48a060", "#85d188"] : ["#3f6b5e", "#5c8f6c", "#9dbb80"];
  const far: Shades = day ? ["#8fc4e8", "#a9d6f2", "#ffffff"] : ["#b98bb4", "#d0a2bd", "#ffe8d8"];
  const lawn = day ? ["#a5e585", "#7bcf66", "#5fbb58", "#43a051"] : ["#d8d483", "#a5b968", "#83a35d", "#5b8558"];
  const petals = day ? ["#ffffff", "#ff9ac0", "#ffd65c", "#c79bff"] : ["#fff0dc", "#ff9a8a", "#ffc95c", "#d79be0"];
  const [white, pink, yellow, violet] = petals as [string, string, string, string];
  return [
    day ? sky("#3c9ff2", "#d9f6ff") : sky("#5a55c8", "#ffc48a"),
    day ? sun(590, 400, "#fff0a0") : sun(590, 560, "#ffe9a8", 74),
    ...[
      [40, 300, 1.5],
      [500, 250, 1],
      [430, 520, 1.2],
      [-60, 560, 1.2],
      [240, 190, 0.8],
    ].map(([x, y, size]) => cloud(x!, y!, size!, day ? 0.9 : 0.55, day ? undefined : "#f7bfa6")),
    mountain([110, 840, 1.2], far),
    mountain([640, 840, 1.3], far),
    woods(780, day ? "#9fdcb6" : "#c9a98c"),
    hill(830, "M0 70C130 0 260 -10 370 0S600 10 720 60", lawn[0]!, lawn[1]!),
    castle([364, 872, 0.92]),
    tree([60, 930, 1.25], deep),
    tree([672, 930, 1.2], deep),
    bush([560, 912, 0.7], leaf),
    bush([176, 914, 0.7], leaf),
    hill(930, "M0 60C120 0 240 0 360 20S620 60 720 10", lawn[1]!, lawn[2]!),
    path(
      "M400 866H328C328 930 262 960 262 1040S150 1290 60 1600H620C560 1400 436 1320 436 1210S520 1060 466 990S404 930 400 866z",
      gradient(day ? "#fff0c8" : "#ffe6b8", day ? "#eec98a" : "#d9a878"),
    ),
    ...[
      [96, 1130, 1, white],
      [136, 1148, 0.8, yellow],
      [612, 1120, 1, pink],
      [648, 1140, 0.8, white],
      [46, 1270, 1.1, pink],
      [676, 1290, 1.2, violet],
      [630, 1310, 0.9, yellow],
    ].map(([x, y, size, colour]) => flower([x as number, y as number, size as number], colour as string)),
    tuft([190, 1080, 1], lawn[3]!),
    tuft([560, 1200, 1.2], lawn[3]!),
    bush([10, 1440, 1.5], leaf),
    bush([716, 1450, 1.6], leaf),
  ].join("");
};

const title = "DOG HEROES";
const titleSize = 74;
const logo =
  drawEmoji("shield", 165, 4, 190) +
  move(176, 8, headOf(heroes[1001]!, 168)) +
  move(
    (520 - (widthOf(title) * titleSize) / 100) / 2,
    200,
    write(
      title,
      titleSize,
      [
        [ink, 46],
        ["#fff6da", 34],
        ["#f58a1f", 22],
        ["#ffc531", 15],
      ],
      16,
    ),
  );

const light = (colour: string) =>
  picture(32, 32, circle(16, 16, 13, ink) + circle(16, 16, 10, colour) + circle(13, 12, 3, "#fff", 'opacity=".7"'));

/** A butterfly with its wings more or less closed. */
const butterfly = (open: number) =>
  picture(60, 60, `<g transform="translate(30 0) scale(${open} 1) translate(-30 0)">${drawEmoji("butterfly", 2, 2, 56)}</g>`);

/** The game's edge in a wide window. */
const curtain =
  rect(330, 0, 30, 1600, 0, ink) +
  rect(336, 0, 20, 1600, 0, tones.yellow[1]) +
  rect(336, 0, 6, 1600, 0, tones.yellow[0]);

export default {
  "login/new_ui/bg/": {
    bg: picture(width, height, land(true)),
    denglu_bg_jzydi: picture(width, height, land(false)),
    denglu_icon_goutou: picture(200, 200, headOf(heroes[1001]!, 200)),
    logo: picture(520, 320, logo),
  },
  "login/new_ui/bg/butterfly/": { 1: butterfly(1), 2: butterfly(0.7), 3: butterfly(0.35) },
  "login/new_ui/login/ui/": {
    common_btn_yqan1: plate(180, 56, 18, "#ffd24d", "#ffb02e", ink),
    common_btn_yqan2: plate(180, 56, 18, "#5a60a6", "#484d90", ink),
    // The state of a server: full, running, closed.
    denglu_btn_dian01: light("#ec7251"),
    denglu_btn_dian02: light("#44ec71"),
    denglu_btn_dian03: light("#8f93a8"),
    new_server: picture(
      84,
      44,
      rect(2, 2, 80, 40, 14, ink) + rect(5, 5, 74, 34, 11, tones.red[1]) + move(18, 12, write("NEW", 20, [["#fff", 18]])),
    ),
    start: button("yellow", 320, 110),
  },
  // For the game's left edge, and mirrored for the right one. Its outer side is stretched to the edge of the window.
  "login/ui/login/common_bg_jiazaijiemian": picture(360, 1600, curtain, [2, 0, 356, 0]),
  "login/ui/common/scale/black": picture(8, 8, rect(0, 0, 8, 8, 0, "#1b1638"), 3),
  "login/new_ui/bg/glow": picture(640, 640, [320, 270, 225, 185, 150].map((radius) => circle(320, 320, radius, "#6f62d8", 'opacity=".17"')).join("")),
  "login/new_ui/login/icon/": {
    account: medal("identification-card", "blue"),
    service: medal("headphone", "teal"),
    notice: medal("megaphone", "orange"),
    zone: medal("globe-showing-asia-australia", "green"),
    language: medal("speech-balloon", "purple"),
    map: medal("world-map", "brown"),
    guide: medal("graduation-cap", "yellow"),
    community: icon("paw-prints", 72),
    age: picture(84, 104, plate(84, 104, 16, "#7fd4ff", "#2f86e0", "#ffffff").body + move(9, 30, write("16+", 40, outlined("#ffffff")))),
  },
} satisfies Pictures;
