import { MiniGameMatch3MapLO } from "@/config/minigame";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ranked } from "@/extension/basecore/ranked";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { deal, isCovered, placesOf, remainingSets, SET_SIZE, setsOf, TRAY_SIZE } from "@/rules/tileStack";
import { openScreen } from "../../../common/openScreen";
import { GameHallModule, GameHallModuleEventType as Event } from "../../GameHallModule";
import { ITEM_TYPE } from "./MiniGameMatch3GameData";
import { MiniGameMatch3ItemComponent as Tile, STATUS } from "./MiniGameMatch3ItemComponent";
import { MiniGameMatch3MainButton } from "./MiniGameMatch3MainButton";

const SPACING = { column: 92, row: 94, slot: 94 };
const FLIGHT_SECONDS = 0.18;
/** Seconds between the last move and the result. */
export const AFTERMATH = 0.6;

interface Scene {
  levelId: number;
  onWin(): void;
  onLose(): void;
}

/** The board, its tray and its props. */
@RefClass
export class MiniGameMatch3ViewComponent extends bind(BaseComponent, {
  labelLevelName: GameLabel, itemLayer: Node, queueLayer: Node, queueLayer2: Node, guideRoot: Node, guideFinger: Node, danger: Node,
  button_getout: MiniGameMatch3MainButton, button_shuffle: MiniGameMatch3MainButton, button_recall: MiniGameMatch3MainButton,
}) {
  itemPrefab: Prefab | null = null;
  private _scene!: Scene;
  private tiles: Tile[] = [];
  /** Tiles in the tray, from the left. */
  private queue: Tile[] = [];
  /** Tiles below the tray. */
  private out: Tile[] = [];
  /** The tiles that the player has taken, in order, with their status until then. `outIndex` is the place below the tray, or -1. */
  private moves: { tile: Tile; previousStatus: STATUS; outIndex: number }[] = [];
  private isOver = false;

  get scene(): Scene {
    return this._scene;
  }

  set scene(scene: Scene) {
    this._scene = scene;
    this.ui.labelLevelName.string = i18n`第${scene.levelId}关`;
    this.restart();
  }

  get isUnderWay(): boolean {
    return this.moves.length > 0 && !this.isOver;
  }

  override onEnable(): void {
    for (const button of this.buttons) this.onPress(button, () => this.useItem(button));
    this.listen(GameHallModule.Ins, Event.OnMatch3ItemsUpdate, () => this.updateItems());
  }

  private get buttons(): MiniGameMatch3MainButton[] {
    const { button_getout, button_shuffle, button_recall } = this.ui;
    return [button_getout, button_shuffle, button_recall];
  }

  private updateItems(): void {
    for (const button of this.buttons) button.updateItem();
  }

  restart(): void {
    this.reset();
    this.onGameStart();
  }

  private reset(): void {
    const { itemLayer, queueLayer } = this.ui;
    stopTweens(queueLayer);
    itemLayer.destroyAllChildren();
    this.tiles = [];
    this.queue = [];
    this.out = [];
    this.moves = [];
    this.isOver = false;
    GameHallModule.Ins.miniGameMatch3GameData.reset();
  }

  private onGameStart(): void {
    this.generateLevel();
    this.updateItems();
    this.refresh();
  }

  private generateLevel(): void {
    const { itemLayer } = this.ui;
    const { kinds, open, fans, layers } = MiniGameMatch3MapLO.get(this.scene.levelId)!;
    const places = placesOf(layers, fans);
    const dealt = deal(places, setsOf(places.length, kinds), open, Math.random);
    const heights = places.map(({ y }) => y);
    const middle = (Math.min(...heights) + Math.max(...heights)) / 2;
    this.tiles = places.map(({ x, y, layer }, i) => {
      const node = this.itemPrefab!.instantiate();
      itemLayer.addChild(node);
      const tile = node.getComponent(Tile)!;
      tile.setData({ place: { x, y: y - middle, layer }, kind: dealt[i]! });
      node.on(NodeEvent.TouchStart, () => this.take(tile));
      // They fall into their places layer by layer.
      const home = this.homeOf(tile);
      node.setPosition(home.x, home.y + 60);
      tile.flyTo(home.x, home.y, 1, 0.15 + layer * 0.08);
      return tile;
    });
  }

  private homeOf({ data: { place } }: Tile): { x: number; y: number } {
    return { x: place.x * SPACING.column, y: -place.y * SPACING.row };
  }

  private get onBoard(): Tile[] {
    return this.tiles.filter(({ status }) => status <= STATUS.Free);
  }

  /** Shades the covered tiles and arranges the tray. */
  private refresh(): void {
    const { itemLayer, queueLayer, queueLayer2, danger } = this.ui;
    const { onBoard, queue, out } = this;
    const places = onBoard.map(({ data }) => data.place);
    for (const tile of onBoard) tile.status = isCovered(tile.data.place, places) ? STATUS.Covered : STATUS.Free;
    for (const { layer, tiles } of [{ layer: queueLayer, tiles: queue }, { layer: queueLayer2, tiles: out }]) {
      tiles.forEach((tile, i) => {
        const x = layer.x - itemLayer.x + ((i % TRAY_SIZE) - (TRAY_SIZE - 1) / 2) * SPACING.slot;
        tile.flyTo(x, layer.y - itemLayer.y - Math.floor(i / TRAY_SIZE) * 20, 0.94, FLIGHT_SECONDS);
      });
    }
    danger.active = queue.length === TRAY_SIZE - 1;
    this.guide();
  }

  private take(tile: Tile): void {
    const previousStatus = tile.status;
    if (this.isOver || (previousStatus !== STATUS.Free && previousStatus !== STATUS.Out)) return;
    const { queue } = this;
    const { kind } = tile.data;
    AudioMgr.Ins.playSound(AudioConfig.UI_Click_1);
    this.moves.push({ tile, previousStatus, outIndex: this.out.indexOf(tile) });
    this.out = this.out.filter((outTile) => outTile !== tile);
    tile.status = STATUS.Queue;
    tile.node.siblingIndex = this.ui.itemLayer.children.length - 1;
    // Tiles of a kind stand side by side.
    const lastOfKind = queue.findLastIndex(({ data }) => data.kind === kind);
    queue.splice(lastOfKind < 0 ? queue.length : lastOfKind + 1, 0, tile);
    this.refresh();
    const set = queue.filter(({ data }) => data.kind === kind);
    if (set.length === SET_SIZE) this.clear(set);
    else if (queue.length === TRAY_SIZE) this.end(false);
  }

  private clear(set: readonly Tile[]): void {
    this.queue = this.queue.filter((tile) => !set.includes(tile));
    for (const tile of set) tile.status = STATUS.Gone;
    this.ui.danger.active = false;
    if (this.tiles.every(({ status }) => status === STATUS.Gone)) this.end(true);
    this.after(FLIGHT_SECONDS, () => {
      AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
      for (const tile of set) if (tile.node.isValid) tile.vanish();
      this.refresh();
    });
  }

  private after(seconds: number, act: () => void): void {
    tween(this.ui.queueLayer).delay(seconds).call(act).start();
  }

  private end(isWin: boolean): void {
    this.isOver = true;
    if (isWin) this.scene.onWin();
    else this.after(AFTERMATH, () => this.scene.onLose());
  }

  // Props

  private useItem({ itemType, canClick }: MiniGameMatch3MainButton): void {
    const { miniGameMatch3GameData: data } = GameHallModule.Ins;
    if (this.isOver || !canClick) return;
    if (data.getItemCountByType(itemType) <= 0) {
      openScreen("MiniGameMatch3ItemTipsPanel", itemType);
      return;
    }
    if (!this.applyItem(itemType)) return PopMgr.Ins.show(i18n("盒子里还没有砖块"));
    data.use(itemType);
    this.updateItems();
    this.refresh();
  }

  /** Returns false if there are no tiles for it. */
  private applyItem(itemType: ITEM_TYPE): boolean {
    if (itemType === ITEM_TYPE.GetOut) return this.getOut();
    if (itemType === ITEM_TYPE.Shuffle) return this.shuffle();
    return this.recall();
  }

  private getOut(): boolean {
    const tiles = this.queue.splice(0, SET_SIZE);
    for (const tile of tiles) tile.status = STATUS.Out;
    this.out.push(...tiles);
    return tiles.length > 0;
  }

  private shuffle(): boolean {
    const { onBoard } = this;
    const places = onBoard.map(({ data }) => data.place);
    const sets = remainingSets(onBoard.map(({ data }) => data.kind));
    // The easiest deal: it can be cleared set by set.
    const kinds = deal(places, sets, 1, Math.random);
    onBoard.forEach((tile, i) => {
      const { x, y } = this.homeOf(tile);
      tile.setData({ ...tile.data, kind: kinds[i]! });
      tile.node.scale = 0.3;
      tile.flyTo(x, y, 1, 0.3);
    });
    return onBoard.length > 0;
  }

  private recall(): boolean {
    const lastMove = this.moves.findLast(({ tile }) => this.queue.includes(tile));
    if (!lastMove) return false;
    const { tile, previousStatus, outIndex } = lastMove;
    this.moves = this.moves.filter((move) => move !== lastMove);
    this.queue = this.queue.filter((queuedTile) => queuedTile !== tile);
    tile.status = previousStatus;
    if (previousStatus === STATUS.Out) {
      this.out.splice(outIndex, 0, tile);
      return true;
    }
    const { x, y } = this.homeOf(tile);
    tile.flyTo(x, y, 1, FLIGHT_SECONDS);
    // Back on top: a tile that could be taken wasn't covered.
    tile.node.siblingIndex = this.ui.itemLayer.children.length - 1;
    return true;
  }

  /** In the first level, points at the tiles of the first set. One that has been begun comes first. */
  private guide(): void {
    const { guideRoot, guideFinger } = this.ui;
    const freeTiles = this.tiles.filter(({ status }) => status === STATUS.Free);
    const countOf = (kind: number, tiles: readonly Tile[]): number => tiles.filter(({ data }) => data.kind === kind).length;
    const usefulTiles = freeTiles.filter(({ data: { kind } }) => countOf(kind, this.queue) + countOf(kind, freeTiles) >= SET_SIZE);
    const [nextTile] = ranked(usefulTiles, ({ data }) => [-countOf(data.kind, this.queue)]);
    guideRoot.active = this.scene.levelId === 1 && this.moves.length < SET_SIZE && !!nextTile;
    if (nextTile) Object.assign(guideFinger, this.homeOf(nextTile));
  }
}
