import { ConstListRender } from "@/core/render/ConstListRender";
import { CustomBatchRender } from "@/core/render/CustomBatchRender";
import { copy } from "@/engine/copy";
import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { GameSprite } from "@/extension/game/GameSprite";
import { PoolMgr } from "@/extension/pool/PoolMgr";
import { EMapGridType_GuildFortress_Enum as Kind } from "@/proxy/proto/GuildFortressProto";
import {
  GuildFortressBattleBuildShowState as Shown, GuildFortressBattleEvent as Event, type GuildFortressBattlePlayerMoveInfoVo as Move,
} from "../battle/GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import { GuildFortressMapMoveLineComp, GuildFortressMapMoveLineType as LineType } from "../components/GuildFortressMapMoveLineComp";
import { GuildFortressModule } from "../GuildFortressModule";
import { GuildFortressMapBase } from "./base/GuildFortressMapBase";
import { fighterIdsIn, GuildFortressMapBuildInfoTile } from "./GuildFortressMapBuildInfoTile";
import { GuildFortressMapOverlayTile, type Overlay } from "./GuildFortressMapOverlayTile";

const BUILD_EFFECTS = "guildFortress/new_ui/spine/ui_baolei_cj/ui_baolei_cj";
const MARKER_EFFECTS = "guildFortress/new_ui/spine/ui_baolei_jm/ui_baolei_jm";
/** Width of the water around the map, in the map's units. */
const SHORE_WIDTH = 360;

/** Overlays above tiles, the lowest layer first. The functions return undefined if a tile has none. */
const OVERLAYS = {
  home(_map, index) {
    const isHome = !!GuildFortressBattleMgr.Ins.getBuildInfo(index)?.originGuildId;
    return isHome ? { effectSource: BUILD_EFFECTS, effectAnim: "ui_shuijing", offsetY: 160 } : undefined;
  },
  state(_map, index) {
    const state = GuildFortressBattleMgr.Ins.getBuildInfo(index)?.curState;
    if (state === Shown.Protect) return { effectSource: BUILD_EFFECTS, effectAnim: "ui_baolei", offsetY: 60 };
    return state === Shown.Fight ? { effectSource: BUILD_EFFECTS, effectAnim: "ui_zd", offsetX: 10, offsetY: 30 } : undefined;
  },
  goal(map, index) {
    if (index !== map.targetTile) return undefined;
    return { effectSource: MARKER_EFFECTS, effectAnim: "ui_qj", offsetY: map.heightOver(index, { free: 80, occupied: 140 }) };
  },
  place(map, index) {
    if (index !== map.playerTile) return undefined;
    const offsetY = map.heightOver(index, { free: 80, occupied: 150 });
    return { imgSource: "guildFortress/new_ui/auto/gjls_img_jt", flowRange: 10, offsetY };
  },
  label(map, index) {
    const [col, row] = map.getOffsetPosByIndex(index);
    return GuildFortressModule.Ins.GuildFortressMapShowPos ? { string: `${index}\n${col},${row}` } : undefined;
  },
} satisfies Record<string, (map: GuildFortressMap, index: number) => Overlay | undefined>;

type Layer = keyof typeof OVERLAYS;

/** The map of the war, with its current state. */
@RefClass
export class GuildFortressMap extends GuildFortressMapBase {
  playerTile = -1;
  targetTile = -1;
  private selectedTile = -1;
  private readonly infos = new Dictionary<number, GuildFortressMapBuildInfoTile>();
  private readonly overlays = new Map<string, GuildFortressMapOverlayTile>();
  private readonly layers = new Map<Layer, Node>();
  private infoParent!: Node;
  private lineParent!: Node;
  private shore!: GameSprite;
  private lineTemplate: Node | undefined;
  private readonly lines = new Map<number, GuildFortressMapMoveLineComp>();
  private readonly freeLines: GuildFortressMapMoveLineComp[] = [];

