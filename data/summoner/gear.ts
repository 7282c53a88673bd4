/** Attack, life and defence of gear with a hundred levels; the share is that of a new hero's own. */
export const gearAttr = (share: number, level: number): [type: number, value: number][] =>
  [16000, 120000, 6500].map((base, i) => [i + 1, Math.round(share * base * (1 + 0.06 * (level - 1)) * 1.13 ** (level / 10))]);
