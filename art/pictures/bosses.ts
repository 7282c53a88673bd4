import { circle, drawEmoji, glow, move, path, type Pictures, stroke } from "../kit";
import {
  arena, cloud, ellipse, flower, hill, landscape, mountain, pine, rock, sky, sun, things, tree, woods,
} from "../scenes";
import { framedView } from "./events";

const [ash, snow] = [["#3d3560", "#5a4f86", "#7d70ac"], ["#a9bcd8", "#d3e0f2", "#ffffff"]] as const;
const lair = (id: string, sky: readonly [string, string], ground: string, ...scene: string[]): Pictures[string] =>
  framedView(id, 680, 560, sky, ...scene, ellipse(340, 590, 560, 160, ground), ellipse(340, 480, 190, 40, "#000", 'opacity=".22"'));
const web = move(560, 0, path("M0 0L120 110M40 0L120 60M0 0M80 0Q92 44 120 40M30 0Q70 80 120 90", "none", stroke("#ffffff55", 4)));

export default {
  "activity/new_ui/27/zdpd_bg_bosstz": lair(
    "fright", ["#1f1a4a", "#7b4bb0"], "#3b2f6e", circle(520, 120, 70, "#ffe9a8"), circle(520, 120, 150, glow("#ffe9a8"), 'opacity=".4"'),
    cloud(20, 90, 1, 0.2), pine([90, 470, 1], ash), pine([600, 470, 1.1], ash), drawEmoji("ghost", 70, 150, 80, 0, 'opacity=".7"'), drawEmoji("bat", 400, 60, 60), drawEmoji("bat", 250, 130, 44),
  ),
  "activity/prefabs/views/7027/wsjh_bg_jhtz": lair(
    "halloween", ["#3a1a4a", "#f07a3c"], "#4a2a5a", circle(340, 200, 110, "#ffd98a"), web, pine([90, 470, 1], ash), pine([600, 470, 1.1], ash),
    drawEmoji("jack-o-lantern", 40, 400, 100), drawEmoji("jack-o-lantern", 540, 410, 90), drawEmoji("bat", 200, 70, 60),
  ),
  "activity/new_ui/370/moonlit": lair(
    "moonlit", ["#2f2a6e", "#a86ad0"], "#4a3f8f", circle(340, 210, 150, "#fff3c8"), circle(340, 210, 260, glow("#fff3c8"), 'opacity=".5"'),
    cloud(10, 130, 1, 0.4), cloud(470, 190, 0.9, 0.4), tree([70, 470, 1], ["#a8743c", "#e0a94c", "#ffd98a"]), tree([620, 470, 1.05], ["#a8743c", "#e0a94c", "#ffd98a"]),
    drawEmoji("red-paper-lantern", 120, 10, 74), drawEmoji("red-paper-lantern", 486, 10, 74), drawEmoji("rabbit", 536, 420, 84), drawEmoji("moon-cake", 60, 430, 74),
  ),
  "activity/new_ui/370/bridge": lair(
    "bridge", ["#4a3a8f", "#ff9cc4"], "#8a3a78", circle(340, 190, 90, "#fff3c8"), circle(340, 190, 190, glow("#fff3c8"), 'opacity=".5"'), cloud(20, 110, 1, 0.5), cloud(440, 150, 0.9, 0.5),
    path("M-20 420Q340 170 700 420", "none", stroke("#5a2f5a", 34)) + path("M-20 410Q340 160 700 410", "none", stroke("#ffd0e6", 16)),
    ...[[70, 300], [190, 230], [320, 205], [450, 230], [570, 300]].map(([x, y]) => drawEmoji("blackbird", x!, y!, 64)), drawEmoji("balloon", 40, 40, 90), drawEmoji("balloon", 560, 30, 80),
  ),
  "activity/new_ui/10027/qwpd_bg_bosstz": lair(
    "summit", ["#4fa0f0", "#e8f4ff"], "#ffffff", sun(120, 90, "#fff2a8", 44), cloud(400, 60, 1), mountain([190, 470, 0.9], snow), mountain([580, 470, 0.9], snow), drawEmoji("volcano", 14, 250, 190),
  ),
  "activity/new_ui/11027/csyc_bg_nslx": lair(
    "spring", ["#a82a3c", "#ffb06a"], "#7a2436", circle(340, 220, 240, glow("#fff0b0"), 'opacity=".6"'), tree([80, 470, 1], ["#e0708c", "#ff9cb4", "#ffd0dc"]),
    tree([620, 470, 0.9], ["#e0708c", "#ff9cb4", "#ffd0dc"]), drawEmoji("red-paper-lantern", 180, 10, 84), drawEmoji("red-paper-lantern", 430, 10, 84), drawEmoji("firecracker", 60, 420, 80),
  ),
  "shuzhi/bat_bg/csyc_bg_gjzd": landscape(
    [
      sky("#a82a3c", "#ffd0a0"), sun(360, 400, "#fff0b0", 90), cloud(60, 240, 1, 0.5), cloud(460, 200, 1.1, 0.5), woods(610, "#d8607c"),
      hill(700, "M0 14C180 0 520 0 720 16", "#f0a070", "#b8543c"), things(["red-paper-lantern", 80, 560, 110], ["red-paper-lantern", 640, 560, 110]),
    ],
    arena("#a8443c", ["#ffe0b0", "#f0b880"], "#e09c68"),
    [flower([90, 1150, 1.3], "#ff9cb4"), flower([630, 1160, 1.4], "#ff9cb4"), rock([690, 1380, 1.5], ["#7a2436", "#a83c4c", "#d8606c"]), rock([20, 1440, 1.7], ["#7a2436", "#a83c4c", "#d8606c"])],
  ),
} satisfies Pictures;
