import { EntityLO } from "./EntityLO";
import type { IEntityDataLoader } from "./entities";

export interface IEntityData {
  type: number;
  code: number;
  num?: number;
}

/** Base of the loaders: one for each kind of entity, one object for each entity shown. */
export abstract class BaseEntityDataLoader implements IEntityDataLoader {
  readonly entity: EntityLO;

  constructor({ type, code, num = 0 }: IEntityData) {
    this.entity = new EntityLO(type, code, num);
  }

  get type(): number {
    return this.entity.type;
  }

  get code(): number {
    return this.entity.code;
  }

  get num(): number {
    return this.entity.num;
  }

  abstract get name(): string;
  abstract get desc(): string;
  /** Asset path. */
  abstract get icon(): string;
  /** Quality. */
  abstract get color(): number;
  /** How many the player holds. */
  abstract get hasNum(): number;
}
