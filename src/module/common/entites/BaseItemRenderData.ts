import type { Point } from "@/engine/geometry";

/** A line of stars; some may have pictures and effects of their own. */
export interface StarInfo {
  starLevel: number;
  gap?: number;
  customStarImg?: readonly string[];
  customStarEffect?: readonly { path: string; action: string }[];
  isBig?: boolean;
}

/** Position of the level within a thing's frame. */
export const LEVEL_PLACE: Point = { x: 78, y: 64 };

/** A line of stars that begins at the left edge of its frame. */
export const STARS_LEFT = { anchorX: 0, starPos: { x: -150, y: -70 } };

/** How an item cell draws an entity. Pictures and models are paths; positions are relative to the cell's middle. */
export class BaseItemRenderData {
  icon = "";
  iconPos: Point = { x: 0, y: 0 };
  iconScale = 1.1;
  /** The frame of its quality. */
  frame = "";
  /** Frame over the icon. */
  iconFrame = "";
  /** Pictures in the upper corners. */
  leftType = "";
  rightType = "";
  name = "";
  nameColor = 0xffffff;
  /** Undefined if no number is shown. */
  num: number | undefined;
  /** Levels below 0 don't show. */
  level = -1;
  levelColor = 0xffffff;
  levelPos: Point = { x: 90, y: 76 };
  runeLevel = -1;
  specialLevel = -1;
  starInfo: StarInfo | undefined;
  starPos: Point = { x: -70, y: -70 };
  starScale = 0.8;
  /** Point of the stars' line at `starPos`: 0 for its left end, 0.5 for its middle. */
  anchorX = 0.5;
  effect = "";
  effectAnim = "";
}
