export const Mathf = {
  clamp: (value: number, min: number, max: number): number => Math.min(Math.max(value, min), max),

  /** Cut down, never rounded up, to so many decimals. */
  limitFloor(value: number, decimals: number): number {
    const scale = 10 ** decimals;
    // 4.35 times 100 is 434.99999999999994.
    return Math.floor(Number((value * scale).toPrecision(15))) / scale;
  },
};
