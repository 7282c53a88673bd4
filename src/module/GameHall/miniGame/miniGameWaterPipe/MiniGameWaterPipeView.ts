import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { MiniGamePipeLevelLO } from "@/config/minigame";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { boundsOf, type Point } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import type { TouchEvent } from "@/engine/Touch";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EMiniGameType_Common_Enum as Game } from "@/proxy/proto/CommonProto";
import { flow, PipeType, placeOf } from "@/rules/pipes";
import { openScreen } from "../../../common/openScreen";
import { GameHallModule, GameHallModuleEventType as Event } from "../../GameHallModule";
import { LevelView } from "../LevelView";
import { type PipePiece, WaterpipeItem } from "./WaterpipeItem";

const SECONDS = { tapTurn: 0.5, gush: 0.8, celebration: 2, failure: 0.7, slide: 0.3 };
/** Actions of the leaking pipe. */
const LEAK = { drip: "shui", gush: "ui_xiushuiguan" };
/** The space for the board. */
const ROOM = { width: 690, height: 700 };
const PIECE_SIZE = 124;
const LARGEST_SCALE = 1.4;
/** Pixels from a piece's middle within which another one can be dropped on it. */
const DROP_DISTANCE = 50;

/** Holds the hexagons. */
@RefClass
export class WaterpipeBoard extends BaseComponent {
  tile: Prefab | null = null;
}

