import { castOf, creepCode } from "../hangup/enemies";

/** A leader and two guards, as strong as the leader's round of an idle stage; a boss may stand in. */
export function leaders(stage: number, isBoss = false): object[] {
  const level = Math.floor(stage);
  const [small, leader, boss] = castOf(level + 1).map(creepCode);
  const guard = { code: small, level };
  return [{ code: isBoss ? boss : leader, level, life: 6, atk: 3.5, isBoss }, guard, guard];
}

/** The strength that passes such a stage without help. */
export const recommended = (stage: number): number => 100 * Math.round(15 * 1.069 ** stage);
