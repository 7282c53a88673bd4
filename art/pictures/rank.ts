import { circle, gradient, icon, ink, path, picture, type Pictures, rect, stroke, type Tone, tones } from "../kit";
import type { Picture } from "../../tools/art/atlas";

/** A block of the podium with its number. */
function block(place: number, height: number, tone: Tone): Picture {
  const [light, middle, dark] = tones[tone];
  const number = ["", "M101 57V83M101 57L94 62", "M91 64Q93 57 100 57Q109 57 109 65Q109 71 101 77L91 83H110", "M92 59Q96 56 101 57Q109 58 109 64Q109 70 100 70Q110 70 110 77Q110 84 101 84Q95 84 91 81"][place]!;
  const top = path("M22 34H178L196 8H4z", light, stroke(ink, 6));
  const front = rect(8, 32, 184, height, 10, gradient(middle, dark), stroke(ink, 6));
  const shield = circle(100, 70, 26, dark, `stroke="${light}" stroke-width="4"`);
  return picture(200, height + 36, front + top + shield + path(number, "none", stroke("#fff", 7)));
}

export default {
  "rank/new_ui/rank/": {
    jingjichang_icon_paiming01: icon("1st-place-medal", 96),
    jingjichang_icon_paiming02: icon("2nd-place-medal", 96),
    jingjichang_icon_paiming03: icon("3rd-place-medal", 96),
    podium1: block(1, 170, "gold"),
    podium2: block(2, 150, "white"),
    podium3: block(3, 130, "orange"),
    flag_bg: picture(96, 96, path("M14 8H82V70L48 90L14 70z", gradient(tones.red[1], tones.red[2]), stroke(ink, 5))),
    flag: icon("paw-prints", 96),
    look: icon("magnifying-glass-tilted-left", 64),
  },
} satisfies Pictures;
