import { ease } from "@/engine/ease";
import type { Point, Rect } from "@/engine/geometry";
import { Stage } from "@/engine/Stage";
import { type Carries, Listener } from "@/extension/eventListener/Listener";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { Mathf } from "@/extension/utils/Mathf";
import type { Offset } from "@/rules/guildFortress/GuildFortressMapUtil";
import type { Node } from "@/engine/Node";

export enum GuildFortressCameraEventType {
  CameraMove = 0,
  CameraScale = 1,
  CameraShowRectUpdate = 2,
}

/** The map that the camera moves. */
interface View {
  readonly root: Node;
  getOffsetCoordinateByWorldPos(at: Point): Offset;
}

/** Bounds, with both ends included. */
export interface Area {
  xMin: number;
  xMax: number;
  yMin: number;
  yMax: number;
}
const emptyArea = (): Area => ({ xMin: 0, xMax: 0, yMin: 0, yMax: 0 });

/** Default duration of a movement, in seconds. */
const DEFAULT_SECONDS = 0.6;
/** Margins beyond the screen in which tiles are shown, in the map's units. Below it's more, as buildings are taller than tiles. */
const MARGINS = { around: 100, below: 300 };

const { clamp, lerp } = Mathf;

/** Returns the part of the screen that a map has to cover: a phone's width, in the canvas's units from the lower left corner. */
export const getScreenShowRange = (): Rect => {
  const { size, side } = Stage.Ins;
  return { x: (size.width + 2 * side - 720) / 2, y: 0, width: 720, height: size.height };
};

/** Moves and scales a map so that it covers the screen, and knows which tiles are in view. */
export class GuildFortressMapCameraBase extends Listener {
  declare readonly events: Carries<GuildFortressCameraEventType>;

  lock = false;
  /** Whether the map has to cover the screen. */
  moveLimit = true;
  /** Current position, or the destination of a movement. */
  readonly positionV3: Point = { x: 0, y: 0 };
  screenLimitRect = emptyArea();
  /** Columns and rows in view, the last ones included. */
  showMapRect = emptyArea();
  private map: View | undefined;
  private limits = emptyArea();
  private expand = 0;
  private minZoom = 1;
  private maxZoom = 1;
  private targetZoom = Number.NaN;
  private glide: { fromPosition: Point; fromZoom: number; moveSeconds: number; zoomSeconds: number; elapsed: number } | undefined;

  get position(): Point {
    return { ...this.positionV3 };
  }

  get zoom(): number {
    return this.targetZoom;
  }

  get isTransition(): boolean {
    return !!this.glide;
  }

  init(map: View): void {
    this.map = map;
    this.screenLimitRect = emptyArea();
    this.limits = emptyArea();
    this.showMapRect = emptyArea();
    this.minZoom = this.maxZoom = 1;
  }

  clear(): void {
    this.clearListeners();
    this.stopTransition();
    this.map = undefined;
    this.expand = 0;
    this.lock = false;
    this.moveLimit = true;
  }

  /** How far beyond its edge the map may be moved. */
  setExpand(margin: number): void {
    this.expand = margin;
    this.updateLimits();
  }

  /** Sets the area that the map has to cover, relative to the middle of the canvas. */
  setScreenEdgeRect(xMin: number, xMax: number, yMin: number, yMax: number): void {
    this.screenLimitRect = { xMin, xMax, yMin, yMax };
    this.updateLimits();
    this.updateShown();
  }

  setZoomRange(lowest: number, highest: number): void {
    this.minZoom = Math.max(lowest, 0);
    this.maxZoom = highest;
  }

  setZoom(zoom: number): void {
    if (this.lock) return;
    this.stopTransition();
    const next = clamp(zoom, this.minZoom, this.maxZoom);
    if (next === this.targetZoom) return;
    this.targetZoom = next;
    this.scaleTo(next);
  }

  addZoom(step: number): void {
    this.setZoom(this.targetZoom + step);
  }

  /** Writes the nearest position at which the map covers the screen to `out`. */
  getLimitPos(x: number, y: number, out: Point): Point {
    const { xMin, xMax, yMin, yMax } = this.limits;
    return Object.assign(out, this.moveLimit ? { x: clamp(x, xMin, xMax), y: clamp(y, yMin, yMax) } : { x, y });
  }

  setPosition(x: number, y: number): void {
    if (this.lock) return;
    this.stopTransition();
    const to = this.getLimitPos(x, y, { x, y });
    if (this.moveTo(to)) Object.assign(this.positionV3, to);
  }

