import { circle, down, draw, icon, ink, move, path, picture, rect, type Pictures } from "../kit";
import { widthOf, write } from "../letters";

const width = 720;
const height = 1560;
const cloud = (x: number, y: number, size: number, opacity = 0.9) =>
  move(x, y, `<g transform="scale(${size})" fill="#fff" opacity="${opacity}"><circle cx="30" cy="30" r="22"/><circle cx="62" cy="22" r="30"/><circle cx="98" cy="32" r="22"/><rect x="10" y="28" width="108" height="26" rx="13"/></g>`);
const hill = (y: number, d: string, top: string, bottom: string) => move(0, y, path(`${d}V${height - y}H0z`, down(top, bottom)));

const sky =
  rect(0, 0, width, height, 0, down("#3f9cf2", "#c9f2ff")) +
  circle(560, 330, 150, "#fff7c9", 'opacity=".25"') +
  circle(560, 330, 105, "#fff3b0", 'opacity=".5"') +
  circle(560, 330, 70, "#ffe98a") +
  cloud(40, 240, 1.5) +
  cloud(430, 470, 1.3, 0.8) +
  cloud(-50, 520, 1.2, 0.7) +
  cloud(250, 130, 0.9, 0.7);
const land =
  hill(790, "M0 120C140 0 260 20 380 70S620 30 720 100", "#9fdfd0", "#7accb0") +
  draw("castle", 214, 560, 300) +
  hill(850, "M0 70C130 -10 260 -10 370 0S600 10 720 60", "#97e07c", "#6cc560") +
  draw("deciduous-tree", -40, 720, 210) +
  draw("evergreen-tree", 590, 700, 200) +
  draw("deciduous-tree", 500, 770, 130) +
  hill(1010, "M0 90C120 10 240 0 360 40S620 120 720 40", "#7ad566", "#4ba653") +
  path("M350 853C380 930 270 960 262 1030S130 1290 70 1560H590C540 1400 420 1320 424 1210S500 1050 440 990S392 900 386 852z", down("#fff0c2", "#efc77b")) +
  draw("tulip", 60, 1110, 54) +
  draw("blossom", 600, 1120, 50) +
  draw("sunflower", 580, 1300, 76) +
  draw("mushroom", 30, 1290, 62) +
  draw("herb", 640, 1440, 70);

const name = "DOG HEROES";
const nameSize = 74;
const logo =
  draw("shield", 160, 0, 200) +
  draw("dog-face", 186, 26, 148) +
  move((520 - widthOf(name) * nameSize / 100) / 2, 200, write(name, nameSize, [[ink, 46], ["#fff6da", 34], ["#f58a1f", 22], ["#ffc531", 15]], 16));

export default {
  "login/new_ui/bg/bg": picture(width, height, sky + land),
  "login/new_ui/bg/denglu_bg_jzydi": picture(width, height, sky + land + rect(0, 0, width, height, 0, "#2c2452", 'opacity=".35"')),
  "login/new_ui/bg/denglu_icon_goutou": icon("dog-face", 200),
  "login/new_ui/bg/logo": picture(520, 320, logo),
} satisfies Pictures;