/** A level of the water puzzle: the player swaps pieces, then opens the tap. */
@RefClass
export class MiniGameWaterPipeView extends bind(LevelView, {
  items: WaterpipeBoard, n_touch: Node, btn_close: GameButton, btn_undo: CommonButtonComponent, btn_restart: CommonButtonComponent,
  btn_start: CommonButtonComponent, tap: Node, level_name: GameLabel, leak: GameSpine, guide: Node, img_finger: Node,
}) {
  static override readonly demo = 5;
  override skinName = "miniGameWaterPipe/prefab/miniGameWaterPipeView";
  protected override readonly type = Game.MiniGamePipe;
  isPlaying = false;
  protected tiles: WaterpipeItem[] = [];
  /** The tap is blocked: it's turning, a hint is running, or the level is solved. */
  private isTapBlocked = false;
  /** Functions that cancel the remaining steps of a run or a hint. */
  private pendingSteps: (() => void)[] = [];

  protected override get isUnderWay(): boolean {
    return this.isPlaying;
  }

  override addEvents(): void {
    super.addEvents();
    const { btn_close, btn_undo, btn_restart, btn_start, n_touch, items } = this.ui;
    items.node.oneFinger = true;
    this.onPress(btn_close, this.onClickClose);
    this.onPress(btn_undo, this.requestAdvTip);
    this.onPress(btn_restart, this.restart);
    this.onPress(btn_start, this._startWaterTween);
    this.listen(n_touch, NodeEvent.TouchEnd, () => {
      if (!this.isOver) this._onLockTouches();
    });
    this.listen(GameHallModule.Ins, Event.OnSavePipeShowTips, () => this._onAdvTips());
  }

  override updateView(levelId: number): void {
    this.ui.level_name.string = i18n`第${levelId}关`;
    this.ui.btn_undo.node.active = this.hasHints;
    this._initItems();
  }

  protected get pieces(): readonly PipePiece[] {
    return MiniGamePipeLevelLO.rows.filter(({ id }) => id === this.levelId);
  }

  _initItems(): void {
    const { items } = this.ui;
    this.isPlaying = false;
    this._onLockTouches();
    this.offerHint(true);
    items.node.destroyAllChildren();
    this.tiles = this.pieces.map((cfg) => {
      const node = items.tile!.instantiate();
      items.node.addChild(node);
      const tile = node.getComponent(WaterpipeItem)!;
      tile.data = { cfg, index: cfg.posion };
      if (!cfg.islock) this.makeDraggable(tile);
      return tile;
    });
    this.center();
    this._checkGuideView();
  }

  /** Centres the board and enlarges one with few pieces. */
  private center(): void {
    const { node } = this.ui.items;
    const { x, y, width, height } = boundsOf(this.tiles.map((tile) => tile.node));
    node.scale = Math.min(LARGEST_SCALE, ROOM.width / (width + PIECE_SIZE), ROOM.height / (height + PIECE_SIZE));
    node.setPosition(-node.scale * (x + width / 2), -node.scale * (y + height / 2));
  }

  /** On the first level a finger shows which piece to drag where, then the tap. */
  protected _checkGuideView(): void {
    const { guide, img_finger, items, btn_start } = this.ui;
    const { misplacedPiece } = this;
    stopTweens(img_finger);
    img_finger.active = this.levelId === 1;
    guide.active = img_finger.active && !!misplacedPiece;
    const finger = tween(img_finger);
    if (misplacedPiece) {
      const { index, cfg: { correctPos, levelType } } = misplacedPiece.data;
      const fingerAt = (place: number): Point => img_finger.parent!.toLocal(items.node.toWorld(placeOf(place, levelType)));
      const start = fingerAt(index);
      finger.call(() => Object.assign(img_finger, start)).to(0.8, fingerAt(correctPos)).delay(0.4);
    } else {
      const tap = img_finger.parent!.toLocal(btn_start.node.toWorld({ x: 0, y: 0 }));
      finger.call(() => Object.assign(img_finger, tap)).by(0.4, { y: -14 }).by(0.4, { y: 14 });
    }
    finger.repeat().start();
  }

  /** Lets a piece be dragged; it swaps places with the one that it's dropped on. */
  private makeDraggable(tile: WaterpipeItem): void {
    const { node } = tile;
    const board = this.ui.items.node;
    const follow = (touch: TouchEvent): void => {
      Object.assign(node, board.toLocal(touch.point));
    };
    node.on(NodeEvent.TouchStart, (touch: TouchEvent) => {
      this._onLockTouches();
      node.siblingIndex = board.children.length - 1;
      follow(touch);
    });
    node.on(NodeEvent.TouchMove, follow);
    const drop = (touch: TouchEvent): void => {
      const { x, y } = board.toLocal(touch.point);
      const tileBelow = this.tiles.find((candidate) => {
        const { index, cfg } = candidate.data;
        const place = placeOf(index, cfg.levelType);
        return candidate !== tile && !cfg.islock && Math.hypot(place.x - x, place.y - y) < DROP_DISTANCE;
      });
      if (tileBelow) {
        this.swap(tile, tileBelow);
        this.isPlaying = true;
        this._checkGuideView();
        AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
      }
      tile.settle();
      tileBelow?.settle();
    };
    node.on(NodeEvent.TouchEnd, drop);
    node.on(NodeEvent.TouchCancel, drop);
  }

  private swap(a: WaterpipeItem, b: WaterpipeItem): void {
    [a.data.index, b.data.index] = [b.data.index, a.data.index];
  }

  // The water

  _startWaterTween(): void {
    const { n_touch, img_finger, tap } = this.ui;
    if (this.isTapBlocked) return;
    this._onLockTouches();
    img_finger.active = false;
    this.isTapBlocked = true;
    stopTweens(tap);
    tap.angle = 0;
    tween(tap).to(SECONDS.tapTurn, { angle: -360 }).start();
    this.addStep(SECONDS.tapTurn, () => {
      this.isTapBlocked = false;
    });
    const layout = this.tiles[0]?.data.cfg.levelType ?? 1;
    const pipes = this.tiles
      .filter(({ data }) => data.cfg.type)
      .map(({ data: { cfg, index } }) => ({ type: cfg.type as PipeType, angle: cfg.angle, index }));
    const { fills, leaks, isSolved, end } = flow(pipes, layout);
    n_touch.active = true;
    for (const { pipe, entry, at, seconds } of fills) {
      this.tiles.find(({ data }) => data.index === pipe.index)!.playAction(entry, at, seconds);
    }
    if (leaks.length) this.addStep(leaks[0]!, () => this.ui.leak.repeat(LEAK.gush));
    this.addStep(end, () => this.showResult(isSolved));
  }

  private addStep(seconds: number, act: () => void): void {
    this.pendingSteps.push(this.after(seconds, act));
  }

  private showResult(isSolved: boolean): void {
    PopMgr.Ins.addMidMsg(i18n(isSolved ? "修复成功" : "修复失败"));
    AudioMgr.Ins.playSound(isSolved ? AudioConfig.UI_Reward_Get : AudioConfig.Close_View);
    if (!isSolved) {
      // Shows the leak for a while, unless the player goes on.
      this.ui.n_touch.active = false;
      return this.addStep(SECONDS.failure, () => this._onLockTouches());
    }
    this.isTapBlocked = true;
    this.ui.leak.repeat(LEAK.gush);
    this.addStep(SECONDS.gush, () => this.celebrate());
    this.reportSolved(SECONDS.gush + SECONDS.celebration);
  }

  /** The leak has been mended, and the tubs cheer. */
  private celebrate(): void {
    this.ui.leak.node.active = false;
    for (const { node } of this.tiles.filter(({ data }) => data.cfg.type === PipeType.End)) {
      tween(node).to(0.2, { scaleX: 1.3, scaleY: 1.3 }).to(0.2, { scaleX: 1, scaleY: 1 }).repeat().start();
    }
  }

  /** Stops the water or the solving of a hint, and unlocks the board. */
  _onLockTouches(): void {
    for (const cancel of this.pendingSteps.splice(0)) cancel();
    this.isTapBlocked = false;
    const { n_touch, leak } = this.ui;
    n_touch.active = false;
    leak.node.active = true;
    leak.repeat(LEAK.drip);
    for (const tile of this.tiles) tile.resetTweens();
  }

  // Hints

  /** A level has one hint. */
  private offerHint(isOffered: boolean): void {
    const { btn_undo } = this.ui;
    btn_undo.enabled = isOffered;
    btn_undo.color = isOffered ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
  }

  requestAdvTip(): void {
    if (this.hasHints) openScreen("MiniGameWaterPipeTipView");
  }

  _onAdvTips(): void {
    this._onLockTouches();
    this.isTapBlocked = this.ui.n_touch.active = true;
    this.offerHint(false);
    this._correctLoad();
  }

  /** The first misplaced piece. */
  private get misplacedPiece(): WaterpipeItem | undefined {
    return [...this.tiles]
      .sort((a, b) => a.data.index - b.data.index)
      .find(({ data: { cfg, index } }) => cfg.correctPos && !cfg.islock && cfg.correctPos !== index);
  }

  /** Moves the misplaced pieces to their places, one by one. */
  _correctLoad(): void {
    const { misplacedPiece } = this;
    if (!misplacedPiece) {
      this._onLockTouches();
      return this._checkGuideView();
    }
    const occupant = this.tiles.find(({ data }) => data.index === misplacedPiece.data.cfg.correctPos)!;
    this.swap(misplacedPiece, occupant);
    for (const { node, data } of [misplacedPiece, occupant]) {
      stopTweens(node);
      tween(node).to(SECONDS.slide, placeOf(data.index, data.cfg.levelType)).start();
    }
    this.addStep(SECONDS.slide, () => this._correctLoad());
  }

  restart(): void {
    this.askRestart(() => this._initItems());
  }
}
