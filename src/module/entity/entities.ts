import { port } from "@/extension/basecore/port";
import type { EntityLO } from "./EntityLO";

/** An entity as screens show it, with what the player holds of it. */
export interface IEntityDataLoader {
  readonly type: number;
  readonly code: number;
  readonly num: number;
  readonly entity: EntityLO;
  readonly name: string;
  readonly icon: string;
  readonly color: number;
  readonly hasNum: number;
}

/** An entity of which nothing is known but its triple. */
const bare = (entity: EntityLO): IEntityDataLoader => {
  const { type, code, num } = entity;
  return { type, code, num, entity, name: "", icon: "", color: 0, hasNum: 0 };
};

/** What value lists ask of the game; tables are also read where there is no player. */
export const entityPorts = {
  /** None for a type that has nothing to show. */
  loader: port((_entity: EntityLO): IEntityDataLoader | undefined => undefined),
  /** Tells the player that they hold too little. */
  showLack: port((_loader: IEntityDataLoader): void => {}),
};

export const loaderOf = (entity: EntityLO): IEntityDataLoader => entityPorts.loader(entity) ?? bare(entity);
