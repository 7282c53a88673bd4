import { State } from "@/extension/basecore/state";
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

/** What value lists ask of the game; tables are also read where there is no player. */
export interface EntityPort {
  loader(entity: EntityLO): IEntityDataLoader;
  /** Tells the player that they hold too little. */
  showLack(loader: IEntityDataLoader): void;
}

const bare: EntityPort = {
  loader: (entity) => ({ type: entity.type, code: entity.code, num: entity.num, entity, name: "", icon: "", color: 0, hasNum: 0 }),
  showLack: () => {},
};

export const entityPort = new State<EntityPort>(() => bare);
