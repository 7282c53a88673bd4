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
  /** Number held, as shown to the player. Heroes, their skins and equipment aren't counted. */
  readonly hasNum: number;
  /** Number that costs are checked against. */
  readonly heldNum: number;
  /** Code of the item that pays when this one runs short. */
  readonly standIn?: number;
  /** Calls `act` when the numbers change. Returns a function that stops this. */
  watchHeldNum(act: () => void): () => void;
  /** Returns how an item cell shows it. */
  getItemRenderData(itemType: BaseItemType): BaseItemRenderData;
  /** Whether `showDetails` opens anything. */
  hasDetails(action: EntityActionType): boolean;
  /** Opens its details beside an area of the screen. */
  showDetails(action?: EntityActionType, area?: Rect): void;
  /** Shows the ways to obtain more of it. */
  showGetWay(): void;
}

const doNothing = (): void => {};

/** Returns a loader for an entity of which only type, code and number are known. */
const unknownLoader = (entity: EntityLO): IEntityDataLoader => ({
  type: entity.type,
  code: entity.code,
  num: entity.num,
  entity,
  name: "",
  desc: "",
  icon: "",
  color: 0,
  hasNum: 0,
  heldNum: 0,
  watchHeldNum: () => doNothing,
  getItemRenderData: () => new BaseItemRenderData(),
  hasDetails: () => false,
  showDetails: doNothing,
  showGetWay: doNothing,
});

/** What entity lists need from the game. There are defaults, as tables are also read without a player. */
export const entityPorts = {
  /** Returns undefined for a type that isn't shown. */
  loader: port((_entity: EntityLO): IEntityDataLoader | undefined => undefined),
  /** Returns the path of a picture that a table names. */
  picture: port((name: string) => name),
  /** Returns the frame and text colour of a quality. */
  quality: port((_color: number, _itemType: BaseItemType) => ({ frame: "", textColor: 0xffffff })),
  /** Shows its details, in full or beside the tapped thing. */
  showDetails: port((_loader: IEntityDataLoader, _action: EntityActionType, _area?: Rect): void => {}),
  showGetWay: port((_loader: IEntityDataLoader): void => {}),
  /** Tells the player that they hold too little. */
  showLack: port((_loader: IEntityDataLoader, _way: EntityGetWayType): void => {}),
};

export const loaderOf = (entity: EntityLO): IEntityDataLoader => entityPorts.loader(entity) ?? unknownLoader(entity);
