// The numbers from which the rows of equipment follow.

export const EQUIP_STONE = 32000001;
export const LEVELS = 100;
/** A section opens every so many levels. */
export const SECTION_LEVELS = 20;

const [ATTACK, LIFE, DEFENCE] = [1, 2, 3];

/** What each piece adds at level 1. */
export const pieces = [
  { code: 1001, name: "短刀", attr: ATTACK, base: 4800 },
  { code: 1002, name: "头盔", attr: LIFE, base: 18000 },
  { code: 1003, name: "护甲", attr: DEFENCE, base: 1950 },
  { code: 1004, name: "战靴", attr: LIFE, base: 18000 },
];

export const sections = ["新手", "精制", "白银", "黄金", "传说"];
