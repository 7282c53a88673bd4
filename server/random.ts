/** Returns a whole number from 0 to below `end`. Seeding `Math.random` makes a run repeatable. */
export const randomInt = (end: number): number => Math.floor(Math.random() * end);

/** A unique id, but easy to guess. */
export const randomUUID = (): string => Array.from({ length: 4 }, () => randomInt(2 ** 32).toString(16).padStart(8, "0")).join("-");
