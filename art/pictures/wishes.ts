// Bubbles with offers above a lake at night, and the wishes that bring them.
import type { Picture } from "../../tools/art/atlas";
import { circle, drawEmoji, glow, gradient, icon, path, picture, type Pictures, plate, rect, stroke, type Tone, tones } from "../kit";

const bubble = (tone: Tone): Picture => {
  const [light, middle] = tones[tone];
  return picture(
    200, 200,
    circle(100, 100, 94, middle, 'opacity=".42"') + circle(100, 100, 94, glow(light), 'opacity=".7"') + circle(100, 100, 93, "none", stroke(light, 6)) +
      path("M36 76Q52 34 96 26", "none", `${stroke("#fff", 12)} opacity=".85"`) + circle(30, 100, 6, "#fff", 'opacity=".8"') + path("M170 124Q158 158 124 172", "none", `${stroke("#fff", 6)} opacity=".45"`),
  );
};

const COLOURS: Tone[] = ["white", "green", "blue", "purple", "gold", "red"];
/** By the wish's code. */
export const WISHES = ["poultry-leg", "dog-face", "teddy-bear", "gem-stone", "wrapped-gift"];

/** Wishes in their bubbles: x, y, size, and the place among those above. */
const FLOATING = [[140, 370, 150, 1], [330, 320, 190, 4], [510, 400, 140, 2], [230, 530, 170, 3], [440, 560, 150, 0]] as const;
const floating = FLOATING.map(([x, y, size, i]) => {
  const [light, middle] = tones[COLOURS[i + 1]!];
  const r = size / 2;
  return (
    circle(x, y, r, middle, 'opacity=".5"') + drawEmoji(WISHES[i]!, x - r * 0.6, y - r * 0.6, r * 1.2) + circle(x, y, r - 2, "none", stroke(light, 5)) +
      path(`M${x - r * 0.7} ${y - r * 0.3}Q${x - r * 0.5} ${y - r * 0.7} ${x - r * 0.1} ${y - r * 0.78}`, "none", `${stroke("#fff", 9)} opacity=".85"`)
  );
}).join("");

const stars = Array.from({ length: 40 }, (_, i) => circle((i * 197) % 720, 120 + ((i * 131) % 560), 1.5 + (i % 3), "#fff", `opacity="${0.3 + (i % 4) / 6}"`)).join("");

export default {
  "activity/new_ui/liveStreaming_act/ui/": {
    ground: picture(720, 1000, rect(0, 0, 720, 1000, 0, gradient("#2b2f86", "#8a6fe0")) + stars + drawEmoji("crescent-moon", 590, 250, 80, 0, 'opacity=".8"') + path("M0 770Q180 730 360 764T720 750V1000H0z", gradient("#4a58c8", "#2a2f78"))),
    preview: picture(
      640, 800,
      rect(3, 3, 634, 794, 40, gradient("#2b2f86", "#8a6fe0"), stroke("#c9d0ff", 6)) + drawEmoji("crescent-moon", 520, 150, 70, 0, 'opacity=".8"') + floating +
        path("M6 640Q170 600 330 634T634 622V760Q634 794 600 794H40Q6 794 6 760z", gradient("#4a58c8", "#2a2f78")),
    ),
    ...Object.fromEntries(COLOURS.map((tone, i) => [`xzqy_img_paopao${i}`, bubble(tone)])),
    ...Object.fromEntries(WISHES.map((name, i) => [`wish${i + 1}`, icon(name)])),
    discount: plate(84, 44, 18, "#ff7a6e", "#d93a55", "#fff"),
    kind: plate(132, 176, 26, "#6f7be8", "#3f3f9e", "#c9d0ff"),
  },
} satisfies Pictures;
