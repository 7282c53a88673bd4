import type { CreepCell } from "@/config/pve";
import type { Enemy } from "./entities";

type Place = 1 | 2 | 3 | 4 | 5;
type Creeps = { readonly [K in `creep${Place}`]: CreepCell | null } & { readonly creep6?: CreepCell | null };

/** Returns the enemies of a table's cells, by position. */
export const enemiesIn = (cells: readonly (CreepCell | null | undefined)[] | null): Enemy[] =>
  (cells ?? []).flatMap((cell) => {
    const [code, level, life, atk, isBoss] = cell ?? [];
    return code ? [{ code, level: level ?? 1, life, atk, isBoss: !!isBoss }] : [];
  });

/** Returns the enemies of a stage, by position. */
export const creepsOf = (stage: Creeps): Enemy[] => enemiesIn(([1, 2, 3, 4, 5, 6] as const).map((place) => stage[`creep${place}`]));
