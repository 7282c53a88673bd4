/** Attack, life and defence of gear with a hundred levels; the share is that of a new hero's own. */
export const gearAttr = (share: number, level: number): [type: number, value: number][] =>
  [16000, 120000, 6500].map((base, i) => [i + 1, Math.round(share * base * (1 + 0.06 * (level - 1)) * 1.13 ** (level / 10))]);

/** The nth of a collection that counts as such gear in all, whose level rises by so much with each. */
export const pieceAttr = (share: number, place: number, levels: number): [type: number, value: number][] => {
  const before = place > 1 ? gearAttr(share, (place - 1) * levels) : [];
  return gearAttr(share, place * levels).map(([type, value], i) => [type, value - (before[i]?.[1] ?? 0)]);
};
