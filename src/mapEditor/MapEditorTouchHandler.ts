import type { Point } from "@/engine/geometry";
import { NodeEvent } from "@/engine/Node";
import { TouchDispatcher, type TouchEvent } from "@/engine/Touch";
import { PoolMgr } from "@/extension/pool/PoolMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { GuildFortressMapBaseTileBrushVo as Brush } from "@/module/guildFortress/map/base/GuildFortressMapBase";
import { type GuildFortressMapBaseTile, GuildFortressMapGroundTile } from "@/module/guildFortress/map/base/GuildFortressMapBaseTile";
import { editorDesk } from "@/platform/editorDesk";
import { GuildFortressMapUtil as Util, type Offset } from "@/rules/guildFortress/GuildFortressMapUtil";
import type { EditorMap } from "./EditorMap";
import { MapEditorEventType, MapEditorTouchType as Touch } from "./MapEditorModuleEnum";

/** What each kind of brush does to a tile. */
const strokes: Record<Touch, (map: EditorMap, col: number, row: number, brush: Brush) => void> = {
  [Touch.Common]: () => {},
  [Touch.Ground]: (map, col, row, { brushName }) => map.updateGroundInfo(col, row, brushName),
  [Touch.Build]: (map, col, row, brush) => map.addBuild(col, row, brush),
  [Touch.AddBlock]: (map, col, row) => map.updateBlockInfo(col, row, true),
  [Touch.RemoveBlock]: (map, col, row) => map.updateBlockInfo(col, row, false),
  [Touch.DigGround]: (map, col, row) => map.updateGroundInfo(col, row, ""),
  [Touch.DigBuild]: (map, col, row) => map.removeBuild(col, row),
};

/** Flags of the mouse's buttons, as the browser counts them. */
const BUTTONS = { right: 2, middle: 4 };
const PREVIEW_COLOR = 0x3a8fd8;
const PREVIEW_OPACITY = 150;
const MARK_COLOR = 0x32ff64;

/** Shows what a brush would draw. */
@RefClass
export class PreviewMapTile extends GuildFortressMapGroundTile {
  protected override draw(): void {
    super.draw();
    this.picture!.node.opacity = PREVIEW_OPACITY;
    this.updateColor(PREVIEW_COLOR);
  }
}

/** Returns the whole numbers from one to another, both included, in ascending order. */
const numbersBetween = (a: number, b: number): number[] => Array.from({ length: Math.abs(a - b) + 1 }, (_, i) => Math.min(a, b) + i);

/** Returns the cells of the rectangle between two corners. */
const cellsBetween = ([col1, row1]: Offset, [col2, row2]: Offset): Offset[] =>
  numbersBetween(col1, col2).flatMap((col) => numbersBetween(row1, row2).map((row): Offset => [col, row]));

/** Draws with the left button, on one tile or on a rectangle. The middle one moves the map, the right one drops the brush. */
export class MapEditorTouchHandler {
  private readonly previews: PreviewMapTile[] = [];
  private readonly stopKeys: () => void;
  private markedTiles: GuildFortressMapBaseTile[] = [];
  private finger: { id: number; start: Offset } | undefined;
  /** The cells that the brush would draw on now. */
  private cells: Offset[] = [];
  private isSpaceDown = false;
  private lastMouse = { at: { x: 0, y: 0 } as Point, buttons: 0 };

  constructor(private readonly map: EditorMap) {
    const { touchNode } = map;
    touchNode.on(NodeEvent.TouchStart, this.onStart, this);
    touchNode.on(NodeEvent.TouchMove, this.onMove, this);
    touchNode.on(NodeEvent.TouchEnd, this.onEnd, this);
    touchNode.on(NodeEvent.TouchCancel, this.cancelStroke, this);
    map.setMouseLocationChangeHandle((q, r, s) => this.onTile(Util.cube2OffsetCoordinateFlat(q, r, s)));
    TouchDispatcher.Ins.onMouseMove = (at, buttons) => this.onMouse(at, buttons);
    this.stopKeys = editorDesk.now.watchKeys((key, isDown) => this.onKey(key, isDown));
  }

