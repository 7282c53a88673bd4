// Heroes and monsters: how each one looks. Models, busts and avatars are built from these descriptions.
import type { hats, shields, weapons } from "./gear";
import type { Crest, Ears, Hair, Marks, Skull, Snout } from "./heads";

export interface Figure {
  coat: string;
  /** Muzzle, brows and paws. */
  light: string;
  /** Ears, tail tip and patches. */
  dark: string;
  ears?: Ears;
  marks?: Marks;
  snout?: Snout;
  skull?: Skull;
  mane?: Hair;
  crest?: Crest;
  /** The colour of a crest of hair. */
  hair?: string;
  eyes?: string;
  glowing?: true;
  /** The eyes stand on top of the head. */
  eyesUp?: true;
  /** An angry look. */
  fierce?: true;
  tunic: string;
  trim: string;
  cape?: string;
  hat?: keyof typeof hats;
  weapon?: keyof typeof weapons;
  shield?: keyof typeof shields;
  build?: keyof typeof builds;
  fights?: "slash" | "shoot" | "cast" | "throw" | "smash" | "thrust";
  tailless?: true;
  /** Its eyes are shut on pictures. */
  asleep?: true;
}

/** Width and height of bodies, relative to the usual one. */
export const builds = { usual: [1, 1], slim: [0.88, 1.1], small: [0.84, 0.82], stout: [1.24, 1.04], huge: [1.5, 1.16] } as const;

export const heroes: Record<string, Figure> = {
  1001: { coat: "#f0a04b", light: "#fff3dd", dark: "#c96f2a", ears: "pointed", marks: "mask", tunic: "#3d3560", trim: "#e64b4b", hat: "band", weapon: "katana", build: "slim" },
  1002: { coat: "#8b95a8", light: "#f7f9ff", dark: "#5b6478", ears: "pointed", marks: "mask", eyes: "#47b8ff", tunic: "#3b82e8", trim: "#1f4f9e", weapon: "axe", build: "stout", cape: "#f7f9ff", fights: "smash" },
  1003: { coat: "#f3d9a8", light: "#fffaf0", dark: "#b9824a", ears: "floppy", tunic: "#4caf50", trim: "#2b6b34", weapon: "bow", hat: "hood_green", fights: "shoot" },
  1004: { coat: "#ffffff", light: "#ffffff", dark: "#3a3a4a", ears: "floppy", marks: "spots", tunic: "#ff8a35", trim: "#b4491a", weapon: "hammer", shield: "paw", build: "stout", fights: "smash" },
  1005: { coat: "#4a4560", light: "#e8b98a", dark: "#37334a", ears: "pointed", marks: "blaze", tunic: "#7a4fd0", trim: "#452a86", weapon: "wand", hat: "top_hat", cape: "#c22d6a", build: "slim", fights: "cast" },
  1006: { coat: "#c98a55", light: "#fff3dd", dark: "#7a4526", ears: "long", marks: "blaze", tunic: "#35b8ad", trim: "#16706f", weapon: "book", hat: "scholar", build: "small", fights: "cast" },
  1007: { coat: "#fff6f2", light: "#ffffff", dark: "#f5b8c8", ears: "pointed", mane: "fluff", tunic: "#f77fd0", trim: "#a83f8c", weapon: "sceptre", hat: "crown", build: "small", fights: "cast" },
  1008: { coat: "#6b4a38", light: "#f0cfa0", dark: "#46302a", ears: "floppy", marks: "mask", tunic: "#ffc031", trim: "#b5730f", weapon: "wrench", hat: "goggles", fights: "smash" },
  1009: { coat: "#f7c95c", light: "#fff8e0", dark: "#e09a2b", ears: "long", tunic: "#4a66d8", trim: "#28378f", weapon: "lance", hat: "plume", cape: "#e64b4b", fights: "thrust" },
  1010: { coat: "#ffffff", light: "#ffffff", dark: "#c77b3e", ears: "floppy", marks: "patch", tunic: "#b5533c", trim: "#5b3a2a", weapon: "boomerang", hat: "cowboy", fights: "throw" },
  1013: { coat: "#f2a04f", light: "#fffaf0", dark: "#f5b8a0", ears: "tufts", skull: "fox", marks: "blaze", tunic: "#8b94b8", trim: "#ffd24d", weapon: "sword", shield: "crest", hat: "visor", cape: "#3b82e8", build: "small" },
  1014: { coat: "#d8c0a0", light: "#fff3dd", dark: "#5f4a40", ears: "pointed", skull: "wide", marks: "patch", snout: "tusks", tunic: "#3b82e8", trim: "#ffd24d", weapon: "glove", build: "stout", fights: "thrust" },
  1015: { coat: "#f7d9e6", light: "#ffffff", dark: "#f2a8c8", hair: "#f2a8c8", ears: "long", crest: "curls", eyes: "#8a4fd0", tunic: "#a765f5", trim: "#ffd24d", weapon: "microphone", hat: "ribbon", build: "slim", fights: "cast" },
  1016: { coat: "#33384f", light: "#ffffff", dark: "#23273a", ears: "tufts", marks: "mask", eyes: "#3ba2fb", tunic: "#b67c47", trim: "#6d4534", weapon: "magnifier", hat: "deerstalker", cape: "#8a5530", build: "slim", fights: "cast" },
  1017: { coat: "#b5603a", light: "#ffffff", dark: "#5a3024", ears: "floppy", marks: "mask", skull: "wide", tunic: "#e8485a", trim: "#ffffff", weapon: "shovel", shield: "barrel", hat: "cap", build: "stout", fights: "smash" },
  1018: { coat: "#e8c08a", light: "#fff6e4", dark: "#f5b8a0", ears: "pointed", skull: "fox", marks: "bandit", eyes: "#57c94f", tunic: "#27893f", trim: "#ffd24d", weapon: "dagger", cape: "#fb5a5f", build: "small", fights: "thrust" },
  // From the void.
  1011: { coat: "#4a4070", light: "#c9a8ff", dark: "#2f2650", ears: "tall", marks: "runes", eyes: "#ff5fd8", glowing: true, tunic: "#2f2650", trim: "#a765f5", weapon: "scythe", cape: "#6a34bd", build: "slim", fights: "slash" },
  1012: { coat: "#5a6be0", light: "#f4f6ff", dark: "#3a45b0", ears: "tufts", marks: "stars", mane: "fluff", eyes: "#fff3b0", glowing: true, tunic: "#2f3590", trim: "#ffd24d", weapon: "star", fights: "cast" },
};

