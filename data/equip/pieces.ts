// The numbers from which the rows of equipment follow.

export const EQUIP_STONE = 32000001;

const [ATTACK, LIFE, DEFENCE] = [1, 2, 3];

/** What each piece adds at level 1. */
export const pieces = [
  { code: 1001, name: "短刀", attr: ATTACK, base: 4800 },
  { code: 1002, name: "头盔", attr: LIFE, base: 18000 },
  { code: 1003, name: "护甲", attr: DEFENCE, base: 1950 },
  { code: 1004, name: "战靴", attr: LIFE, base: 18000 },
];

/** A tier opens every twenty levels, later every forty. */
export const tiers = ["新手", "精制", "白银", "黄金", "传说", "神话", "星辰", "日耀", "永恒", "至尊"].map((name, i) => ({
  name, color: Math.min(2 + i, 8), level: 20 * (i + Math.max(i - 5, 0)),
}));
