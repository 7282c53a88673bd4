import { RefClass } from "@/extension/basecore/ClassUtils";
import type { Node } from "@/engine/Node";
import { PoolMgr } from "@/extension/pool/PoolMgr";
import { GuildFortressMapBase, type GuildFortressMapBaseTileBrushVo as Brush } from "@/module/guildFortress/map/base/GuildFortressMapBase";
import { GuildFortressMapBaseTile } from "@/module/guildFortress/map/base/GuildFortressMapBaseTile";
import { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";
import { GuildFortressMapUtil as Util } from "@/rules/guildFortress/GuildFortressMapUtil";
import { GuildFortressMapBaseTileVo, GuildFortressMapBuildTileVo } from "@/rules/guildFortress/mapData";
import { EditHistory } from "./EditHistory";
import { MapEditoUtils } from "./MapEditoUtils";
import { MapEditorEventType as Event, MapEditorTouchType, type MapOwner } from "./MapEditorModuleEnum";
import { MapEditorTouchHandler } from "./MapEditorTouchHandler";
import { loadResLibFromDir } from "./resLib";

const TOOLS = "mapEditor/tiles";
/** Name of the brush that marks blocked tiles. */
export const BlockBurshName = "editor_add_block";

/** Marks a tile that marches can't cross. */
@RefClass
export class EditorTile extends GuildFortressMapBaseTile {}

/** A tile's change of brush, by name; an empty text for none. */
interface Edit {
  layer: "ground" | "build" | "block";
  col: number;
  row: number;
  from: string;
  to: string;
}

/** The map being edited. Edits outside of it are ignored. */
@RefClass
export class EditorMap extends GuildFortressMapBase {
  owner!: MapOwner;
  previewParent!: Node;
  blockParent!: Node;
  curBurshVo: Brush | undefined;
  private readonly marks = new Map<number, EditorTile>();
  private handler: MapEditorTouchHandler | undefined;
  private readonly history = new EditHistory<Edit>(({ layer, col, row, from, to }, { isUndone }) => {
    const brush = isUndone ? from : to;
    if (layer === "ground") this.updateGroundInfo(col, row, brush, true);
    else if (layer === "build") this.setBuild(col, row, brush, true);
    else this.updateBlockInfo(col, row, !!brush, true);
  });

  override init(parent?: Node | null): void {
    super.init(parent);
    if (this.blockParent?.isValid) return;
    this.blockParent = this.addLayer("blockParent");
    this.previewParent = this.addLayer("previewParent");
  }

  get brushStore(): ReadonlyMap<string, Brush> {
    return this.brushes;
  }

  get handlerType(): MapEditorTouchType {
    return this.curBurshVo ? MapEditoUtils.getTouchType(this.curBurshVo) : MapEditorTouchType.Common;
  }

  protected override _onMapInitComplete(): void {
    const { mapVo } = this;
    loadResLibFromDir("guildFortress", TOOLS).then(
      (library) => {
        if (this.mapVo !== mapVo || !mapVo) return;
        for (const [path, prefab] of library) this.addBrush(path.split("/").at(-1)!, `guildFortress/${path}`, prefab);
        const camera = this.camera!;
        camera.moveLimit = false;
        camera.setZoomRange(0.1, 2);
        camera.setZoom(0.5);
        for (const index of mapVo.blocks) this.updateBlockInfo(...this.getOffsetPosByIndex(index), true, true);
        this.handler = new MapEditorTouchHandler(this);
        this.changeBursh();
        super._onMapInitComplete();
      },
      () => {},
    );
  }

  changeBursh(brush?: Brush): void {
    this.curBurshVo = brush;
    if (!this.handler) return;
    this.handler.updateBrush();
    this.owner.notify(Event.BurshUpdate);
  }

  getGround(col: number, row: number): GuildFortressMapBaseTile | undefined {
    return this.grounds.getValue(this.getIndexPosByOffset(col, row));
  }

  getBuild(col: number, row: number): GuildFortressMapBaseTile | undefined {
    return this.builds.getValue(this.getIndexPosByOffset(col, row));
  }

  getTileVo(col: number, row: number, brushName: string): GuildFortressMapBaseTileVo {
    const [q, r, s] = Util.offset2CubeCoordinateFlat(col, row);
    return Object.assign(new GuildFortressMapBaseTileVo(), { q, r, s, brushName });
  }

  /** A tile without ground is blocked. A `silent` change can't be undone. */
  updateGroundInfo(col: number, row: number, brushName: string, silent = false): void {
    const index = this.getIndexPosByOffset(col, row);
    if (index < 0) return;
    const { grounds } = this.mapVo!;
    const from = grounds.getValue(index)?.brushName ?? "";
    const to = this.getBrushVo(brushName) ? brushName : "";
    if (to) grounds.add(index, this.getTileVo(col, row, to));
    else grounds.remove(index);
    if (!silent && (from || to)) this.history.add({ layer: "ground", col, row, from, to });
    this.redraw(index);
    if (from && !to) this.updateBlockInfo(col, row, true, true);
  }

  updateBlockInfo(col: number, row: number, isBlock: boolean, silent = false): void {
    const index = this.getIndexPosByOffset(col, row);
    if (index < 0) return;
    const { blocks } = this.mapVo!;
    const wasBlock = blocks.contains(index);
    if (isBlock && !wasBlock) blocks.add(index);
    else if (!isBlock) blocks.remove(index);
    if (!silent && isBlock !== wasBlock) {
      this.history.add({ layer: "block", col, row, from: wasBlock ? BlockBurshName : "", to: isBlock ? BlockBurshName : "" });
    }
    const mark = this.marks.get(index);
    if (!isBlock) {
      if (mark) PoolMgr.Ins.recover(mark);
      this.marks.delete(index);
    } else if (!mark) {
      const tile = PoolMgr.Ins.impl(EditorTile);
      tile.init(this, this.blockParent);
      tile.updateTileVo(this.getTileVo(col, row, BlockBurshName));
      tile.active = true;
      this.marks.set(index, tile);
    }
  }

  addBuild(col: number, row: number, { brushName }: Brush, silent = false): void {
    this.setBuild(col, row, brushName, silent);
  }

  removeBuild(col: number, row: number, silent = false): void {
    this.setBuild(col, row, "", silent);
  }

  private setBuild(col: number, row: number, to: string, silent: boolean): void {
    const index = this.getIndexPosByOffset(col, row);
    if (index < 0) return;
    const { builds } = this.mapVo!;
    const from = builds.getValue(index)?.brushName ?? "";
    if (!from && !to) return;
    const buildType = this.getBrushVo(to)?.buildType ?? Kind.Empty;
    if (to) builds.add(index, Object.assign(new GuildFortressMapBuildTileVo(), this.getTileVo(col, row, to), { buildType }));
    else builds.remove(index);
    if (!silent) this.history.add({ layer: "build", col, row, from, to });
    this.redraw(index);
    this.owner.notify(Event.AddOrDeleteBuild);
  }

  private redraw(index: number): void {
    this._hideTile(index);
    this._showTile(index);
  }

  endOperatStep(): void {
    this.history.endStep();
  }

  undo(): void {
    this.history.undo();
  }

  redo(): void {
    this.history.redo();
  }

  override clear(): void {
    this.handler?.stop();
    this.handler = this.curBurshVo = undefined;
    this.history.clear();
    for (const mark of this.marks.values()) PoolMgr.Ins.recover(mark);
    this.marks.clear();
    super.clear();
  }
}
