/** What a tap deals at a trainer's level, whatever the enemy's defence. */
export const clickDamage = (level: number): number => 10 + 3 * (Math.max(level, 1) - 1);
