import type { Point } from "@/engine/geometry";
import { NodeEvent } from "@/engine/Node";
import type { TouchEvent, WheelEvent } from "@/engine/Touch";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { GuildFortressModuleEnum as Can } from "../../types";
import type { GuildFortressMapBase } from "./GuildFortressMapBase";

/** Pixels that a finger can move before the map follows it. */
const DRAG_DISTANCE = 10;
/** Speed of zooming with the wheel. Higher is slower. */
const WHEEL_STEP = 2000;

/** Moves a map as the player drags it, scales it by two fingers or the wheel, and reports taps. */
export class MapTouches {
  private readonly fingers = new Map<number, Point>();
  private isTap = false;
  /** Two fingers: their distance and middle at first, and the last frame in which they moved. */
  private pinch: { distance: number; middle: Point; frame: number } | undefined;
  /** Start of zooming around a point of the screen: that point, what the map has there, and the map's position and zoom. */
  private anchor: { at: Point; point: Point; position: Point; zoom: number } | undefined;

  constructor(
    private readonly map: GuildFortressMapBase,
    private readonly onTap: (at: Point) => void,
  ) {}

  listen(): void {
    const { touchNode } = this.map;
    touchNode.offOwner(this);
    touchNode.on(NodeEvent.TouchStart, this.onStart, this);
    touchNode.on(NodeEvent.TouchMove, this.onMove, this);
    touchNode.on(NodeEvent.TouchEnd, this.onEnd, this);
    touchNode.on(NodeEvent.TouchCancel, this.onEnd, this);
    touchNode.on(NodeEvent.Wheel, this.onWheel, this);
  }

  clear(): void {
    this.map.touchNode?.offOwner(this);
    this.fingers.clear();
    this.isTap = false;
    this.pinch = this.anchor = undefined;
  }

  private may(capability: number): boolean {
    return !!(this.map.mapCapacoty & capability);
  }

  private onStart({ id, point }: TouchEvent): void {
    this.fingers.set(id, point);
    this.isTap = true;
    this.pinch = undefined;
  }

  private onMove({ id, point, startX, startY, dx, dy }: TouchEvent): void {
    this.fingers.set(id, point);
    if (this.fingers.size > 1 || this.pinch) return this.onPinch();
    if (!this.may(Can.GuildFortressMapMove)) return;
    if (this.isTap && Math.hypot(point.x - startX, point.y - startY) > DRAG_DISTANCE) this.isTap = false;
    if (!this.isTap) this.map.camera?.addPosition(dx, dy);
  }

  private onEnd({ id, point }: TouchEvent): void {
    this.fingers.delete(id);
    if (this.isTap && this.may(Can.GuildFortressMapTileClick)) this.onTap(point);
    this.isTap = false;
    this.pinch = this.anchor = undefined;
  }

  /** Each finger reports its own move, so only the first one in a frame counts. */
  private onPinch(): void {
    const [a, b] = [...this.fingers.values()];
    const { frameCount } = UpdateMgr.Ins;
    if (!this.may(Can.GuildFortressMapTwoFingerScale) || !a || !b || this.pinch?.frame === frameCount) return;
    this.isTap = false;
    const distance = Math.hypot(a.x - b.x, a.y - b.y);
    this.pinch ??= { distance, middle: { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 }, frame: frameCount };
    this.pinch.frame = frameCount;
    this.zoomAt(this.pinch.middle, (distance - this.pinch.distance) / this.map.pinchStep);
  }

  private onWheel(event: WheelEvent): void {
    if (!this.may(Can.GuildFortressMapMouseWheelScale)) return;
    event.isHandled = true;
    this.zoomAt(event.at, -event.y / WHEEL_STEP);
  }

  /** Scales the map, and moves it so that a point of the screen still shows the same place. */
  private zoomAt(at: Point, step: number): void {
    const { camera, root } = this.map;
    if (!camera) return;
    if (at.x !== this.anchor?.at.x || at.y !== this.anchor.at.y) {
      const { x, y } = root.toLocal(at);
      this.anchor = { at, point: { x: x * camera.zoom, y: y * camera.zoom }, position: camera.position, zoom: camera.zoom };
    }
    const { point, position, zoom } = this.anchor;
    camera.addZoom(step);
    const shift = 1 - camera.zoom / zoom;
    const to = { x: position.x + point.x * shift, y: position.y + point.y * shift };
    camera.setPosition(to.x, to.y);
    // The map's edge has stopped it.
    if (camera.positionV3.x !== to.x || camera.positionV3.y !== to.y) this.anchor = undefined;
  }
}
