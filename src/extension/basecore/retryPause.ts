/** How much longer each pause is than the one before. */
const GROWTH = 1.5;
const LONGEST_SECONDS = 15;

/** Makes a pause up to half longer or shorter: else all players whom a server has lost would come back in the same second. */
export const spread = (seconds: number): number => seconds * (0.5 + Math.random());

/** Seconds until the next try, after so many failures in a row. */
export const retryPause = (failures: number, firstSeconds = 1, longestSeconds = LONGEST_SECONDS): number =>
  spread(Math.min(firstSeconds * GROWTH ** (failures - 1), longestSeconds));
