// What stands over a battle: bars, signs of buffs, speed and skip.
import { circle, drawEmoji, gradient, icon, ink, path, picture, type Pictures, plate, rays, rect, stroke, type Tone, tones } from "../kit";
import { widthOf, write } from "../letters";

/** A slim bar; its middle stretches. */
const fill = (tone: Tone, height = 12) => {
  const [light, middle, dark] = tones[tone];
  const half = height / 2;
  return picture(
    32,
    height,
    rect(0, 0, 32, height, half, dark) + rect(0, 0, 32, height * 0.84, half * 0.84, gradient(light, middle)) + rect(5, height * 0.16, 22, height * 0.2, height * 0.1, "#fff", 'opacity=".55"'),
    [half + 2, 0, half + 2, 0],
  );
};
const track = (height: number) => picture(36, height, rect(0, 0, 36, height, height / 2, ink) + rect(2, 2, 32, height - 4, height / 2 - 2, "#14112e"), [height / 2 + 2, 0, height / 2 + 2, 0]);

/** See-through, as the fight goes on behind it. */
const glass = (sign: string) => picture(84, 84, circle(42, 42, 40, ink, 'opacity=".35"') + circle(42, 42, 36, "#1f1b3d", 'opacity=".6"') + circle(42, 42, 36, "none", 'stroke="#fff" stroke-width="3" opacity=".55"') + sign);
const arrows = (...xs: number[]) => xs.map((x) => path(`M${x} 28L${x + 19} 42L${x} 56z`, "#fff", stroke("#fff", 5))).join("");
const speed = (text: string, tone: Tone) => {
  const size = 46;
  const x = (84 - (widthOf(text) * size) / 100) / 2;
  return glass(`<g transform="translate(${x} 20)">${write(text, size, [[ink, 34], [tones[tone][0], 17]])}</g>`);
};

/** The corners of a jagged star, inwards and outwards in turn. */
const burst = (x: number, y: number, width: number, height: number, points: number) =>
  `M${Array.from({ length: points * 2 }, (_, i) => {
    const angle = (i * Math.PI) / points;
    const out = i % 2 ? 0.72 : 1;
    return `${(x + Math.cos(angle) * width * out).toFixed(1)} ${(y + Math.sin(angle) * height * out).toFixed(1)}`;
  }).join("L")}z`;

const buff = (sign: string) => picture(40, 40, drawEmoji(sign, 4, 4, 32, 2));
const flag = (tone: Tone) => {
  const [light, middle, dark] = tones[tone];
  return picture(64, 72, path("M14 6V68", "none", stroke(ink, 12)) + path("M14 6V68", "none", stroke("#e3b27c", 6)) + path("M16 8Q32 2 42 10T60 12L52 26L60 42Q50 48 40 42T16 42z", gradient(light, middle), stroke(dark, 4)));
};

export default {
  "battle/ui3/common_btn_tiaoguo": glass(arrows(20, 40) + path("M64 28V56", "none", stroke("#fff", 7))),
  "battle/new_ui/": {
    common_btn_yibeisu: speed("x1", "white"),
    common_btn_erbeisu: speed("x2", "yellow"),
    common_img_beisudi: plate(96, 96, 46, "#1f1b3d", "#1f1b3d", "none", 0.35),
    common_img_diaoluo: icon("coin", 40),
    hp_track: track(16),
    hp_left: fill("green"),
    hp_right: fill("red"),
    hp_trail: fill("white"),
    hp_shield: fill("blue"),
    anger_track: track(9),
    anger: fill("yellow", 5),
    anger_full: picture(40, 40, circle(20, 20, 18, "#ffb02e", 'opacity=".35"') + drawEmoji("fire", 6, 4, 28, 2)),
    boss: picture(44, 44, drawEmoji("crown", 4, 4, 36, 2)),
    level: picture(30, 30, circle(15, 15, 14, ink) + circle(15, 14.5, 11.5, gradient("#7d86e0", "#454a9c"))),
    buff_up: plate(32, 32, 9, "#79d95f", "#3a9b45", ink),
    buff_down: plate(32, 32, 9, "#ff8d86", "#c23a52", ink),
    buff_sign: plate(32, 32, 9, "#8b92d6", "#575db0", ink),
    crit: picture(150, 96, path(burst(75, 48, 70, 44, 14), "#ff5a36", stroke("#7a1f1f", 5)) + path(burst(75, 48, 52, 32, 14), "#ffb02e")),
    bubble: picture(96, 100, path("M48 96L36 80Q6 74 6 44Q6 6 48 6T90 44Q90 74 60 80z", "#fffaf0", stroke(ink, 6))),
    boss_strip: picture(96, 150, rect(0, 0, 96, 150, 0, ink) + rect(0, 8, 96, 134, 0, gradient("#b92c4a", "#5a1737")) + rect(0, 12, 96, 5, 0, "#ff9c92") + rect(0, 133, 96, 5, 0, "#ff9c92"), [4, 20, 4, 20]),
    boss_rays: picture(480, 480, rays(480, "#ff9c92", "#fb5a5f", 14)),
  },
  // Signs of the special effects; those of raised and cut attributes are the attributes' own.
  "battle/dynamic/buff/": Object.fromEntries(
    Object.entries({
      stun: "dizzy", heal: "mending-heart", silence: "muted-speaker", fire: "fire", poison: "skull", ice: "snowflake", stone: "rock",
      taunt: "anger-symbol", shield: "shield", stealth: "ghost", link: "link", bomb: "bomb", thunder: "high-voltage", sleep: "zzz",
      charm: "heart-with-arrow", mark: "bullseye", immune: "sparkles", egg: "egg", blood: "drop-of-blood", spikes: "cactus", music: "musical-note",
      bubble: "bubbles", flower: "cherry-blossom", fear: "face-screaming-in-fear", other: "star",
    }).map(([name, sign]) => [name, buff(sign)]),
  ),
  "champion/ui/fight/": { pata_img_qizihong: flag("red"), pata_img_qizilan: flag("blue") },
} satisfies Pictures;
