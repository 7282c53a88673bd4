// What is won and spent on growth, the signs of more skills, and the faces that the torch wears.
import type { Picture } from "../../tools/art/atlas";
import { circle, drawEmoji, gradient, icon, ink, medal, path, picture, type Pictures, rect, stroke, type Tone, tones } from "../kit";

const edge = stroke(ink, 5);
const square = (body: string): Picture => picture(128, 128, body);
/** A thing with a smaller one before it. */
const duo = (name: string, second: string): Picture => square(drawEmoji(name, 4, 4, 104, 3.4) + drawEmoji(second, 62, 62, 60, 3));
const qualities = ["green", "blue", "purple", "orange", "red"] as const satisfies Tone[];
const each = (name: string, paint: (tone: Tone) => Picture) => Object.fromEntries(qualities.map((tone) => [`${name}_${tone}`, paint(tone)]));

const flask = (tone: Tone): Picture => {
  const [light, middle, dark] = tones[tone];
  return square(
    path("M48 14H80V46L108 92Q116 116 92 118H36Q12 116 20 92L48 46z", "#eaf6ff", edge) + path("M36 72Q50 62 64 72T92 72L104 94Q108 112 90 112H38Q20 112 24 94z", gradient(light, dark)) +
      circle(50, 92, 7, light) + circle(76, 84, 5, light) + circle(68, 102, 4, "#fff") + rect(42, 6, 44, 15, 6, middle, edge) + path("M40 62L32 78", "none", stroke("#fff", 6)),
  );
};
const chest = (tone: Tone, sign = ""): Picture => {
  const [light, middle, dark] = tones[tone];
  const band = (x: number) => rect(x, 28, 13, 82, 2, "#ffd24d", stroke(ink, 4));
  return square(
    path("M12 62V46Q14 16 40 16H88Q114 16 116 46V62z", gradient(light, middle), edge) + rect(14, 58, 100, 54, 9, gradient(middle, dark), edge) + band(28) + band(87) + path("M14 60H114", "none", stroke(ink, 5)) +
      rect(52, 48, 24, 28, 6, "#fff0a0", edge) + circle(64, 62, 4, ink) + path("M24 36Q28 26 42 25", "none", `${stroke("#fff", 6)} opacity=".6"`) + (sign && drawEmoji(sign, 70, 66, 56, 3)),
  );
};
/** The same with its lid up, and light where its content was. */
const opened = (tone: Tone): Picture => {
  const [light, middle, dark] = tones[tone];
  const band = (x: number) => rect(x, 66, 13, 46, 2, "#ffd24d", stroke(ink, 4));
  return square(
    path("M16 50L24 12Q28 4 40 4H88Q100 4 104 12L112 50z", gradient(middle, dark), edge) + path("M28 48L34 18H94L100 48z", ink) + path("M22 66L34 24H94L106 66z", gradient("#fff6b8", "#ffd24d"), 'opacity=".85"') +
      rect(14, 62, 100, 50, 9, gradient(light, middle), edge) + band(28) + band(87) + rect(52, 62, 24, 20, 6, "#fff0a0", edge),
  );
};
const candy = (tone: Tone): Picture => {
  const [light, middle, dark] = tones[tone];
  return square(path("M36 50L10 30L8 62L26 68zM92 78L118 98L120 66L102 60z", light, edge) + circle(64, 64, 38, gradient(middle, dark), edge) + path("M44 38Q70 58 62 100M70 28Q96 54 88 92", "none", `${stroke(light, 8)} opacity=".75"`) + circle(48, 50, 7, "#fff", 'opacity=".8"'));
};

