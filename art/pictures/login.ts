import { button, circle, draw, icon, ink, medal, move, path, picture, plate, rect, tones, type Pictures } from "../kit";
import { heroes } from "../figures";
import { outlined, widthOf, write } from "../letters";
import { headOf } from "../rig";
import { cloud, height, hill, sun, things, width } from "../scenes";

const land =
  rect(0, 0, width, height, 0, "url(#down-3f9cf2-c9f2ff)") +
  sun(560, 330, "#ffe98a") +
  cloud(40, 240, 1.5) +
  cloud(430, 470, 1.3, 0.8) +
  cloud(-50, 520, 1.2, 0.7) +
  cloud(250, 130, 0.9, 0.7) +
  hill(790, "M0 120C140 0 260 20 380 70S620 30 720 100", "#9fdfd0", "#7accb0") +
  things(["castle", 364, 852, 300]) +
  hill(850, "M0 70C130 -10 260 -10 370 0S600 10 720 60", "#97e07c", "#6cc560") +
  things(["deciduous-tree", 65, 924, 210], ["evergreen-tree", 690, 894, 200], ["deciduous-tree", 565, 896, 130]) +
  hill(1010, "M0 90C120 10 240 0 360 40S620 120 720 40", "#7ad566", "#4ba653") +
  path("M350 853C380 930 270 960 262 1030S130 1290 70 1560H590C540 1400 420 1320 424 1210S500 1050 440 990S392 900 386 852z", "url(#down-fff0c2-efc77b)") +
  things(["tulip", 87, 1162, 54], ["blossom", 625, 1168, 50], ["sunflower", 618, 1374, 76], ["mushroom", 61, 1350, 62], ["herb", 675, 1508, 70]);

const title = "DOG HEROES";
const titleSize = 74;
const logo =
  draw("shield", 165, 4, 190) +
  move(176, 8, headOf(heroes[1001]!, 168)) +
  move((520 - (widthOf(title) * titleSize) / 100) / 2, 200, write(title, titleSize, [[ink, 46], ["#fff6da", 34], ["#f58a1f", 22], ["#ffc531", 15]], 16));

const light = (colour: string) => picture(32, 32, circle(16, 16, 13, ink) + circle(16, 16, 10, colour) + circle(13, 12, 3, "#fff", 'opacity=".7"'));

/** A butterfly with its wings more or less closed. */
const butterfly = (open: number) => picture(60, 60, `<g transform="translate(30 0) scale(${open} 1) translate(-30 0)">${draw("butterfly", 2, 2, 56)}</g>`);

const paws = Array.from({ length: 12 }, (_, i) => draw("paw-prints", i % 2 ? 210 : 50, 140 + i * 120, 84, 0, 'opacity=".07"')).join("");

export default {
  "login/new_ui/bg/": {
    bg: picture(width, height, land),
    denglu_bg_jzydi: picture(width, height, land + rect(0, 0, width, height, 0, ink, 'opacity=".35"')),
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
    new_server: picture(84, 44, rect(2, 2, 80, 40, 14, ink) + rect(5, 5, 74, 34, 11, tones.red[1]) + move(18, 12, write("NEW", 20, [["#fff", 18]]))),
    start: button("yellow", 320, 110),
  },
  // Stands at the game's left edge, turned also at its right; its own left edge is stretched as far as the window goes.
  "login/ui/login/common_bg_jiazaijiemian": picture(
    360,
    1560,
    rect(0, 0, 360, 1560, 0, "url(#down-2f6fb8-25214a)") + paws + cloud(40, 300, 1.4, 0.15) + cloud(150, 700, 1.2, 0.1) + rect(350, 0, 10, 1560, 0, ink, 'opacity=".35"'),
    [2, 0, 356, 0],
  ),
  "login/ui/common/scale/black": picture(8, 8, rect(0, 0, 8, 8, 0, "#000")),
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
