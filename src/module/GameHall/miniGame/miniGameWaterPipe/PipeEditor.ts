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
const LOCK = -1;
const OPACITY = { full: 255, half: 130, faint: 60 };
/** Pixels from a piece's middle within which a tap counts for it. */
const REACH = 50;
const TRIES = 99;
type Laid = { -readonly [K in keyof PipePiece]: PipePiece[K] };
const pipesOf = (pieces: readonly PipePiece[]): Pipe[] => pieces.filter(({ type }) => type).map((one) => ({ ...one, index: one.posion }));

/** A brush: a tap on the board puts its piece there, or toggles the lock. */
@RefClass
export class PipeBrushItem extends bind(ListItemRenderComponent<number>, { img_pipe: GameSprite }) {
  override setData(brush: number): void {
    super.setData(brush);
    this.ui.img_pipe.source = `miniGameWaterPipe/ui/${brush === LOCK ? "lock" : brush ? `pipe_${brush}` : "hexagon"}`;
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
  private laid: Laid[] = [];

  protected override get pieces(): readonly PipePiece[] {
    return this.laid;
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
    this.laid = rows.map(({ id, type, angle, islock, posion, correctPos, levelType }) => (
      { id, type, angle, islock, posion: correctPos || posion, correctPos: 0, levelType }));
    this.ui.brushes.dataProvider = [...Array.from({ length: Type.ThreeProngedFork4 + 1 }, (_, type) => type), LOCK];
    this.choose(this.brush);
    super.updateView(level);
  }

  private choose(brush: number): void {
    const { brushes } = this.ui;
    this.brush = brush;
    for (const [i, one] of brushes.dataProvider.entries()) {
      brushes.getItemNodeByIndex(i)!.opacity = one === brush ? OPACITY.full : OPACITY.half;
    }
  }

  /** Free cells that are locked aren't part of the level. */
  override _initItems(): void {
    const { layout, levelId: id } = this;
    const find = (posion: number): Laid =>
      this.laid.find((one) => one.posion === posion) ?? { id, type: Type.Blank, angle: 0, islock: 1, posion, correctPos: 0, levelType: 0 };
    this.laid = Array.from({ length: PLACES[layout]! }, (_, i) => ({ ...find(i + 1), levelType: layout }));
    super._initItems();
    for (const { node, data } of this.tiles) {
      const { cfg, index } = data;
      node.opacity = cfg.type || !cfg.islock ? OPACITY.full : OPACITY.faint;
      node.on(NodeEvent.TouchEnd, ({ point }: TouchEvent) => {
        const [home, at] = [placeOf(index, layout), node.parent!.toLocal(point)];
        // Otherwise the piece has been dragged.
        if (data.index === index && Math.hypot(home.x - at.x, home.y - at.y) < REACH) this.paint(index);
      });
    }
  }

  /** Reads the places to which the pieces have been dragged. */
  private collect(): void {
    this.laid = this.tiles.map(({ data: { cfg, index } }) => ({ ...cfg, posion: index }));
  }

  private paint(place: number): void {
    this.collect();
    const piece = this.laid.find(({ posion }) => posion === place)!;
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
    this.laid = this.laid.map((one) => (one.posion === posion ? { ...one, type, angle, islock: 0 } : one));
    this._initItems();
  }

  override _startWaterTween(): void {
    this.collect();
    this._outPutLoad();
    super._startWaterTween();
  }

  _outPutLoad(): void {
    const pipes = pipesOf(this.laid);
    const list = (some: readonly Pipe[]): string => some.map(({ type, index, angle }) => `类型：${type}  位置：${index} 角度：${angle}度`).join("\n");
    this.log(`===============当前所有节点路径信息==================\n${list(pipes)}`);
    this.log(`===============当前正确节点路径信息==================\n${list(flow(pipes, this.layout).fills.map(({ pipe }) => pipe))}`);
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
    const level = this.laid.filter(({ type, islock }) => type || !islock);
    if (!flow(pipesOf(level), this.layout).isSolved) return PopMgr.Ins.show(i18n("水还流不到每个浴盆"));
    const free = level.filter(({ islock }) => !islock);
    const places = free.map(({ posion }) => posion);
    for (let i = 0; i < TRIES; i++) {
      places.sort(() => Math.random() - 0.5);
      const moved = (one: Laid): Laid => ({ ...one, posion: places[free.indexOf(one)]!, correctPos: one.type && one.posion });
      const rows = level.map((one) => (one.islock ? one : moved(one)));
      if (!flow(pipesOf(rows), this.layout).isSolved) return editorDesk.now.download(`pipe_${this.levelId}.json`, JSON.stringify(rows));
    }
    PopMgr.Ins.show(i18n("可以移动的管道太少"));
  }
}
