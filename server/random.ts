/** A whole number from 0 up to `end`, without it. Whoever has to repeat a run gives `Math.random` a seed. */
export const randomInt = (end: number): number => Math.floor(Math.random() * end);

/** An id that nobody else has; no secret. */
export const randomUUID = (): string => Array.from({ length: 4 }, () => randomInt(2 ** 32).toString(16).padStart(8, "0")).join("-");