/** Other clothes of heroes, each a model of its own. */
export const skins: Record<string, Figure> = {
  "1001_a": { ...heroes[1001]!, coat: "#f7f3ff", dark: "#e8485a", tunic: "#e8485a", trim: "#ffd24d", hat: "santa", cape: "#ffffff" },
  "1002_a": { ...heroes[1002]!, tunic: "#7a4a2b", trim: "#ffd24d", hat: "horns", cape: "#a8324a" },
  "1003_a": { ...heroes[1003]!, tunic: "#57c2e8", trim: "#2f69a8", hat: "pirate" },
  "1005_a": { ...heroes[1005]!, tunic: "#ff8a35", trim: "#4a3f9a", hat: "wizard", cape: "#4a3f9a" },
  "1007_a": { ...heroes[1007]!, tunic: "#8fdcff", trim: "#3b82e8", hat: "king", cape: "#bfe8ff" },
  "1011_a": { ...heroes[1011]!, tunic: "#1f1b3d", trim: "#ff5fd8", hat: "top_hat", cape: "#b8479a" },
  "1012_a": { ...heroes[1012]!, tunic: "#f5d24b", trim: "#6c73b8", hat: "crown", cape: "#2f3590" },
  "1009_a": { ...heroes[1009]!, tunic: "#f4f6ff", trim: "#fb5a5f", hat: "space", cape: undefined },
};

