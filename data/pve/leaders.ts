import { castOf, creepCode } from "../hangup/enemies";

export interface Creep {
  code: number;
  level: number;
  life?: number;
  atk?: number;
  isBoss?: boolean;
}

/** A leader and two guards, as strong as the leader's round of an idle stage; a boss may stand in. */
export function leaders(stage: number, isBoss = false): Creep[] {
  const level = Math.floor(stage);
  const [small, leader, boss] = castOf(level + 1);
  const guard = { code: creepCode(small), level };
  return [{ code: creepCode(isBoss ? boss : leader), level, life: 6, atk: 3.5, isBoss }, guard, guard];
}

/** The same as cells. */
export const creepCells = (creeps: readonly Creep[]): number[][] =>
  creeps.map(({ code, level, life = 1, atk = 1, isBoss }) => [code, level, life, atk, isBoss ? 1 : 0]);

/** In columns of their own, for tables that have them. */
export const creepColumns = (creeps: readonly Creep[]): Record<string, number[]> =>
  Object.fromEntries(creepCells(creeps).map((cell, i) => [`creep${i + 1}`, cell]));

/** The strength that passes such a stage without help. */
export const recommended = (stage: number): number => 100 * Math.round(15 * 1.069 ** stage);