export default {
  "shuzhi/item/": {
    ...each("flask", flask),
    ...each("chest", (tone) => chest(tone)),
    ...each("opened", opened),
    ...each("choice", (tone) => chest(tone, "red-question-mark")),
    ...each("candy", candy),
    gene: "dna",
    gene_serum: duo("test-tube", "dna"),
    gene_core: duo("atom-symbol", "sparkles"),
    stopwatch: "stopwatch",
    key: "old-key",
    key_gold: "key",
    whistle: duo("loudspeaker", "paw-prints"),
    map: duo("world-map", "compass"),
    compass: "compass",
    lantern: "red-paper-lantern",
    horn: duo("postal-horn", "crossed-swords"),
    tower_badge: duo("castle", "star"),
    fortress_badge: duo("shield", "crossed-swords"),
    canyon_badge: duo("snow-capped-mountain", "star"),
    boss_badge: duo("ogre", "trophy"),
    medal_gold: "1st-place-medal",
    medal_silver: "2nd-place-medal",
    medal_bronze: "3rd-place-medal",
    paint: duo("artist-palette", "paintbrush"),
    hanger: duo("t-shirt", "sparkles"),
    photo: duo("framed-picture", "paw-prints"),
    coupon: duo("label", "coin"),
    album: "notebook-with-decorative-cover",
    bell: "bell",
    heart_candy: "sparkling-heart",
    water: "potable-water",
    fruit: "grapes",
    egg: "egg",
    cake: "birthday-cake",
  },
  "shuzhi/skill/": {
    arrows: square([[12, 62], [26, 112], [66, 90]].map(([x, y]) => [[ink, 15], ["#ffd24d", 7]].map(([colour, wide]) => path(`M${x} ${y}l46 -46m0 0l-19 2m19 -2l-2 19M${x! + 10} ${y! - 10}l-10 -3m10 3l3 10`, "none", stroke(colour as string, wide as number))).join("")).join("")),
    bomb: "bomb",
    bone: "bone",
    disc: "flying-disc",
    kennel: duo("house", "paw-prints"),
    meal: duo("pot-of-food", "bone"),
    bat: "bat",
    bell: "bell",
    chain: "chains",
    charge: duo("dashing-away", "crossed-swords"),
    clock: "alarm-clock",
    comet: "comet",
    dizzy: "dizzy",
    drum: "drum",
    feather: "feather",
    fist: "oncoming-fist",
    ghost: "ghost",
    heal: "mending-heart",
    howl: duo("wolf", "musical-notes"),
    ice: "ice",
    leaf: "leaf-fluttering-in-wind",
    mirror: "mirror",
    moon: "crescent-moon",
    poison: duo("test-tube", "skull"),
    rage: "anger-symbol",
    roar: "loudspeaker",
    sleep: "zzz",
    storm: "cloud-with-lightning",
    thunder: "high-voltage",
    torch: duo("fire", "oncoming-fist"),
    tornado: "tornado",
    trumpet: "trumpet",
    twin: "crossed-swords",
    void: square([[62, "#5a2f9e"], [48, "#a04fe0"], [33, "#ff7fe0"], [17, "#2c1350"]].map(([r, colour], i) => `<g transform="rotate(${i * 24} 64 64)">${path(`M${64 - +r!} 64Q${64 - +r!} ${64 - +r!} 64 ${64 - +r!}T${64 + +r! * 0.94} 64T64 ${64 + +r!}T${64 - +r!} 64z`, colour as string, i ? "" : edge)}</g>`).join("")),
    volcano: "volcano",
    web: "spider-web",
  },
  "shuzhi/emoji/": Object.fromEntries(
    ["grinning-face", "winking-face", "smiling-face-with-sunglasses", "smiling-face-with-heart-eyes", "face-savoring-food", "star-struck", "zany-face", "partying-face", "face-with-steam-from-nose", "exploding-head", "smiling-face-with-horns", "cowboy-hat-face"].map((name, i) => [i + 1, icon(name)]),
  ),
  // The trainer's nodes, learned and (with a 2) still to be learned.
  "summoner/new_ui/auto/destinyAttrs/": Object.fromEntries(
    Object.entries({ attack: ["crossed-swords", "red"], life: ["red-heart", "pink"], defence: ["shield", "blue"], speed: ["dashing-away", "teal"], crit: ["collision", "orange"], hit: ["bullseye", "yellow"], miss: ["feather", "green"], skill: ["magic-wand", "purple"], tap: ["fire", "orange"] } as Record<string, [string, Tone]>).flatMap(
      ([name, [sign, tone]]) => [[name, medal(sign, tone)], [`${name}2`, picture(104, 104, `${medal(sign, "grey").body}${circle(52, 52, 45, "#3f4488", 'opacity=".45"')}`)]],
    ),
  ),
} satisfies Pictures;