export const monsters: Record<string, Figure> = {
  2001: { coat: "#ffb02e", light: "#fff3dd", dark: "#d67d00", ears: "pointed", marks: "stripes", snout: "cat", eyes: "#57c94f", fierce: true, tunic: "#5b5f7a", trim: "#33364f", weapon: "fish" },
  2002: { coat: "#ff822d", light: "#fff3dd", dark: "#5a3020", ears: "pointed", skull: "fox", marks: "mask", eyes: "#ffbd2b", fierce: true, tunic: "#4b7f52", trim: "#2c4f33", weapon: "dagger", build: "slim", fights: "thrust" },
  2003: { coat: "#8c5a4a", light: "#e8a898", dark: "#5f3a30", ears: "pig", snout: "pig", skull: "wide", crest: "mohawk", fierce: true, eyes: "#e8485a", tunic: "#7d3f3f", trim: "#4f2323", weapon: "cleaver", build: "stout", fights: "smash" },
  2004: { coat: "#6cc94a", light: "#ffe27a", dark: "#2f6a12", ears: "bumps", snout: "frog", skull: "wide", eyesUp: true, eyes: "#ff8a35", tailless: true, tunic: "#c08a3a", trim: "#7d541c", weapon: "wand", build: "small", fights: "cast" },
  2005: { coat: "#ff9a3c", light: "#fff3dd", dark: "#4a2f2a", ears: "round", marks: "stripes", snout: "cat", fierce: true, eyes: "#ffbd2b", tunic: "#b53b3b", trim: "#6f1f2c", weapon: "glove", build: "stout", fights: "thrust" },
  2006: { coat: "#ffffff", light: "#ffffff", dark: "#3a3550", ears: "round", marks: "rings", snout: "bear", tunic: "#3a3550", trim: "#57a04a", weapon: "bamboo", build: "stout", fights: "smash" },
  2007: { coat: "#e8485a", light: "#ff9a8c", dark: "#7d1f3f", ears: "fins", snout: "grin", skull: "wide", hat: "horns", fierce: true, eyes: "#ffd24d", tailless: true, tunic: "#5c3f7d", trim: "#372450", weapon: "club", build: "huge", fights: "smash" },
  2008: { coat: "#4fae5c", light: "#c6f08a", dark: "#ff8a35", ears: "fins", snout: "dragon", skull: "wide", crest: "mohawk", fierce: true, eyes: "#ffd24d", tunic: "#e0a020", trim: "#8c5a08", weapon: "trident", cape: "#b52a2a", build: "stout", fights: "thrust" },
  2009: { coat: "#9aa3ba", light: "#f4f6ff", dark: "#3f4560", ears: "round", marks: "bandit", snout: "bear", eyes: "#ffbd2b", fierce: true, tunic: "#35585c", trim: "#1f3a3f", weapon: "sickle", build: "small" },
  2010: { coat: "#f4ece4", light: "#ffffff", dark: "#ffb0c0", ears: "rabbit", snout: "mouse", eyes: "#e8485a", fierce: true, tunic: "#c2557a", trim: "#7a2f4f", weapon: "carrot", build: "slim", fights: "thrust" },
  2011: { coat: "#4a5578", light: "#ffbd2b", dark: "#2f3658", ears: "none", crest: "tuft", snout: "beak", eyes: "#ffbd2b", fierce: true, tunic: "#7a5a3c", trim: "#4f3824", weapon: "bow", build: "slim", fights: "shoot" },
  2012: { coat: "#a56a45", light: "#f0cfa0", dark: "#6d4030", ears: "round", snout: "tusks", skull: "wide", fierce: true, tunic: "#4a6a8a", trim: "#2a405c", weapon: "axe", build: "huge", fights: "smash" },
};

