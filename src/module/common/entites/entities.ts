import type { BaseItemType } from "@/core/constant/ClientEnum";
import type { Rect } from "@/engine/geometry";
import { port } from "@/extension/basecore/port";
import { BaseItemRenderData } from "./BaseItemRenderData";
import type { EntityActionType, EntityGetWayType } from "./EntityActionType";
import type { EntityLO } from "./EntityLO";

/** An entity as screens show it, with what the player holds of it. */
export interface IEntityDataLoader {
  readonly type: number;
  readonly code: number;
  readonly num: number;
  readonly entity: EntityLO;
  readonly name: string;
  readonly desc: string;
  readonly icon: string;
  readonly color: number;
  /** How many the player is told that they hold. */
  readonly hasNum: number;
  /** How many they can pay with. */
  readonly heldNum: number;
  /** The code of what pays in its place where it is short. */
  readonly standIn?: number;
  /** Calls back whenever that changes; the answer ends it. */
  follow(act: () => void): () => void;
  /** How an item cell shows it. */
  getItemRenderData(itemType: BaseItemType): BaseItemRenderData;
  /** Opens its details beside an area of the screen. */
  showDetails(action?: EntityActionType, area?: Rect): void;
  /** Shows where there is more of it. */
  showGetWay(): void;
}

const nothing = (): void => {};

/** An entity of which nothing is known but its triple. */
const bare = (entity: EntityLO): IEntityDataLoader => {
  const { type, code, num } = entity;
  const getItemRenderData = (): BaseItemRenderData => new BaseItemRenderData();
  const unknown = { name: "", desc: "", icon: "", color: 0, hasNum: 0, heldNum: 0 };
  return { type, code, num, entity, ...unknown, follow: () => nothing, getItemRenderData, showDetails: nothing, showGetWay: nothing };
};

/** What value lists ask of the game; tables are also read where there is no player. */
export const entityPorts = {
  /** None for a type that has nothing to show. */
  loader: port((_entity: EntityLO): IEntityDataLoader | undefined => undefined),
  /** The path of a picture that a table names. */
  picture: port((name: string) => name),
  /** The frame and text colour of a quality. */
  quality: port((_color: number, _itemType: BaseItemType) => ({ frame: "", textColor: 0xffffff })),
  /** Explains it to the player, in full or beside what they have tapped. */
  showDetails: port((_loader: IEntityDataLoader, _action: EntityActionType, _area?: Rect): void => {}),
  showGetWay: port((_loader: IEntityDataLoader): void => {}),
  /** Tells the player that they hold too little. */
  showLack: port((_loader: IEntityDataLoader, _way: EntityGetWayType): void => {}),
};

export const loaderOf = (entity: EntityLO): IEntityDataLoader => entityPorts.loader(entity) ?? bare(entity);
