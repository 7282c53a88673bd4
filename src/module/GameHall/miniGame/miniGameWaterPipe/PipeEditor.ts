import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { EditBox, EditEvent } from "@/engine/components/EditBox";
import { NodeEvent } from "@/engine/Node";
import type { TouchEvent } from "@/engine/Touch";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { editorDesk } from "@/platform/editorDesk";
import { flow, type Pipe, PipeType as Type, placeOf } from "@/rules/pipes";
import { MiniGameWaterPipeView } from "./MiniGameWaterPipeView";
import type { PipePiece } from "./WaterpipeItem";

/** Number of places on a board, by layout. */
const PLACES: Readonly<Record<number, number>> = { 1: 42, 2: 39 };
/** The brush that toggles a piece's lock. The others are the types of pieces. */
const LOCK = -1;
const OPACITY = { full: 255, half: 130, faint: 60 };
/** Pixels from a piece's middle within which a tap counts for it. */
const REACH = 50;
/** Number of times that the pieces are shuffled at most until the level isn't solved. */
const MAX_SHUFFLES = 99;
type EditablePiece = { -readonly [K in keyof PipePiece]: PipePiece[K] };
const pipesOf = (pieces: readonly PipePiece[]): Pipe[] =>
  pieces.filter(({ type }) => type).map((piece) => ({ ...piece, index: piece.posion }));

function pictureOf(brush: number): string {
  if (brush === LOCK) return "lock";
  return brush ? `pipe_${brush}` : "hexagon";
}

/** A brush: a tap on the board puts its piece there, or toggles the lock. */
@RefClass
export class PipeBrushItem extends bind(ListItemRenderComponent<number>, { img_pipe: GameSprite }) {
  override setData(brush: number): void {
    super.setData(brush);
    this.ui.img_pipe.source = `miniGameWaterPipe/ui/${pictureOf(brush)}`;
  }
}

/**
 * Editor for the water puzzle, which builds levels in their solved state. A second tap turns a piece, or adds or removes a free cell. The
 * saved file holds the level's rows, with the unlocked pieces shuffled.
 */
@RefClass
export class PipeEditor extends bind(MiniGameWaterPipeView, { brushes: ListView, EditBox_p: EditBox, btn_save: CommonButtonComponent }) {
  override skinName = "miniGameWaterPipe/prefab/pipeEditor";
  private brush: number = Type.Start;
  private layout = 1;
  private editedPieces: EditablePiece[] = [];

  protected override get pieces(): readonly PipePiece[] {
    return this.editedPieces;
  }

  override addEvents(): void {
    super.addEvents();
    const { brushes, EditBox_p, btn_save } = this.ui;
    this.onPick(brushes, this.choose);
    this.listen(EditBox_p.node, EditEvent.Return, () => this._addItemToStage());
    this.onPress(btn_save, this.save);
  }

  override updateView(level: number): void {
    const rows = super.pieces;
    this.layout = rows[0]?.levelType || 1;
    this.editedPieces = rows.map(({ id, type, angle, islock, posion, correctPos, levelType }) => (
      { id, type, angle, islock, posion: correctPos || posion, correctPos: 0, levelType }));
    this.ui.brushes.dataProvider = [...Array.from({ length: Type.ThreeProngedFork4 + 1 }, (_, type) => type), LOCK];
    this.choose(this.brush);
    super.updateView(level);
  }

  private choose(chosenBrush: number): void {
    const { brushes } = this.ui;
    this.brush = chosenBrush;
    for (const [i, brush] of brushes.dataProvider.entries()) {
      brushes.getItemNodeByIndex(i)!.opacity = brush === chosenBrush ? OPACITY.full : OPACITY.half;
    }
  }