  override init(parent?: Node | null): void {
    const oldRoot = this.root;
    super.init(parent);
    this.setTileClickHandle((_q, _r, _s, at) => this.onTap(at));
    if (this.root === oldRoot) return;
    const shore = new Node("shore");
    this.root.addChild(shore, 0);
    this.shore = shore.addComponent(GameSprite);
    this.shore.fit = true;
    for (const name of ["home", "state", "goal", "place"] as const) this.layers.set(name, this.addLayer(`${name}Parent`));
    this.infoParent = this.addLayer("buildInfoParent");
    this.infoParent.addComponent(CustomBatchRender);
    this.lineParent = this.addLayer("moveLineParent");
    this.lineParent.addComponent(ConstListRender);
    this.layers.set("label", this.addLayer("posLabelParent"));
  }

  override loadMapData(path: string): void {
    super.loadMapData(path);
    this.shore.source = `${path}_shore`;
  }

  protected override _onMapInitComplete(): void {
    this.shore.node.setSize(this.root.width + 2 * SHORE_WIDTH, this.root.height + 2 * SHORE_WIDTH);
    super._onMapInitComplete();
  }

  // Tiles

  protected override _showTile(index: number): void {
    super._showTile(index);
    this.updateGroundColor(index);
    if (this.mapVo?.grounds.contains(index)) this.updateOverlay("label", index);
  }

  protected override _hideTile(index: number): void {
    super._hideTile(index);
    this.dropOverlay("label", index);
  }

  protected override onShowBuild(index: number): void {
    const build = this.mapVo!.builds.getValue(index)!;
    if (this.selectedTile === index) this.builds.getValue(index)!.isSelect = true;
    if (build.buildType === Kind.Empty || build.buildType === Kind.Obstacle) return;
    const info = PoolMgr.Ins.impl(GuildFortressMapBuildInfoTile);
    this.infos.add(index, info);
    info.init(this, this.infoParent);
    info.updateTileVo(build);
    info.active = true;
    this.updateBuildInfo(index);
    for (const layer of ["home", "state"] as const) this.updateOverlay(layer, index);
  }

  protected override onHideBuild(index: number): void {
    const info = this.infos.remove(index);
    if (info) PoolMgr.Ins.recover(info);
    for (const layer of ["home", "state"] as const) this.dropOverlay(layer, index);
  }

  /** Returns the height of an overlay above a tile, with room for the heads of the fighters inside. */
  heightOver(index: number, { free, occupied }: { free: number; occupied: number }): number {
    const build = this.mapVo?.builds.getValue(index);
    const heads = fighterIdsIn(GuildFortressBattleMgr.Ins.getBuildInfo(index)).length;
    return (this.getBrushVo(build?.brushName ?? "")?.top ?? 0) + (heads ? occupied : free);
  }

  private updateOverlay(layer: Layer, index: number): void {
    if (!this._checkIndexVaile(index)) return;
    const overlay = OVERLAYS[layer](this, index);
    if (!overlay) return this.dropOverlay(layer, index);
    const key = `${layer}_${index}`;
    let tile = this.overlays.get(key);
    if (!tile) {
      tile = PoolMgr.Ins.impl(GuildFortressMapOverlayTile);
      this.overlays.set(key, tile);
      tile.init(this, this.layers.get(layer)!);
      tile.active = true;
    }
    const [q, r, s] = this.getCubePosByIndex(index);
    tile.show({ q, r, s }, overlay);
  }

  private dropOverlay(layer: Layer, index: number): void {
    const tile = this.overlays.get(`${layer}_${index}`);
    if (!tile) return;
    this.overlays.delete(`${layer}_${index}`);
    PoolMgr.Ins.recover(tile);
  }

  // What the war changes

  updateGroundColor(index: number): void {
    this.grounds.getValue(index)?.updateColor(GuildFortressBattleMgr.Ins.getTileColor(index));
  }

  updateAllGroundColor(): void {
    for (const index of this.grounds.getKeys()) this.updateGroundColor(index);
  }

  updateBuildInfo(index: number): void {
    this.infos.getValue(index)?.updateInfo(GuildFortressBattleMgr.Ins.getBuildInfo(index));
  }