  addPosition(dx: number, dy: number): void {
    this.setPosition(this.positionV3.x + dx, this.positionV3.y + dy);
  }

  /** Moves and zooms within some seconds. 0 stands for the default duration. */
  transitionTo(x: number, y: number, zoom: number, moveSeconds = 0, zoomSeconds = 0): void {
    if (this.lock) return;
    this.stopTransition();
    this.glide = {
      fromPosition: this.position, fromZoom: this.targetZoom,
      moveSeconds: moveSeconds || DEFAULT_SECONDS, zoomSeconds: zoomSeconds || DEFAULT_SECONDS, elapsed: 0,
    };
    Object.assign(this.positionV3, { x, y });
    this.targetZoom = zoom;
    UpdateMgr.Ins.addLateUpdateHandler(this);
  }

  transitionPositionTo(x: number, y: number, seconds = 0): void {
    this.transitionTo(x, y, this.targetZoom, seconds);
  }

  transitionZoomTo(zoom: number, seconds = 0): void {
    this.transitionTo(this.positionV3.x, this.positionV3.y, zoom, 0, seconds);
  }

  transitionPositionAddTo(dx: number, dy: number, seconds: number): void {
    this.transitionPositionTo(this.positionV3.x + dx, this.positionV3.y + dy, seconds);
  }

  transitionZoomAddTo(step: number, seconds: number): void {
    this.transitionZoomTo(this.targetZoom + step, seconds);
  }

  stopTransition(): void {
    this.glide = undefined;
    UpdateMgr.Ins.removeLateUpdateHandler(this);
  }

  onLateUpdate(dt: number): void {
    const { glide, positionV3 } = this;
    if (!glide) return;
    const { fromPosition, fromZoom, moveSeconds, zoomSeconds } = glide;
    glide.elapsed += dt;
    const moveProgress = Math.min(glide.elapsed / moveSeconds, 1);
    const zoomProgress = Math.min(glide.elapsed / zoomSeconds, 1);
    const zoom = clamp(lerp(fromZoom, this.targetZoom, ease.outCirc(zoomProgress)), this.minZoom, this.maxZoom);
    if (zoom !== this.map!.root.scale) this.scaleTo(zoom);
    const moved = ease.outCirc(moveProgress);
    const at = { x: lerp(fromPosition.x, positionV3.x, moved), y: lerp(fromPosition.y, positionV3.y, moved) };
    this.moveTo(this.getLimitPos(at.x, at.y, at));
    if (zoomProgress === 1 && moveProgress === 1) this.stopTransition();
  }

  private scaleTo(zoom: number): void {
    this.map!.root.scale = zoom;
    this.updateLimits();
    this.updateShown();
    this.dispatchEvent(GuildFortressCameraEventType.CameraScale);
  }

  private moveTo({ x, y }: Point): boolean {
    const { root } = this.map!;
    if (x === root.x && y === root.y) return false;
    root.setPosition(x, y);
    this.updateShown();
    this.dispatchEvent(GuildFortressCameraEventType.CameraMove);
    return true;
  }

  private updateLimits(): void {
    if (!this.moveLimit || !this.map) return;
    const { root } = this.map;
    const { xMin, xMax, yMin, yMax } = this.screenLimitRect;
    const maxDistance = (mapSize: number, screenSize: number): number =>
      Math.max((mapSize * root.scale - screenSize) / 2 + this.expand, 0);
    const x = maxDistance(root.width, xMax - xMin);
    const y = maxDistance(root.height, yMax - yMin);
    this.limits = { xMin: -x, xMax: x, yMin: -y, yMax: y };
  }

  /** Updates the tiles in view. A wide window shows more than the area that the map has to cover. */
  private updateShown(): void {
    const { map, screenLimitRect: edge, showMapRect: old } = this;
    if (!map) return;
    const { side } = Stage.Ins;
    const margin = MARGINS.around * map.root.scale;
    const [xMin, yMin] = map.getOffsetCoordinateByWorldPos({ x: edge.xMin - side - margin, y: edge.yMin - MARGINS.below * map.root.scale });
    const [xMax, yMax] = map.getOffsetCoordinateByWorldPos({ x: edge.xMax + side + margin, y: edge.yMax + margin });
    if (xMin === old.xMin && yMin === old.yMin && xMax === old.xMax && yMax === old.yMax) return;
    this.showMapRect = { xMin, xMax, yMin, yMax };
    this.dispatchEvent(GuildFortressCameraEventType.CameraShowRectUpdate);
  }
}
