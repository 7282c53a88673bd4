const LEVELS = 10;

/** A sign-in is worth 10 of experience: a guild of ten needs two days for its second level, and two months for the last. */
export default Array.from({ length: LEVELS }, (_, i) => ({
  level: i + 1,
  mLimit: Math.min(8 + 4 * i, 40),
  vpLimit: i < 4 ? 1 : 2,
  presbyterLimit: 2 + Math.floor(i / 2),
  exp: i + 1 < LEVELS ? 200 * (i + 1) : 0,
  applyLimit: 20,
}));
