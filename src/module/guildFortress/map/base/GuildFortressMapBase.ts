import type { SpriteFrame } from "@/engine/assets";
import { Component } from "@/engine/Component";
import { Sprite } from "@/engine/components/Sprite";
import type { Point, Rect } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { type Carries, Listener } from "@/extension/eventListener/Listener";
import { GameSprite } from "@/extension/game/GameSprite";
import { type IPoolInstance, PoolMgr } from "@/extension/pool/PoolMgr";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";
import { type Cube, GuildFortressMapUtil as Util, HALF_ROOT, type Offset, ROOT } from "@/rules/guildFortress/GuildFortressMapUtil";
import { type GuildFortressMapBaseDataVo, readMap } from "@/rules/guildFortress/mapData";
import { GuildFortressModuleEnum as Can } from "../../types";
import { GuildFortressMapBuildTile, GuildFortressMapGroundTile } from "./GuildFortressMapBaseTile";
import { type Area, getScreenShowRange, GuildFortressCameraEventType, GuildFortressMapCameraBase } from "./GuildFortressMapCameraBase";
import { GuildFortressMapTileInfo } from "./GuildFortressMapTileInfo";
import { MapTouches } from "./MapTouches";

export enum GuildFortressMapEventType {
  /** The map and its brushes are loaded. */
  PrepareComplete = 0,
}

/** Values of a brush's tiles, read from its prefab. */
export interface GuildFortressMapBaseTileBrushVo {
  brushName: string;
  prefabPath: string;
  spriteFrame: SpriteFrame | undefined;
  spritRotate: number;
  spritPosOffset: Point;
  spriteColor: number;
  spriteOpacity: number;
  pathWeight: number;
  buildType: Kind;
  /** Touch area of the building, relative to the tile's centre. */
  touchRect: Rect;
  /** Height of the signs above the building and below it. */
  top: number;
  bottom: number;
}

/** Size of the node that takes the touches, wherever the map is. */
const TOUCH_SIZE = Number.MAX_SAFE_INTEGER;

/** Calls `onChange` when the window changes its shape. */
@RefClass
export class MapWindow extends Component {
  onChange = (): void => {};

  override arrange(): void {
    this.onChange();
  }
}

/** A map of hexagons that can be moved, scaled and tapped. Only tiles in view have nodes. */
export class GuildFortressMapBase extends Listener implements IPoolInstance {
  declare readonly events: Carries<GuildFortressMapEventType>;

  /** Speed of zooming with two fingers. Higher is slower. */
  pinchStep = 20_000;
  /** What players can do on the map: flags of `GuildFortressModuleEnum`. */
  mapCapacoty = 0;
  root!: Node;
  touchNode!: Node;
  groundParent!: Node;
  buildParent!: Node;
  camera: GuildFortressMapCameraBase | undefined;
  mapVo: GuildFortressMapBaseDataVo | undefined;
  protected readonly grounds = new Dictionary<number, GuildFortressMapGroundTile>();
  protected readonly builds = new Dictionary<number, GuildFortressMapBuildTile>();
  protected readonly brushes = new Map<string, GuildFortressMapBaseTileBrushVo>();
  private readonly loadIds = new Set<number>();
  private readonly prefabs: Prefab[] = [];
  private shownArea: Area | undefined;
  private backdrop: Node | undefined;
  private onTileTap: ((q: number, r: number, s: number, at: Point) => void) | undefined;
  private onHover: ((q: number, r: number, s: number) => void) | undefined;
  private hovered = "";
  private readonly touches = new MapTouches(this, (at) => this.tap(at));

  get mapWidth(): number {
    return this.mapVo?.width ?? 1;
  }

  get mapHeight(): number {
    return this.mapVo?.height ?? 1;
  }

  get tileOuterRadius(): number {
    return (this.mapVo?.tileSize ?? 0) / 2;
  }

  get tileInterRadius(): number {
    return HALF_ROOT * this.tileOuterRadius;
  }

  get showMapContent(): boolean {
    return !!this.backdrop?.active;
  }

