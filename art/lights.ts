// Recolours landscapes for later chapters, which come back to them.
import type { Picture } from "../tools/art/atlas";
import { circle, picture } from "./kit";

type Colour = [red: number, green: number, blue: number];

/** `by` multiplies red, green and blue; `fades` is how far the colour goes towards white before. */
const lights = {
  morning: { by: [1, 0.93, 0.98], fades: 0.3 },
  evening: { by: [1, 0.74, 0.7], fades: 0.05 },
  night: { by: [0.44, 0.5, 0.82], fades: 0.05 },
} satisfies Record<string, { by: Colour; fades: number }>;
type Light = keyof typeof lights;

/** Lamps, windows and the sun keep their own light, and so does lava. */
const isLamp = ([red, green, blue]: Colour): boolean => red > 240 && green > 225 && blue > 135 && blue < 200;
const isLava = ([red, green, blue]: Colour): boolean => red > 235 && green < 215 && blue < (red > 250 ? 100 : 50);

function shone(hex: string, light: Light, isGround = false): string {
  const long = hex.length < 6 ? hex.replace(/./g, "$&$&") : hex;
  const colour = [0, 2, 4].map((at) => parseInt(long.slice(at, at + 2), 16)) as Colour;
  if (isLava(colour) || (!isGround && isLamp(colour))) return long;
  const { by, fades } = lights[light];
  const parts = colour.map((part, i) => Math.round((part + (255 - part) * fades) * by[i]!).toString(16).padStart(2, "0"));
  return parts.join("") + long.slice(6);
}

const stars = Array.from({ length: 36 }, (_, i) => circle((i * 197) % 720, 90 + ((i * 131) % 420), 1.6 + (i % 3), "#ffffff", 'opacity=".8"')).join("");

export function lit({ width, height, body }: Picture, light: Light, isTurned: boolean): Picture {
  const shines = body
    .replace(/(?<=url\(#(?:down|glow)-)[^)]+/g, (colours) => colours.split("-").map((hex) => shone(hex, light, true)).join("-"))
    .replace(/(?<="#)[\da-f]{3,8}(?=")/gi, (hex) => shone(hex.toLowerCase(), light))
    // The first shape is the sky.
    .replace("/>", light === "night" ? `/>${stars}` : "/>");
  return picture(width, height, isTurned ? `<g transform="translate(${width}) scale(-1 1)">${shines}</g>` : shines);
}
