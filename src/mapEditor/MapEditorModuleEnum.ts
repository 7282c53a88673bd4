import type { Offset } from "@/rules/guildFortress/GuildFortressMapUtil";

/** The kinds of brushes. */
export enum MapEditorTileType {
  Ground = 0,
  Build = 1,
  Editor = 2,
  Info = 3,
}

/** What the mouse does. */
export enum MapEditorTouchType {
  Common = 0,
  Ground = 1,
  Build = 2,
  AddBlock = 3,
  RemoveBlock = 4,
  DigGround = 5,
  DigBuild = 6,
}

export enum MapEditorEventType {
  MapLoadComplete = 0,
  CancelSelect = 1,
  BlockVisibleUpdate = 2,
  TilePositionUpdate = 3,
  MapNameUpdate = 4,
  BurshUpdate = 5,
  AddOrDeleteBuild = 6,
}

/** Receives a map's changes. */
export interface MapOwner {
  curTilePos: Offset;
  notify(event: MapEditorEventType): void;
}