  /** Shows a backdrop as large as the map. */
  set showMapContent(value: boolean) {
    if (!value && !this.backdrop) return;
    if (!this.backdrop) {
      this.backdrop = new Node("mapContent");
      this.backdrop.opacity = 100;
      this.root.addChild(this.backdrop, 0);
      Object.assign(this.backdrop.addComponent(GameSprite), { fit: true, source: "resources/ui/common_unpack/bg/white_rect" });
      this.backdrop.setSize(this.root.width, this.root.height);
    }
    this.backdrop.active = value;
  }

  impl(): void {}

  init(parent?: Node | null): void {
    if (!parent) return;
    if (!this.root?.isValid) {
      this.root = new Node("mapRoot");
      this.touchNode = this.addLayer("touchNode");
      this.touchNode.setSize(TOUCH_SIZE, TOUCH_SIZE);
      this.touchNode.addComponent(MapWindow).onChange = () => this.fitWindow();
      this.groundParent = this.addLayer("groundParent");
      this.buildParent = this.addLayer("buildParent");
    }
    if (this.root.parent !== parent) parent.addChild(this.root);
  }

  protected addLayer(name: string): Node {
    const layer = new Node(name);
    this.root.addChild(layer);
    return layer;
  }

  loadMapData(path: string): void {
    const id = ResourceManager.sInstance.loadBytes(path, (_error, bytes) => {
      this.loadIds.delete(id);
      const map = bytes ? readMap(bytes) : undefined;
      if (map) this.initMapData(map);
      else this.logError(`加载地图失败，数据不存在:${path}`);
    });
    this.loadIds.add(id);
  }

  initMapData(map: GuildFortressMapBaseDataVo): void {
    this.mapVo = map;
    this.stopLoads();
    const missingBrushes = new Set(map.resStore.getKeys());
    if (!missingBrushes.size) return this.prepare();
    for (const [name, path] of map.resStore) {
      const id = ResourceManager.sInstance.load(path, Prefab, (_error, prefab) => {
        this.loadIds.delete(id);
        missingBrushes.delete(name);
        if (prefab) this.addBrush(name, path, prefab);
        if (!missingBrushes.size) this.prepare();
      });
      this.loadIds.add(id);
    }
  }

  protected addBrush(brushName: string, prefabPath: string, prefab: Prefab): void {
    ResourceManager.sInstance.cacheAsset(prefab);
    this.prefabs.push(prefab);
    const node = prefab.instantiate();
    const src = node.find("src");
    if (src && !this.brushes.has(brushName)) {
      const info = src.getComponent(GuildFortressMapTileInfo);
      const touch = node.find("touchRect");
      this.brushes.set(brushName, {
        brushName, prefabPath,
        spriteFrame: src.getComponent(Sprite)?.frame ?? undefined,
        spritRotate: src.angle, spritPosOffset: { x: src.x, y: src.y }, spriteColor: src.color, spriteOpacity: src.opacity,
        pathWeight: info?.weight ?? 0, buildType: info?.buildType ?? Kind.Empty,
        touchRect: { x: touch?.x ?? 0, y: touch?.y ?? 0, width: touch?.width ?? 0, height: touch?.height ?? 0 },
        top: node.find("top")?.y ?? 0, bottom: node.find("bottom")?.y ?? 0,
      });
    }
    node.destroy();
  }

  getBrushVo(name: string): GuildFortressMapBaseTileBrushVo | undefined {
    return this.brushes.get(name);
  }

  private prepare(): void {
    const { root, mapVo, tileOuterRadius, tileInterRadius } = this;
    if (!mapVo) return;
    // Columns of hexagons overlap, and every other one is half a tile lower.
    root.setSize(1.5 * (mapVo.width + 0.34) * tileOuterRadius, 2 * (mapVo.height + 0.5) * tileInterRadius);
    this.backdrop?.setSize(root.width, root.height);
    this.touches.listen();
    this.shownArea = undefined;
    this.setUpCamera();
    this._onMapInitComplete();
  }

  private setUpCamera(): void {
    this.camera?.clear();
    const camera = new GuildFortressMapCameraBase();
    this.camera = camera;
    camera.init(this);
    camera.addListener(GuildFortressCameraEventType.CameraShowRectUpdate, this.updateShown, this);
    camera.setZoomRange(0.3, 1.2);
    camera.setZoom(0.8);
    camera.setExpand(400);
    this.fitWindow();
    camera.setPosition(0, 0);
  }

