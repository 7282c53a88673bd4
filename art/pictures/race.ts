// The clearing race: what cheers the team on, its buffs and encounters.
import { circle, drawEmoji, gradient, ink, medal, path, picture, type Pictures, stroke } from "../kit";

/** A stick that glows. */
const stick = (size: number) =>
  picture(size, size, `<g transform="scale(${size / 128}) rotate(38 64 64)">${
    path("M64 8V78", "none", `${stroke("#ff5fb0", 44)} opacity=".35"`) + path("M64 12V76", "none", stroke(ink, 32)) +
    path("M64 12V76", "none", stroke("#ff7cc4", 22)) + path("M59 14V72", "none", `${stroke("#fff", 7)} opacity=".85"`) +
    path("M50 82H78V118Q78 124 72 124H56Q50 124 50 118z", gradient("#ffe07a", "#f79a2a"), stroke(ink, 6))
  }</g>`);

export default {
  "battle/new_ui/": { common_icon_ygb: stick(40) },
  "shuzhi/": { common_icon_ygb: stick(72) },
  "shuzhi/item/": { cheer: stick(128) },
  "resources/ui/module_open/": { race: medal("sports-medal", "pink") },
  "hangup/new_ui/": {
    race: picture(104, 104, drawEmoji("chequered-flag", 10, 10, 84, 3)),
    jbs_img_xiyi: picture(72, 72, circle(36, 36, 33, ink) + circle(36, 36, 29, gradient("#b78cff", "#6a3fd0")) + drawEmoji("exclamation-question-mark", 14, 14, 44, 2)),
    common_icon_ytg: picture(72, 72, circle(36, 36, 28, ink) + circle(36, 36, 24, gradient("#9be27a", "#3fae3f")) + path("M24 37L33 46L49 28", "none", stroke("#fff", 8))),
  },
  "Tournament/new_ui/": {
    now: picture(96, 96, circle(48, 48, 46, "#ffd24d", 'opacity=".35"') + circle(48, 48, 38, "#ffe9a0", 'opacity=".5"')),
    hearten: picture(128, 128, circle(64, 64, 62, ink) + circle(64, 64, 57, gradient("#ff9fd6", "#d83c8f")) + `<g transform="translate(16 10) scale(.76)">${stick(128).body}</g>`),
  },
  "Tournament/new_ui/auto/": {
    common_skill_gw_01: medal("flexed-biceps", "red"),
    common_skill_gw_02: medal("chart-increasing", "green"),
    common_skill_gw_03: medal("wrapped-gift", "yellow"),
  },
} satisfies Pictures;
