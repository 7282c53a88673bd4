export const ColorUtils = {
  /** The colour of a number 0xRRGGBB, as nodes take it. */
  hexToCCColor: (rgb: number): number => rgb & 0xffffff,
};
