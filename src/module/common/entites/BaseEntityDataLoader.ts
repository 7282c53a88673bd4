import type { BaseItemType } from "@/core/constant/ClientEnum";
import type { Rect } from "@/engine/geometry";
import { BaseItemRenderData } from "./BaseItemRenderData";
import { type IEntityDataLoader, entityPorts } from "./entities";
import type { EntityActionType } from "./EntityActionType";
import { EntityLO } from "./EntityLO";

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

  getItemRenderData(itemType: BaseItemType): BaseItemRenderData {
    const { icon, name, num, color } = this;
    const { frame, textColor } = entityPorts.quality(color, itemType);
    return Object.assign(new BaseItemRenderData(), { icon, frame, name, nameColor: textColor, num: num > 0 ? num : undefined });
  }

  showDetails(_action?: EntityActionType, area?: Rect): void {
    entityPorts.showDetails(this, area);
  }
}