  updateAllBuildInfo(): void {
    for (const index of this.infos.getKeys()) this.updateBuildInfo(index);
  }

  updateHomeEffect(index: number): void {
    if (this.infos.contains(index)) this.updateOverlay("home", index);
  }

  updateBuildEffect(index: number): void {
    if (this.infos.contains(index)) this.updateOverlay("state", index);
  }

  updateAllBuildEffect(): void {
    for (const index of this.infos.getKeys()) this.updateBuildEffect(index);
  }

  /** Marks the player's position and destination. */
  setPlayerIndex(place: number, target: number): void {
    const oldPlace = this.playerTile;
    const oldTarget = this.targetTile;
    this.playerTile = place;
    this.targetTile = target;
    for (const index of new Set([oldPlace, place])) this.updateOverlay("place", index);
    for (const index of new Set([oldTarget, target])) this.updateOverlay("goal", index);
  }

  setSelectBuild(index: number): void {
    if (index === this.selectedTile) return;
    const oldBuild = this.builds.getValue(this.selectedTile);
    const newBuild = this.builds.getValue(index);
    if (oldBuild) oldBuild.isSelect = false;
    this.selectedTile = index;
    if (newBuild) newBuild.isSelect = true;
  }

  /** Finds the building by its touch area, which can lie over other tiles. Taps on heads do nothing. */
  private onTap(at: Point): void {
    const infos = this.infos.getValues().getArray();
    if (infos.some((info) => info.isOnHeads(at))) return;
    const tappedBuild = infos.find((info) => info.isTouchIn(at));
    if (!tappedBuild) GuildFortressBattleMgr.Ins.dispatchEvent(Event.ClickMapEmpty);
    else if (tappedBuild.index >= 0) GuildFortressBattleMgr.Ins.dispatchEvent(Event.ClickBuild, tappedBuild.index);
  }

  // Marches

  setMoveLineNode(template: Node): void {
    this.lineTemplate = template;
  }

  updateMoveLine(moves: Iterable<Move>): void {
    const marching = new Set<number>();
    for (const move of moves) {
      marching.add(move.playerId);
      this.showLine(move);
    }
    for (const [id, line] of this.lines) {
      if (marching.has(id)) continue;
      this.lines.delete(id);
      line.enabled = false;
      line.node.opacity = 0;
      this.freeLines.push(line);
    }
  }

  private showLine({ playerId, originGridId, targetGridId, startDt, endDt, costTime }: Move): void {
    const { myPlayerInfo: me, getPlayerInfo } = GuildFortressBattleMgr.Ins;
    const originPos = this.getTileLocalPositionByIndex(originGridId);
    const targetPos = this.getTileLocalPositionByIndex(targetGridId);
    if (!originPos || !targetPos) return;
    const line = this.lines.get(playerId) ?? this.freeLines.pop() ?? this.newLine();
    if (!line) return;
    this.lines.set(playerId, line);
    line.node.opacity = 255;
    line.enabled = true;
    const guildId = getPlayerInfo(playerId)?.guildId ?? 0;
    let type = guildId === me?.guildId ? LineType.Teammate : LineType.Enemy;
    if (playerId === me?.playerId) type = LineType.Myself;
    line.data = { originPos, targetPos, startDt, endDt, costTime, type, color: GuildFortressBattleMgr.Ins.getGuildColor(guildId) };
  }

  private newLine(): GuildFortressMapMoveLineComp | undefined {
    if (!this.lineTemplate) return undefined;
    const node = copy(this.lineTemplate);
    node.active = true;
    this.lineParent.addChild(node);
    return node.getComponent(GuildFortressMapMoveLineComp)!;
  }

  override clear(): void {
    super.clear();
    for (const tile of [...this.infos.getValues(), ...this.overlays.values()]) {
      tile.destroy();
      PoolMgr.Ins.recover(tile);
    }
    this.infos.clear();
    this.overlays.clear();
    this.lines.clear();
    this.freeLines.length = 0;
    this.lineParent?.destroyAllChildren();
    this.lineTemplate = undefined;
    this.playerTile = this.targetTile = this.selectedTile = -1;
  }
}