  /** Free cells that are locked aren't part of the level. */
  override _initItems(): void {
    const { layout, levelId: id } = this;
    this.editedPieces = Array.from({ length: PLACES[layout]! }, (_, i) => {
      const place = i + 1;
      const piece = this.editedPieces.find(({ posion }) => posion === place);
      return { id, type: Type.Blank, angle: 0, islock: 1, posion: place, correctPos: 0, ...piece, levelType: layout };
    });
    super._initItems();
    for (const { node, data } of this.tiles) {
      const { cfg, index } = data;
      node.opacity = cfg.type || !cfg.islock ? OPACITY.full : OPACITY.faint;
      node.on(NodeEvent.TouchEnd, ({ point }: TouchEvent) => {
        const place = placeOf(index, layout);
        const { x, y } = node.parent!.toLocal(point);
        const isTapped = data.index === index && Math.hypot(place.x - x, place.y - y) < REACH;
        // Otherwise the piece has been dragged.
        if (isTapped) this.paint(index);
      });
    }
  }

  /** Reads the places to which the pieces have been dragged. */
  private collect(): void {
    this.editedPieces = this.tiles.map(({ data: { cfg, index } }) => ({ ...cfg, posion: index }));
  }

  private paint(place: number): void {
    this.collect();
    const piece = this.editedPieces.find(({ posion }) => posion === place)!;
    if (this.brush === LOCK || (!piece.type && !this.brush)) piece.islock = 1 - piece.islock;
    else if (piece.type === this.brush) piece.angle = (piece.angle + 60) % 360;
    else Object.assign(piece, { type: this.brush, angle: 0, islock: 0 });
    this._initItems();
  }

  /** Adds a piece as typed: its type, place and angle, and the board's layout. */
  _addItemToStage(): void {
    const [type = 0, posion = 0, angle = 0, layout] = this.ui.EditBox_p.string.split(",").map(Number);
    this.collect();
    this.layout = layout === 2 ? 2 : 1;
    this.editedPieces = this.editedPieces.map((piece) => (piece.posion === posion ? { ...piece, type, angle, islock: 0 } : piece));
    this._initItems();
  }

  override _startWaterTween(): void {
    this.collect();
    this._outPutLoad();
    super._startWaterTween();
  }

  _outPutLoad(): void {
    const allPipes = pipesOf(this.editedPieces);
    const filledPipes = flow(allPipes, this.layout).fills.map(({ pipe }) => pipe);
    const textOf = (pipes: readonly Pipe[]): string =>
      pipes.map(({ type, index, angle }) => `类型：${type}  位置：${index} 角度：${angle}度`).join("\n");
    this.log(`===============当前所有节点路径信息==================\n${textOf(allPipes)}`);
    this.log(`===============当前正确节点路径信息==================\n${textOf(filledPipes)}`);
  }

  protected override _checkGuideView(): void {}

  protected override get isUnderWay(): boolean {
    return true;
  }

  protected override get hasHints(): boolean {
    return false;
  }

  /** A level in the editor isn't reported as solved. */
  protected override reportSolved(): void {
    this._onLockTouches();
  }

  private save(): void {
    this.collect();
    const solvedLevel = this.editedPieces.filter(({ type, islock }) => type || !islock);
    if (!flow(pipesOf(solvedLevel), this.layout).isSolved) return PopMgr.Ins.show(i18n("水还流不到每个浴盆"));
    const movablePieces = solvedLevel.filter(({ islock }) => !islock);
    const places = movablePieces.map(({ posion }) => posion);
    for (let i = 0; i < MAX_SHUFFLES; i++) {
      places.sort(() => Math.random() - 0.5);
      const rows = solvedLevel.map((piece) => {
        if (piece.islock) return piece;
        return { ...piece, posion: places[movablePieces.indexOf(piece)]!, correctPos: piece.type && piece.posion };
      });
      if (!flow(pipesOf(rows), this.layout).isSolved) return editorDesk.now.download(`pipe_${this.levelId}.json`, JSON.stringify(rows));
    }
    PopMgr.Ins.show(i18n("可以移动的管道太少"));
  }
}