const small = { build: "small", fierce: true } as const;
/** Small enemies that come in crowds, a kind for each chapter. */
export const crowds: Record<string, Figure> = {
  XG_01: { ...small, coat: "#b3b8cc", light: "#f4f6ff", dark: "#ffb0c0", ears: "large", snout: "mouse", tunic: "#7a5a3c", trim: "#4f3824", weapon: "cheese", fights: "throw" },
  XG_02: { ...small, fierce: undefined, coat: "#e0975a", light: "#fff3dd", dark: "#ffb8a0", ears: "round", marks: "blaze", snout: "mouse", skull: "wide", tunic: "#3f7a7a", trim: "#235050", weapon: "nut", fights: "throw" },
  XG_03: { ...small, coat: "#b5603a", light: "#ffe9c8", dark: "#7a3a24", ears: "tufts", marks: "mask", snout: "mouse", tunic: "#5b8f4a", trim: "#35602c", weapon: "sickle" },
  XG_04: { ...small, coat: "#f0d2a8", light: "#fff3dd", dark: "#6d5040", ears: "round", mane: "mane", snout: "mouse", tunic: "#6a7a9a", trim: "#3f4a68", weapon: "dagger", fights: "thrust" },
  XG_05: { ...small, coat: "#3f5080", light: "#ffc04a", dark: "#ffffff", ears: "none", marks: "penguin", snout: "beak", eyes: "#3ba2fb", tunic: "#e8485a", trim: "#a8243f", weapon: "fish" },
  XG_06: { ...small, coat: "#ff8a35", light: "#ffe27a", dark: "#c9302a", ears: "none", snout: "grin", eyes: "#fff3b0", glowing: true, tailless: true, tunic: "#5a2f40", trim: "#ff5a2e", hat: "flames", fights: "cast" },
  XG_07: { ...small, coat: "#f5d294", light: "#fffaf0", dark: "#f0a8a0", ears: "tall", skull: "fox", marks: "mask", tunic: "#3f8fa0", trim: "#ffd24d", weapon: "katana" },
  XG_08: { ...small, coat: "#ff7fb4", light: "#ffc4de", dark: "#ffa0c8", ears: "round", snout: "bear", eyes: "#a8246a", tunic: "#ff9ac8", trim: "#d0508f", weapon: "lolly" },
  XG_09: { ...small, coat: "#4fb4d8", light: "#fff6d8", dark: "#ffbd4a", ears: "fins", snout: "frog", skull: "wide", crest: "mohawk", eyes: "#ff8a35", tunic: "#2f6fa0", trim: "#ffd24d", weapon: "trident", fights: "thrust" },
  XG_10: { ...small, coat: "#ffffff", light: "#ffe9dc", dark: "#c9b8a8", ears: "floppy", mane: "fluff", snout: "mouse", tunic: "#8fb4f0", trim: "#5a7fc8", weapon: "broom" },
  XG_11: { ...small, coat: "#a9b4d6", light: "#5ff0e8", dark: "#5b6494", ears: "antenna", skull: "square", snout: "grille", eyes: "#5ff0e8", glowing: true, tailless: true, tunic: "#7a84b4", trim: "#ff7fd0", weapon: "wrench", fights: "smash" },
  XG_12: { ...small, coat: "#7a4fc0", light: "#d9a8ff", dark: "#3f2478", ears: "fins", marks: "runes", snout: "grin", eyes: "#ff7fe0", glowing: true, tunic: "#2f2260", trim: "#a765f5", weapon: "scythe" },
};