  protected _onMapInitComplete(): void {
    this.dispatchEvent(GuildFortressMapEventType.PrepareComplete);
  }

  /** Returns the area that the map has to cover, relative to the middle of the canvas. */
  protected screenEdge(): Rect {
    const { size, side } = Stage.Ins;
    const band = getScreenShowRange();
    return { ...band, x: band.x - side - size.width / 2, y: band.y - size.height / 2 };
  }

  private fitWindow(): void {
    const { camera } = this;
    if (!camera) return;
    const { x, y, width, height } = this.screenEdge();
    camera.setScreenEdgeRect(x, x + width, y, y + height);
    if (!camera.isTransition) camera.addPosition(0, 0);
  }

  // Places

  /** Writes a tile's position to `out`. Without such a tile it stays unchanged. */
  getTileLocalPositionByCube(q: number, r: number, s: number, out: Point): void {
    if (!this.mapVo || q + r + s !== 0) return;
    const { tileOuterRadius: outer, root } = this;
    out.x = 1.5 * q * outer - root.width / 2 + outer;
    out.y = outer * (HALF_ROOT * q + ROOT * r) - root.height / 2 + this.tileInterRadius;
  }

  getTileLocalPositionByIndex(index: number): Point | undefined {
    if (!this.mapVo) return undefined;
    const at = { x: 0, y: 0 };
    this.getTileLocalPositionByCube(...this.getCubePosByIndex(index), at);
    return at;
  }

  getCubePosByIndex(index: number): Cube {
    return this.mapVo ? Util.offset2CubeCoordinateFlat(...this.getOffsetPosByIndex(index)) : [-1, -1, -1];
  }

  getOffsetPosByIndex(index: number): Offset {
    return this.mapVo ? Util.index2Offset(index, this.mapVo.width, this.mapVo.height) : [-1, -1];
  }

  getIndexPosByCube(q: number, r: number, s: number): number {
    return this.getIndexPosByOffset(...Util.cube2OffsetCoordinateFlat(q, r, s));
  }

  getIndexPosByOffset(col: number, row: number): number {
    return this.mapVo ? Util.offset2Index(col, row, this.mapVo.width, this.mapVo.height) : -1;
  }

  /** Lower tiles are in front. */
  getZIndex(_q: number, r: number, s: number): number {
    return this.mapVo ? -r * this.mapVo.width + s : 0;
  }

  getCubeCoordinateByWorldPos(at: Point): Cube {
    const { root, tileOuterRadius: outer } = this;
    const local = root.toLocal(at);
    const x = local.x + root.width / 2 - outer;
    const y = local.y + root.height / 2 - this.tileInterRadius;
    return Util.roundCube(((2 / 3) * x) / outer, (-x / 3 + (ROOT / 3) * y) / outer);
  }

  getOffsetCoordinateByWorldPos(at: Point): Offset {
    return this.mapVo ? Util.cube2OffsetCoordinateFlat(...this.getCubeCoordinateByWorldPos(at)) : [-1, -1];
  }

  getIndexCoordinateByWorldPos(at: Point): number {
    return this.mapVo ? this.getIndexPosByCube(...this.getCubeCoordinateByWorldPos(at)) : -1;
  }

  _checkIndexVaile(index: number): boolean {
    return !!this.mapVo && index >= 0 && index < this.mapVo.width * this.mapVo.height;
  }

  // Tiles in view

  private updateShown(): void {
    const oldArea = this.shownArea;
    const newArea = this.camera!.showMapRect;
    this.shownArea = { ...newArea };
    for (const index of this.tilesIn(oldArea)) if (!this._checkTileShow(index)) this._hideTile(index);
    for (const index of this.tilesIn(newArea)) {
      if (!oldArea || !isIn(this.getOffsetPosByIndex(index), oldArea)) this._showTile(index);
    }
  }

  private *tilesIn(area: Area | undefined): Generator<number> {
    if (!area) return;
    for (let row = Math.max(area.yMin, 0); row <= Math.min(area.yMax, this.mapHeight - 1); row++) {
      for (let col = Math.max(area.xMin, 0); col <= Math.min(area.xMax, this.mapWidth - 1); col++) yield this.getIndexPosByOffset(col, row);
    }
  }

  protected _checkTileShow(index: number): boolean {
    return this._checkIndexVaile(index) && !!this.shownArea && isIn(this.getOffsetPosByIndex(index), this.shownArea);
  }

