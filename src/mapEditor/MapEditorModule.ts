import { GuildFortressGridTypeLO } from "@/config/guild";
import { BaseModule } from "@/core/manager/BaseModule";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import type { Node } from "@/engine/Node";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { PoolMgr } from "@/extension/pool/PoolMgr";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { GuildFortressMapEventType } from "@/module/guildFortress/map/base/GuildFortressMapBase";
import { GuildFortressModuleEnum as Can } from "@/module/guildFortress/types";
import { editorDesk } from "@/platform/editorDesk";
import { type Cube, GuildFortressMapUtil as Util, type Offset } from "@/rules/guildFortress/GuildFortressMapUtil";
import { GuildFortressMapBaseDataVo, GuildFortressMapBaseTileVo, readMap, writeMap } from "@/rules/guildFortress/mapData";
import { serverGrid } from "@/rules/guildFortress/serverGrid";
import { EditorMap } from "./EditorMap";
import { MapEditoUtils } from "./MapEditoUtils";
import { MapEditorEventType as Event, MapEditorTileType, type MapOwner } from "./MapEditorModuleEnum";
import { loadResLibFromDir } from "./resLib";

const TILES = "prefabs/mapTile";
const MAPS = "guildFortress/maps/";
const FIRST_GROUND = "tile_01";
const TILE_SIZE = 256;

/** Creates, loads and saves the map that is being drawn. */
export class MapEditorModule extends BaseModule implements MapOwner {
  static get Ins(): MapEditorModule {
    return ins(MapEditorModule);
  }

  declare readonly events: Carries<Event>;

  gameMap!: EditorMap;
  private mapParent!: Node;
  private areBlocksShown = true;
  private tile: Offset = [0, 0];
  /** Maps saved since the start, by path. */
  private readonly savedMaps = new Map<string, Uint8Array>();

  constructor() {
    super();
    UserCacheMgr.Ins.login("MapEditor");
  }

  init(mapParent: Node): void {
    this.mapParent = mapParent;
    this._clearMap();
  }

  notify(event: Event): void {
    this.dispatchEvent(event);
  }

  get isEditing(): boolean {
    return !!this.gameMap?.mapVo;
  }

  get isBlockVisible(): boolean {
    return this.areBlocksShown;
  }

  set isBlockVisible(value: boolean) {
    if (value === this.areBlocksShown) return;
    this.areBlocksShown = value;
    this.gameMap.blockParent.active = value;
    this.dispatchEvent(Event.BlockVisibleUpdate);
  }

  /** The tile under the mouse. */
  get curTilePos(): Offset {
    return this.tile;
  }

  set curTilePos(value: Offset) {
    if (String(value) === String(this.tile)) return;
    this.tile = value;
    this.dispatchEvent(Event.TilePositionUpdate);
  }

  get curTileIndex(): number {
    return this.gameMap.getIndexPosByOffset(...this.tile);
  }

  get curTileCube(): Cube {
    return this.isEditing ? Util.offset2CubeCoordinateFlat(...this.tile) : [0, 0, 0];
  }

  /** Replaces the map with an empty one. */
  private _clearMap(): void {
    if (this.gameMap) PoolMgr.Ins.recover(this.gameMap);
    const map = PoolMgr.Ins.impl(EditorMap);
    this.gameMap = map;
    map.owner = this;
    map.init(this.mapParent);
    map.addListener(GuildFortressMapEventType.PrepareComplete, () => {
      this.dispatchEvent(Event.MapLoadComplete);
      this.dispatchEvent(Event.MapNameUpdate);
    });
    map.mapCapacoty =
      Can.GuildFortressMapMouseWheelScale |
      Can.GuildFortressMapTwoFingerScale |
      Can.GuildFortressMapTileClick |
      Can.GuildFortressMapTileMoushLocaltion;
    map.showMapContent = true;
    map.blockParent.active = this.areBlocksShown;
  }

  createNewMap(mapName: string, width: number, height: number): Promise<void> {
    const map = Object.assign(new GuildFortressMapBaseDataVo(), { mapName, width, height, tileSize: TILE_SIZE });
    for (let index = 0; index < width * height; index++) {
      const [q, r, s] = Util.offset2CubeCoordinateFlat(...Util.index2Offset(index, width, height));
      map.grounds.add(index, Object.assign(new GuildFortressMapBaseTileVo(), { q, r, s, brushName: FIRST_GROUND }));
    }
    return this._loadMapFromVo(map);
  }

  loadMap(path: string): void {
    if (!path) return PopMgr.Ins.show("路径不能为空");
    const open = (bytes?: Uint8Array | null): void => {
      const map = bytes ? readMap(bytes) : undefined;
      if (map) void this._loadMapFromVo(map);
      else PopMgr.Ins.show("找不到对应地图资源");
    };
    const savedMap = this.savedMaps.get(path);
    if (savedMap) open(savedMap);
    else ResourceManager.sInstance.loadBytes(path, (_error, bytes) => open(bytes));
  }

  /** Keeps the previous map until all brushes have loaded. */
  private async _loadMapFromVo(map: GuildFortressMapBaseDataVo): Promise<void> {
    const library = await loadResLibFromDir("guildFortress", TILES).catch(() => undefined);
    if (!library) return;
    for (const path of library.getKeys()) map.resStore.add(path.split("/").at(-1)!, `guildFortress/${path}`);
    this._clearMap();
    this.gameMap.initMapData(map);
  }

  uploadMapData(): void {
    const { mapVo } = this.gameMap;
    if (!mapVo) return PopMgr.Ins.show("还没有创建地图");
    PopMgr.Ins.show("开始上传数据...");
    this._saveMapFileForClient(mapVo);
    this._saveMapFileForServer(mapVo);
  }

  /** Saves the map with the brushes that it uses and those of type `Info`. */
  private _saveMapFileForClient(map: GuildFortressMapBaseDataVo): void {
    const infoBrushes = [...map.resStore].filter(([name]) => MapEditoUtils.getBrushType(name) === MapEditorTileType.Info);
    map.resStore = Dictionary.of(infoBrushes);
    for (const { brushName } of [...map.grounds.getValues(), ...map.builds.getValues()]) {
      const brush = this.gameMap.getBrushVo(brushName);
      if (brush) map.resStore.add(brushName, brush.prefabPath);
    }
    const bytes = writeMap(map);
    this.savedMaps.set(MAPS + map.mapName, bytes);
    editorDesk.now.download(`${map.mapName}.bin`, bytes);
  }

  private _saveMapFileForServer(map: GuildFortressMapBaseDataVo): void {
    const { cells, faults } = serverGrid(map, (kind) => GuildFortressGridTypeLO.get(kind));
    for (const fault of faults) this.logError(fault);
    if (faults.length) PopMgr.Ins.show("服务端地图信息错误");
    else editorDesk.now.download(`${map.mapName}.json`, JSON.stringify(cells));
  }
}