const usualBosses = {
  2201: { coat: "#6a6f8c", light: "#e4e8f7", dark: "#3f4560", ears: "tufts", marks: "mask", snout: "tusks", fierce: true, eyes: "#ffd24d", tunic: "#8c2036", trim: "#ffd24d", weapon: "axe", hat: "king", cape: "#8c2036", build: "huge", fights: "smash" },
  2202: { coat: "#ff9a3c", light: "#ffe27a", dark: "#3f7a35", ears: "none", snout: "grin", skull: "wide", fierce: true, glowing: true, eyes: "#fff3b0", tailless: true, tunic: "#4a3560", trim: "#ff8a35", weapon: "scythe", hat: "stem", cape: "#3a2f50", build: "stout", fights: "slash" },
  2203: { coat: "#e8f4ff", light: "#a9d6f2", dark: "#6fa8d8", ears: "round", mane: "fluff", snout: "grin", skull: "wide", fierce: true, eyes: "#3ba2fb", tailless: true, tunic: "#bcdcf2", trim: "#5a8fc0", weapon: "club", hat: "horns", build: "huge", fights: "smash" },
  2204: { coat: "#5a3446", light: "#ffb347", dark: "#3a2034", ears: "fins", marks: "cracks", snout: "grin", skull: "wide", fierce: true, glowing: true, eyes: "#ffe27a", tailless: true, tunic: "#4a2a3c", trim: "#ff7a2e", weapon: "hammer", hat: "flames", build: "huge", fights: "smash" },
  2205: { coat: "#f0b04a", light: "#fff3dd", dark: "#b5572a", ears: "round", mane: "mane", snout: "cat", fierce: true, eyes: "#57c94f", tunic: "#4a3f9a", trim: "#ffd24d", weapon: "trident", hat: "king", cape: "#e8485a", build: "stout", fights: "thrust" },
  2206: { coat: "#7a9a5c", light: "#d8e8a0", dark: "#4f6a3c", ears: "pig", marks: "runes", snout: "bear", fierce: true, glowing: true, eyes: "#b9ffe9", tunic: "#5f4a35", trim: "#7fe0d0", weapon: "wand", hat: "antlers", cape: "#3f6a4c", build: "stout", fights: "cast" },
  2208: { coat: "#f0e4c4", light: "#5ff0d8", dark: "#c9a878", ears: "none", marks: "bandage", snout: "grin", eyes: "#5ff0d8", glowing: true, tailless: true, tunic: "#e0d0a8", trim: "#3ba2fb", weapon: "ankh", hat: "nemes", cape: "#2f6fd0", build: "stout", fights: "cast" },
  2209: { coat: "#c98a52", light: "#ffffff", dark: "#8a5530", ears: "none", marks: "icing", snout: "grin", skull: "wide", fierce: true, eyes: "#fb5a8f", tailless: true, tunic: "#c98a52", trim: "#ffffff", weapon: "cane", hat: "cupcake", cape: "#ff8fc0", build: "huge", fights: "smash" },
  2210: { coat: "#5a7fb8", light: "#f4f8ff", dark: "#3a5488", ears: "fins", snout: "grin", skull: "fox", crest: "mohawk", marks: "mask", fierce: true, eyes: "#ffd24d", tunic: "#2f3f68", trim: "#ffd24d", weapon: "anchor", cape: "#a8324a", build: "huge", fights: "smash" },
  2211: { coat: "#ffffff", light: "#ffbd2b", dark: "#8a5f3c", ears: "none", crest: "tuft", mane: "fluff", snout: "beak", fierce: true, eyes: "#ffbd2b", tunic: "#8a5f3c", trim: "#ffd24d", weapon: "bolt", cape: "#3b82e8", build: "stout", fights: "cast" },
  2212: { coat: "#8f9ac4", light: "#ff5f8f", dark: "#4a5284", ears: "antenna", skull: "square", snout: "grille", fierce: true, eyes: "#ff5f8f", glowing: true, tailless: true, tunic: "#5b6494", trim: "#5ff0e8", weapon: "hammer", build: "huge", fights: "smash" },
  2213: { coat: "#e8405a", light: "#ffd24d", dark: "#8c2036", ears: "fins", mane: "mane", snout: "dragon", skull: "wide", fierce: true, glowing: true, eyes: "#fff3b0", tunic: "#ffbd2b", trim: "#b92c4a", weapon: "club", hat: "horns", build: "huge", fights: "smash" },
  2207: { coat: "#7a2f6a", light: "#ffb0e8", dark: "#3f1a4a", ears: "fins", snout: "dragon", skull: "wide", fierce: true, glowing: true, eyes: "#ff5f8f", tunic: "#2f2650", trim: "#ff5fd8", weapon: "scythe", hat: "horns", cape: "#5a1f5a", build: "huge", fights: "slash" },
} satisfies Record<string, Figure>;

