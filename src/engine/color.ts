/** Returns a colour as 0xrrggbb. The byte in front of that is its transparency, 0 for none: "#00000080" is 0x7f000000. */
export function parseColor(text: string): number {
  const digits = text.replace("#", "");
  const color = Number.parseInt(digits.slice(0, 6), 16);
  return digits.length > 6 ? color + (255 - Number.parseInt(digits.slice(6), 16)) * 0x1000000 : color;
}

/** Converts a colour for materials, to red, green, blue and opacity from 0 to 1. */
export const toRgba = (color: number): number[] => [color >> 16, color >> 8, color, ~(color >> 24)].map((part) => (part & 255) / 255);
