import type { Color } from "./Rig";

/** Reads red, green, blue and opacity, from 0 to 1. */
export const readColor = (text = "ffffffff"): Color =>
  [0, 2, 4, 6].map((at) => Number.parseInt(text.slice(at, at + 2) || "ff", 16) / 255) as Color;

/** Reads a colour without opacity. */
export const readDark = (text: string): number[] => readColor(text).slice(0, 3);
