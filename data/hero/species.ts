// The numbers from which the rows of heroes, their costs and their chips follow.

interface Species {
  /** Also the code of its avatar. */
  subType: number;
  name: string;
  race: number;
  profession: number;
  color: number;
  /** Attack, life, defence and speed at star 1 and level 1, in hundredths. */
  base: readonly [number, number, number, number];
  isVoid?: true;
  /** Sign-ins, stages or a first purchase bring it, the pet shop doesn't. */
  isGift?: true;
}

const species = (subType: number, name: string, race: number, profession: number, color: number, ...base: Species["base"]): Species => ({
  subType, name, race, profession, color, base,
});

const gift = (...terms: Parameters<typeof species>) => ({ ...species(...terms), isGift: true as const });

const heroes = [
  species(1001, "柴犬忍者", 1, 3, 5, 18600, 104400, 5800, 12100),
  species(1002, "哈士奇斧王", 2, 1, 4, 14000, 129600, 7600, 10100),
  species(1003, "金毛射手", 4, 6, 4, 15700, 108000, 5900, 11100),
  species(1004, "斑点守卫", 3, 2, 3, 9000, 160000, 10000, 9100),
  species(1005, "杜宾魔术师", 1, 4, 6, 18600, 117800, 6200, 10100),
  species(1006, "比格博士", 2, 4, 5, 17400, 110200, 5800, 10100),
  species(1007, "博美公主", 4, 5, 6, 13600, 136400, 7400, 10600),
  species(1008, "拉布技师", 3, 2, 3, 9000, 160000, 10000, 9100),
  species(1009, "可卡将军", 2, 1, 6, 16100, 148800, 8700, 10100),
  species(1010, "杰克镖客", 4, 6, 4, 15700, 108000, 5900, 11100),
  { ...species(1011, "暗影灵缇", 0, 3, 6, 18200, 112000, 6000, 12600), isVoid: true as const },
  { ...species(1012, "星空萨摩", 0, 5, 6, 14200, 138000, 7600, 10400), isVoid: true as const },
  gift(1013, "柯基骑士", 3, 2, 6, 11100, 184000, 11800, 9600),
  gift(1014, "法斗拳王", 2, 1, 5, 15000, 138900, 8100, 10300),
  gift(1015, "贵宾歌后", 4, 5, 6, 14200, 131000, 7100, 11000),
  gift(1016, "边牧侦探", 1, 6, 6, 18000, 123000, 6600, 11500),
  gift(1017, "伯纳队长", 3, 5, 5, 12400, 142000, 7800, 9800),
  gift(1018, "吉娃娃大侠", 4, 3, 6, 19600, 108000, 5900, 12700),
];

export const MAX_STAR = 40;

export const stars = (from: number, to = MAX_STAR): number[] => Array.from({ length: to - from + 1 }, (_, i) => from + i);
export const levels = (count: number): number[] => stars(1, count);

/** The colours of heroes, by their names. */
export const COLOURS: Record<number, string> = { 3: "蓝色", 4: "紫色", 5: "橙色", 6: "红色" };

export const universalChip = (color: number): number => 31002000 + color;
/** What potential is cultivated with, and what transformations take. */
export const FOSTER_ITEM = 31003001;
export const TRANSFORM_ITEM = 31003002;

/** Each species with its codes, which saved games hold. They follow from its number, so that the order is free. */
export const allSpecies = heroes.map((one) => {
  const place = one.subType - 1001;
  return {
    ...one,
    code: (star: number): number => 41000000 + place * 100 + star,
    /** By column: plain attack, anger skill, passives. */
    skill: (column: number): number => 12010010 + place * 10 + column,
    /** The same skill after its awakening. */
    awakened: (column: number): number => 12010015 + place * 10 + column,
    chip: 31001001 + place,
  };
});

/** Species that grow by stars of their own. */
export const growing = allSpecies.filter(({ isVoid }) => !isVoid);

/** How much stronger a star is than the first; the stars after the fifteenth add less. */
export const starFactor = (star: number): number => 1.13 ** (Math.min(star, 15) - 1) * 1.03 ** Math.max(star - 15, 0);
