import { ink, medal, path, picture, tones, type Pictures, type Tone } from "../kit";

function crystal(tone: Tone) {
  const [light, middle, dark] = tones[tone];
  const edge = `stroke="${ink}" stroke-width="5" stroke-linejoin="round"`;
  const shard = (x: number, y: number, size: number, angle: number) =>
    `<g transform="translate(${x} ${y}) rotate(${angle}) scale(${size})">${path("M0 -50L18 -30V34L0 44L-18 34V-30z", middle, edge)}${path("M0 -50L-18 -30V34L0 44z", light)}${path("M0 -50L18 -30L0 -22L-18 -30z", "#fff", 'opacity=".6"')}${path("M6 -20V38L18 32V-28z", dark, 'opacity=".45"')}</g>`;
  return picture(128, 128, shard(36, 80, 0.72, -24) + shard(94, 82, 0.68, 24) + shard(64, 64, 1.08, 0));
}

export default {
  "shuzhi/item/": {
    diamond: "gem-stone",
    gold: "coin",
    arena: "sports-medal",
    devote: "handshake",
    honor: "military-medal",
    friendship: "sparkling-heart",
    soul: "glowing-star",
    crystal: "diamond-with-a-dot",
    fish_coin: "spiral-shell",
    exp: "sparkles",

    bone: "bone",
    treat: "canned-food",
    ticket: "ticket",
    ticket_gold: "admission-tickets",
    name_card: "identification-card",
    energy: "beverage-box",
    arena_ticket: "crossed-swords",
    hourglass: "hourglass-not-done",
    sausage: "hot-dog",
    steak: "cut-of-meat",
    feast: "shallow-pan-of-food",
    gold_bag: "money-bag",
    gift: "wrapped-gift",
    crystal_green: crystal("green"),
    crystal_blue: crystal("blue"),
    crystal_purple: crystal("purple"),
    crystal_orange: crystal("orange"),
    crystal_red: crystal("red"),
    cookie: "cookie",
    cog: "gear",
    chip_any_3: medal("puzzle-piece", "blue"),
    chip_any_4: medal("puzzle-piece", "purple"),
    chip_any_5: medal("puzzle-piece", "orange"),
    chip_any_6: medal("puzzle-piece", "red"),
  },
  "shuzhi/skill/": {
    axe: "axe",
    ball: "baseball",
    book: "open-book",
    boomerang: "boomerang",
    bow: "bow-and-arrow",
    claw: "paw-prints",
    crown: "crown",
    eye: "bullseye",
    fang: "tooth",
    fire: "fire",
    fireworks: "fireworks",
    flame: "heart-on-fire",
    flower: "cherry-blossom",
    gear: "gear",
    hammer: "hammer",
    hat: "top-hat",
    heart: "red-heart",
    paw: "paw-prints",
    shield: "shield",
    snow: "snowflake",
    star: "star",
    sun: "sun",
    trident: "trident-emblem",
    wall: "brick",
    wand: "magic-wand",
    wave: "water-wave",
    wind: "wind-face",
    wrench: "wrench",
  },
} satisfies Pictures;
