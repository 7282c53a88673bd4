// The settings, languages and the power-saving screen.
import { heroes } from "../figures";
import { button, circle, drawEmoji, ink, move, path, picture, type Pictures, plate, rect, tones } from "../kit";
import { headOf } from "../rig";

const moon = path("M196 20A104 104 0 1 0 196 212A84 84 0 1 1 196 20z", tones.gold[1], `stroke="${ink}" stroke-width="6" stroke-linejoin="round"`);
const stars = [[40, 40, 5], [262, 44, 4], [282, 128, 6], [24, 150, 4], [236, 10, 3]].map(([x, y, r]) => circle(x!, y!, r!, tones.gold[0])).join("");

export default {
  "main/new_ui/powersave/sleep": picture(
    300,
    250,
    stars + moon + move(110, 82, headOf({ ...heroes[1001]!, asleep: true }, 140)) + drawEmoji("zzz", 226, 34, 64, 2),
  ),
  "player/new_ui/": {
    zlts_img_ditu: picture(720, 120, rect(0, 0, 720, 120, 0, "url(#fade)", 'opacity=".85"') + `<defs><linearGradient id="fade"><stop offset="0" stop-color="${ink}" stop-opacity="0"/><stop offset=".25" stop-color="${ink}"/><stop offset=".75" stop-color="${ink}"/><stop offset="1" stop-color="${ink}" stop-opacity="0"/></linearGradient></defs>`),
    // A switch and its two knobs.
    common_btn_dikuang: plate(168, 56, 24, "#2c3070", "#353a80", ink),
    common_btn_kai: button("green", 84, 52),
    common_btn_guan: button("red", 84, 52),
    common_btn_kjanniu01: plate(96, 76, 22, "#ffd24d", "#ffb02e", ink),
    common_btn_kjanniu02: plate(96, 76, 22, "#6b72bb", "#585ea8", "#8b92d6"),
  },
} satisfies Pictures;
