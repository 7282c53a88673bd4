import type { BaseItemType } from "@/core/constant/ClientEnum";
import type { Rect } from "@/engine/geometry";
import { port } from "@/extension/basecore/port";
import { BaseItemRenderData } from "./BaseItemRenderData";
import type { EntityActionType } from "./EntityActionType";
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
  /** How an item cell shows it. */
  getItemRenderData(itemType: BaseItemType): BaseItemRenderData;
  /** Opens its details beside an area of the screen. */
  showDetails(action?: EntityActionType, area?: Rect): void;
}

/** An entity of which nothing is known but its triple. */
const bare = (entity: EntityLO): IEntityDataLoader => {
  const { type, code, num } = entity;
  const getItemRenderData = (): BaseItemRenderData => new BaseItemRenderData();
  return { type, code, num, entity, name: "", icon: "", color: 0, hasNum: 0, getItemRenderData, showDetails: () => {} };
};

/** What value lists ask of the game; tables are also read where there is no player. */
export const entityPorts = {
  /** None for a type that has nothing to show. */
  loader: port((_entity: EntityLO): IEntityDataLoader | undefined => undefined),
  /** The frame and text colour of a quality. */
  quality: port((_color: number, _itemType: BaseItemType) => ({ frame: "", textColor: 0xffffff })),
  /** Explains it to the player. */
  showDetails: port((_loader: IEntityDataLoader & { readonly desc: string }, _area?: Rect): void => {}),
  /** Tells the player that they hold too little. */
  showLack: port((_loader: IEntityDataLoader): void => {}),
};

export const loaderOf = (entity: EntityLO): IEntityDataLoader => entityPorts.loader(entity) ?? bare(entity);
