/** The highest of players, heroes, trainers and equipment: reached after some three months. */
export const MAX_LEVEL = 300;
/** Until here players get in their first week and a half. Beyond it they have more of what levels take, and each takes more. */
const PLENTY = 100;

/** What a level takes of goods that come in plenty. */
export const risingCost = (perLevel: number, level: number): number => Math.round(perLevel * level * Math.max(level / PLENTY, 1));
