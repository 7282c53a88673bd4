const DEVOTE = 4;
/** Another challenge, for the strongest. */
const TICKET = [3, 30000184, 1];
const RANKS: [upper: number, lower: number, share: number][] = [[1, 1, 200], [2, 2, 160], [3, 3, 130], [4, 6, 100], [7, 10, 80], [11, 40, 60]];

/** Two bosses a section. */
export default Array.from({ length: 5 }, (_, section) =>
  RANKS.map(([rankUpper, rankLower, num], i) => ({
    id: section * 10 + i + 1, sectionId: section + 1, rankUpper, rankLower,
    rewards: [[1, DEVOTE, Math.round(num * (1 + section / 4))], ...(i < 3 ? [TICKET] : [])],
  })),
).flat();
