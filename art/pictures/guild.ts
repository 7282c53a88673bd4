// Guilds: their flags, the houses of their yard, and what their training centre looks like.
import type { Picture } from "../../tools/art/atlas";
import {
  circle, drawEmoji, glow, gradient, icon, ink, medal, path, picture, type Pictures, plate, rect, roundButton, stroke, type Tone, tones,
} from "../kit";
import { ellipse } from "../scenes";

/** A cloth that hangs from a pole, with room for a sign in its middle. */
const banner = (tone: Tone): Picture => {
  const [light, middle, dark] = tones[tone];
  const cloth = "M26 24H134V168L80 138L26 168z";
  return picture(
    160, 180,
    path(cloth, ink, stroke(ink, 14)) + path(cloth, gradient(middle, dark), stroke(dark, 4)) + path("M38 26H122V146L80 122L38 146z", "none", `${stroke(light, 5)} opacity=".8"`) +
      rect(8, 10, 144, 18, 9, gradient("#e3b27c", "#7a4a2b"), stroke(ink, 5)) + circle(10, 19, 9, "#ffd24d", stroke(ink, 4)) + circle(150, 19, 9, "#ffd24d", stroke(ink, 4)),
  );
};

/** A house on its own patch of grass. */
const house = (emoji: string, sign: string): Picture =>
  picture(
    200, 190,
    ellipse(100, 158, 94, 26, "#1f1b3d", 'opacity=".35"') + ellipse(100, 150, 92, 26, "#3f9a4c") + ellipse(100, 145, 90, 23, "#7fd06a") +
      drawEmoji(emoji, 26, 4, 146, 4) + (sign && circle(160, 126, 27, ink) + circle(160, 124, 24, "#fff0cf") + drawEmoji(sign, 142, 106, 36, 1.5)),
  );

/** The wall behind the skills, to be tinted. */
const hall = (light: string): Picture =>
  picture(720, 560, `<clipPath id="hall"><rect width="720" height="560" rx="36"/></clipPath><g clip-path="url(#hall)">${rect(0, 0, 720, 560, 0, gradient("#cfd3ee", "#7a7fb0")) + light}</g>` + rect(4, 4, 712, 552, 33, "none", stroke(ink, 8)));

/** A round place for a skill. */
const place = (tone: Tone): Picture => {
  const [light, middle, dark] = tones[tone];
  return picture(112, 112, circle(56, 58, 52, ink) + circle(56, 57, 48, dark) + circle(56, 54, 47, gradient(light, middle)) + circle(56, 55, 37, gradient("#3c3f74", "#23224d"), stroke(dark, 3)));
};

export default {
  "shuzhi/guild/": {
    ...Object.fromEntries((["red", "blue", "green", "purple", "orange", "gold", "white"] as const).map((tone) => [`banner_${tone}`, banner(tone)])),
    sign_paw: "paw-prints", sign_bone: "bone", sign_dog: "dog-face", sign_star: "glowing-star", sign_wolf: "wolf", sign_fire: "fire",
    sign_moon: "crescent-moon", sign_crown: "crown", sign_trophy: "trophy",
  },
  "guild/new_ui/guild/": {
    julebu_img_jb1: icon("crown", 56),
    julebu_img_jb2: icon("sports-medal", 56),
    julebu_img_jb3: icon("military-medal", 56),
    pointer: picture(44, 30, path("M3 3H41L22 27z", "#5560b8", stroke(ink, 5))),
    people: icon("busts-in-silhouette", 48),
    more: roundButton("blue", [20, 36, 52].map((x) => circle(x, 35, 6, "#fff")).join("")),
    edit: icon("pencil", 56),
    dice: icon("game-die", 72),
    search: roundButton("blue", drawEmoji("magnifying-glass-tilted-left", 14, 12, 44, 0)),
    flag: icon("triangular-flag", 56),
    center: house("castle", "clipboard"),
    training: house("school", "open-book"),
    boss: house("volcano", "ogre"),
    war: house("stadium", "crossed-swords"),
    log: house("house-with-garden", "scroll"),
    transform: medal("dna", "teal"),
    fortress: medal("castle", "orange"),
    packet: medal("red-envelope", "red"),
    sign_in: medal("calendar", "yellow"),
    rewards: medal("wrapped-gift", "red"),
    ladder: medal("ogre", "purple"),
    fallen: icon("cross-mark", 96),
    chosen: picture(160, 160, rect(5, 5, 150, 150, 24, "none", stroke("#ffd65c", 8)), 40),
  },
  "guild/new_ui/": {
    kejizhongxin_img_beijing01: hall(circle(360, 280, 350, glow("#ffffff"), 'opacity=".55"')),
    kejizhongxin_img_beijing02: hall(Array.from({ length: 12 }, (_, i) => path("M360 280L330 -180H390z", "#ffffff", `transform="rotate(${i * 30} 360 280)" opacity=".2"`)).join("")),
    skill: place("grey"),
    skill_learned: place("yellow"),
    chosen: picture(128, 128, circle(64, 64, 58, "none", stroke("#ffffff", 7))),
    up: icon("up-arrow", 40),
    lock: icon("locked", 40),
    reset: roundButton("orange", drawEmoji("counterclockwise-arrows-button", 14, 12, 44, 0)),
    red_packet: picture(
      330, 400,
      rect(8, 8, 314, 384, 34, ink) + rect(14, 14, 302, 368, 28, gradient("#fb5a5f", "#b92c4a")) + path("M14 110V42Q14 14 42 14H288Q316 14 316 42V110Q165 200 14 110z", "#e8434f", stroke("#8f1f38", 6)) +
        circle(165, 150, 44, "#ffd24d", stroke(ink, 5)) + drawEmoji("paw-prints", 137, 122, 56, 0),
    ),
    date: plate(96, 48, 20, "#4a4f93", "#3a3e7c", ink),
  },
} satisfies Pictures;