/** New bosses of places to which later chapters come back. */
const heirs = {
  2221: { ...usualBosses[2201], coat: "#f4f8ff", light: "#ffffff", dark: "#9ab8e0", eyes: "#3ba2fb", tunic: "#2f69a8", trim: "#bfe8ff", cape: "#7fc8ff" },
  2222: { ...usualBosses[2202], coat: "#c9f0d8", light: "#f4fff8", dark: "#6fb89a", eyes: "#57f0b0", tunic: "#2f4f58", trim: "#8ff5d0", cape: "#4a7f80" },
  2223: { ...usualBosses[2203], coat: "#7fe8d0", light: "#c9a8ff", dark: "#4a9fb0", eyes: "#ff7fe0", tunic: "#a8f0e0", trim: "#8a5fd8" },
  2224: { ...usualBosses[2204], coat: "#4a3f8a", light: "#7ff0ff", dark: "#2f2660", eyes: "#d8fbff", tunic: "#3a3078", trim: "#5fd8ff", hat: "antlers" },
  2225: { ...usualBosses[2205], coat: "#4a4560", light: "#c9b8a8", dark: "#23203a", eyes: "#ffbd2b", tunic: "#a8324a", trim: "#ffd24d", cape: "#2c2452" },
  2226: { ...usualBosses[2206], coat: "#f2a8c8", light: "#ffe4f0", dark: "#b8608f", eyes: "#fff0f8", tunic: "#8a5f6a", trim: "#ffd0e4", cape: "#ff8fb8" },
  2227: { ...usualBosses[2207], coat: "#2f4a9a", light: "#9ae0ff", dark: "#1a2660", marks: "stars", eyes: "#fff3b0", tunic: "#1f2a68", trim: "#ffd24d", cape: "#3a2f8a" },
  2228: { ...usualBosses[2208], coat: "#3a4580", light: "#ffd24d", dark: "#8a9ae0", eyes: "#ffd24d", tunic: "#2c3568", trim: "#ffd24d", cape: "#6a34bd" },
  2229: { ...usualBosses[2209], coat: "#6d4030", light: "#ffd0e4", dark: "#4a2a20", eyes: "#ff8fc0", tunic: "#6d4030", trim: "#ffd0e4", cape: "#57c2b0" },
  2230: { ...usualBosses[2210], coat: "#a8e0d8", light: "#f0fffa", dark: "#5fa8a8", eyes: "#ff5f5f", glowing: true, tunic: "#2f4a50", trim: "#c9fff0", cape: "#3f7a7a" },
  2231: { ...usualBosses[2211], coat: "#fb5a3c", light: "#ffd24d", dark: "#a8242a", eyes: "#fff3b0", tunic: "#7a2028", trim: "#ffbd2b", hat: "flames", cape: "#ffbd2b" },
  2232: { ...usualBosses[2212], coat: "#ffd24d", light: "#5ff0ff", dark: "#b5801f", eyes: "#5ff0ff", tunic: "#d89a28", trim: "#ffffff" },
} satisfies Record<string, Figure>;

/** Bosses at the end of chapters. */
export const bosses: Record<string, Figure> = { ...usualBosses, ...heirs };

const trainer: Figure = { coat: "#ffd2a0", light: "#8c5a3c", dark: "#6d4534", ears: "human", snout: "human", crest: "fringe", hair: "#7a4526", tailless: true, tunic: "#3b82e8", trim: "#1f4f9e", weapon: "torch", hat: "cap", fights: "throw" };
/** The player's own figure. */
export const summoners: Record<string, Figure> = {
  ZZX_skin_01: trainer,
  ZZX_skin_02: { ...trainer, hair: "#e0975a", crest: "curls", tunic: "#e8485a", trim: "#ffffff", light: "#ffffff", hat: "santa" },
  ZZX_skin_03: { ...trainer, coat: "#c98a5a", hair: "#2f2440", tunic: "#3a3550", trim: "#ffd24d", hat: "pirate", cape: "#a8324a" },
  ZZX_skin_04: { ...trainer, hair: "#c9b8ff", tunic: "#6f5cd0", trim: "#ffd24d", hat: "wizard", cape: "#4a3f9a" },
  ZZX_skin_05: { ...trainer, coat: "#e8b080", hair: "#4a3020", tunic: "#f4f6ff", trim: "#fb5a5f", light: "#a3afd0", hat: "space" },
};

/** The owners of the claw machines: the plain one and the golden one. */
const showmen: Record<string, Figure> = {
  DLSS_01: { coat: "#f0b878", light: "#fff6e4", dark: "#a8643a", ears: "floppy", marks: "blaze", tunic: "#3b82e8", trim: "#ffffff", weapon: "lolly", hat: "cap", build: "small", fights: "throw" },
  MDS_01: { coat: "#ffffff", light: "#ffffff", dark: "#f5b8a0", ears: "long", mane: "fluff", tunic: "#e8485a", trim: "#ffd24d", weapon: "wand", hat: "top_hat", cape: "#8a4fd0", build: "slim", fights: "cast" },
};

export const everyone: Record<string, Figure> = { ...heroes, ...skins, ...monsters, ...crowds, ...bosses, ...summoners, ...showmen };