  stop(): void {
    this.stopKeys();
    TouchDispatcher.Ins.onMouseMove = undefined;
    this.map.touchNode.offOwner(this);
    this.map.setMouseLocationChangeHandle();
    this.mark([]);
    for (const tile of this.previews.splice(0)) PoolMgr.Ins.recover(tile);
  }

  updateBrush(): void {
    this.cancelStroke();
    this.onTile(this.map.owner.curTilePos);
  }

  private onTile(at: Offset): void {
    const { map } = this;
    map.owner.curTilePos = at;
    if (this.finger) return;
    this.preview([at]);
    this.mark(map.curBurshVo ? [] : [map.getBuild(...at), map.getGround(...at)].flatMap((tile) => tile ?? []));
  }

  private mark(tiles: GuildFortressMapBaseTile[]): void {
    for (const tile of this.markedTiles) tile.overlyColor();
    for (const tile of tiles) tile.overlyColor(MARK_COLOR);
    this.markedTiles = tiles;
  }

  private preview(cells: readonly Offset[]): void {
    const { map, previews } = this;
    this.cells = cells.filter((cell) => map.getIndexPosByOffset(...cell) >= 0);
    this.cells.forEach((cell, i) => {
      const tile = (previews[i] ??= PoolMgr.Ins.impl(PreviewMapTile));
      tile.init(map, map.previewParent);
      tile.updateTileVo(map.getTileVo(...cell, map.curBurshVo?.brushName ?? ""));
      tile.active = true;
    });
    for (const tile of previews.slice(this.cells.length)) tile.active = false;
  }

  /** A second finger zooms the map instead of drawing. */
  private onStart({ id, point }: TouchEvent): void {
    if (this.finger) return this.cancelStroke();
    if (this.isSpaceDown) return;
    const start = this.map.getOffsetCoordinateByWorldPos(point);
    this.finger = { id, start };
    this.preview([start]);
  }

  private onMove({ id, point }: TouchEvent): void {
    if (this.finger?.id !== id || !this.map.curBurshVo) return;
    const { start } = this.finger;
    const end = this.map.getOffsetCoordinateByWorldPos(point);
    const isInside = [start, end].every((corner) => this.map.getIndexPosByOffset(...corner) >= 0);
    this.preview(isInside ? cellsBetween(start, end) : []);
  }

  private onEnd({ id }: TouchEvent): void {
    if (this.finger?.id !== id) return;
    const { map, cells } = this;
    const brush = map.curBurshVo;
    if (brush) for (const cell of cells) strokes[map.handlerType](map, ...cell, brush);
    map.endOperatStep();
    this.cancelStroke();
  }

  private cancelStroke(): void {
    this.finger = undefined;
    this.preview([]);
  }

  private onMouse(at: Point, buttons: number): void {
    const { lastMouse, map } = this;
    this.lastMouse = { at, buttons };
    if (buttons & BUTTONS.middle || this.isSpaceDown) map.moveCameraDelta(at.x - lastMouse.at.x, at.y - lastMouse.at.y);
    map.hover(at);
    const isRightReleased = (lastMouse.buttons & BUTTONS.right) !== 0 && !(buttons & BUTTONS.right);
    if (!isRightReleased) return;
    map.owner.notify(MapEditorEventType.CancelSelect);
    map.changeBursh();
  }

  private onKey(key: string, isDown: boolean): boolean {
    if (key.endsWith("Space")) this.isSpaceDown = isDown;
    const shortcut = { "Ctrl+Z": () => this.map.undo(), "Ctrl+Y": () => this.map.redo() }[key];
    if (isDown) shortcut?.();
    return !!shortcut;
  }
}