  protected _showTile(index: number): void {
    if (!this._checkTileShow(index)) return;
    const ground = this.mapVo!.grounds.getValue(index);
    if (ground && !this.grounds.contains(index)) {
      this.place(GuildFortressMapGroundTile, this.groundParent, index, this.grounds).updateTileVo(ground);
    }
    const build = this.mapVo!.builds.getValue(index);
    if (!build || this.builds.contains(index)) return;
    this.place(GuildFortressMapBuildTile, this.buildParent, index, this.builds).updateTileVo(build);
    this.onShowBuild(index);
  }

  protected _hideTile(index: number): void {
    const ground = this.grounds.remove(index);
    if (ground) PoolMgr.Ins.recover(ground);
    const build = this.builds.remove(index);
    if (!build) return;
    PoolMgr.Ins.recover(build);
    this.onHideBuild(index);
  }

  protected onShowBuild(_index: number): void {}

  protected onHideBuild(_index: number): void {}

  private place<T extends GuildFortressMapGroundTile | GuildFortressMapBuildTile>(
    type: new () => T, layer: Node, index: number, store: Dictionary<number, T>,
  ): T {
    const tile = PoolMgr.Ins.impl(type);
    store.add(index, tile);
    tile.init(this, layer);
    tile.active = true;
    return tile;
  }

  // Taps, and the mouse

  setTileClickHandle(handler?: (q: number, r: number, s: number, at: Point) => void): void {
    this.onTileTap = handler;
  }

  setMouseLocationChangeHandle(handler?: (q: number, r: number, s: number) => void): void {
    this.onHover = handler;
  }

  private tap(at: Point): void {
    if (this.mapVo) this.onTileTap?.(...this.getCubeCoordinateByWorldPos(at), at);
  }

  /** Handles a mouse move to a point of the screen. */
  hover(at: Point): void {
    const isWatched = !!(this.mapCapacoty & Can.GuildFortressMapTileMoushLocaltion);
    if (!isWatched || !this.onHover || !this.mapVo) return;
    const cube = this.getCubeCoordinateByWorldPos(at);
    if (String(cube) === this.hovered) return;
    this.hovered = String(cube);
    this.onHover(...cube);
  }

  // Moving the map

  moveCameraDelta(dx: number, dy: number, seconds = 0): void {
    if (seconds > 0) this.camera?.transitionPositionAddTo(dx, dy, seconds);
    else this.camera?.addPosition(dx, dy);
  }

  addZoom(step: number): void {
    this.camera?.addZoom(step);
  }

  /** Centres a tile, as far as the map's edges allow. */
  setMapPos(index: number, seconds = 0): void {
    const { camera } = this;
    if (!camera || !this._checkIndexVaile(index)) return;
    const at = this.getTileLocalPositionByIndex(index)!;
    const { x, y } = camera.getLimitPos(-at.x * camera.zoom, -at.y * camera.zoom, at);
    if (seconds > 0) camera.transitionPositionTo(x, y, seconds);
    else camera.setPosition(x, y);
  }

  // Cleaning up

  private stopLoads(): void {
    for (const id of this.loadIds) ResourceManager.sInstance.stopLoad(id);
    this.loadIds.clear();
  }

  clear(): void {
    this.stopLoads();
    for (const tile of [...this.builds.getValues(), ...this.grounds.getValues()]) {
      tile.destroy();
      PoolMgr.Ins.recover(tile);
    }
    this.builds.clear();
    this.grounds.clear();
    this.brushes.clear();
    ResourceManager.sInstance.uncacheAsset(this.prefabs.splice(0));
    this.touches.clear();
    this.onTileTap = this.onHover = undefined;
    this.shownArea = this.mapVo = undefined;
    this.hovered = "";
    this.mapCapacoty = 0;
    this.camera?.clear();
    this.camera = undefined;
    this.backdrop?.destroy();
    this.backdrop = undefined;
  }

  recover(): void {
    this.clear();
    this.clearListeners();
    this.root?.removeFromParent();
  }
}

const isIn = ([col, row]: Offset, { xMin, xMax, yMin, yMax }: Area): boolean => col >= xMin && col <= xMax && row >= yMin && row <= yMax;
