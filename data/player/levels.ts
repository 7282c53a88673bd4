import type { Triple } from "@/config/table";

/** The highest of players, heroes, trainers and equipment: reached after some three months. */
export const MAX_LEVEL = 300;
/** Until here players get in their first week and a half. Beyond it they have more of what levels take, and each takes more. */
const PLENTY = 100;

/** The gold that takes a hero or trainer past a level. */
export const levelGold = (level: number): Triple => [1, 2, Math.floor(10 * level ** 1.6) * 10];

/** What a level takes of goods that come in plenty. */
export const risingCost = (perLevel: number, level: number): number => Math.round(perLevel * level * Math.max(level / PLENTY, 1));

/** What raises a section's cap; nothing does the last one. */
export const capCosts = (cap: number): Triple[] => (cap < MAX_LEVEL ? [[3, 30000002, risingCost(3, cap)]] : []);
