import type { BaseItemType } from "@/core/constant/ClientEnum";
import type { Rect } from "@/engine/geometry";
import { BaseItemRenderData } from "./BaseItemRenderData";
import { entityPorts, type IEntityDataLoader } from "./entities";
import { EntityActionType } from "./EntityActionType";
import { EntityLO } from "./EntityLO";

export interface IEntityData<Held extends object = object> {
  type: number;
  code: number;
  num?: number;
  /** Uuid of a held thing, such as a hero. */
  uuid?: string;
  /** Record of the held thing. */
  originData?: Held;
  /** Shown in place of the player's own level of vehicles. */
  horseLevel?: number;
}

/** Fields that most entities' tables have. */
interface EntityRow {
  name?: string;
  desc?: string;
  icon?: string;
  color?: number;
}

/** Base class of loaders. Each type of entity has its class, and each entity shown its own object. */
export abstract class BaseEntityDataLoader<Held extends object = object> implements IEntityDataLoader {
  readonly entity: EntityLO;
  readonly uuid: string | undefined;
  /** Record of the held thing; undefined for a preview. */
  readonly originData: Held | undefined;

  constructor(data: IEntityData<Held>) {
    const { type, code, num = 0, uuid, originData } = data;
    this.entity = new EntityLO(type, code, num);
    this.uuid = uuid;
    this.originData = originData ?? this.findHeld(data);
  }

  /** Its table row; missing for an unknown code. */
  abstract get config(): EntityRow | null | undefined;
  abstract get hasNum(): number;

  /** The row that screens read. */
  protected get shownRow(): EntityRow | null | undefined {
    return this.config;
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

  get name(): string {
    return this.shownRow?.name ?? "";
  }

  get desc(): string {
    return this.shownRow?.desc ?? "";
  }

  get icon(): string {
    const icon = this.shownRow?.icon;
    return icon ? entityPorts.picture(icon) : "";
  }

  get color(): number {
    return this.shownRow?.color ?? 0;
  }

  get heldNum(): number {
    return this.hasNum;
  }

  watchHeldNum(_act: () => void): () => void {
    return () => {};
  }

  /** Code of the hero that it belongs to, if any. */
  get heroCode(): number | undefined {
    return undefined;
  }

  /** A hint how it is used. */
  get canUsedTips(): string {
    return "";
  }

  getItemRenderData(itemType: BaseItemType): BaseItemRenderData {
    const { icon, name, num, color } = this;
    const { frame, textColor } = entityPorts.quality(color, itemType);
    return Object.assign(new BaseItemRenderData(), { icon, frame, name, nameColor: textColor, num: num > 0 ? num : undefined });
  }

  hasDetails(_action: EntityActionType): boolean {
    return true;
  }

  showDetails(action = EntityActionType.Detial_User, area?: Rect): void {
    entityPorts.showDetails(this, action, area);
  }

  showGetWay(): void {
    entityPorts.showGetWay(this);
  }

  /** Finds the held thing that a record names, for types held one by one. Runs before the subclass's fields are set. */
  protected findHeld(_data: IEntityData): Held | undefined {
    return undefined;
  }
}
