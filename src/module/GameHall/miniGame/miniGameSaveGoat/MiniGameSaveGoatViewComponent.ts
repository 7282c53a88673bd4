import { MiniGameSaveGoatMapLO } from "@/config/minigame";
import { Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { Outcome, Piece, piecesOf } from "@/rules/saveGoat/board";
import { LineLogic } from "@/rules/saveGoat/LineLogic";
import { Crowd } from "../../../min_game/field/Crowd";
import { drawLine, type SaveGoatLevel, SaveGoatManager, solutionOf } from "./SaveGoatManager";

const SECONDS = { hint: 1.6, loss: 1.4 };
const LOSS_TEXTS: Partial<Record<Outcome, string>> = { [Outcome.Stung]: "山羊被蜇了！", [Outcome.Drowned]: "山羊掉进水里了！" };

/** Who is told how the game ended. */
interface Host {
  onSuccess(): void;
  onFail(): void;
}

/** The board of the goat's puzzle, with its hints. */
@RefClass
export class MiniGameSaveGoatViewComponent extends bind(BaseComponent, {
  bricksLayer: Node, nullBricksLayer: Node, guideLayer: Node, finger: Node, tipsSurfaceNode: Node, levelLabel: GameLabel,
  tipsLabel: GameLabel, successNode: Node, joy: GameSpine, failNode: GameLabel, water: Node, water_back: Node,
}) {
  brick: Prefab | null = null;
  turf: Prefab | null = null;
  faint: Prefab | null = null;
  host: Host | undefined;
  private level: SaveGoatLevel | undefined;
  private ground: Crowd | undefined;
  private grass: Crowd | undefined;
  private trace: Crowd | undefined;

  get board(): SaveGoatManager {
    return this.getComponent(SaveGoatManager)!;
  }

  override onEnable(): void {
    const { board } = this;
    const { water, water_back } = this.ui;
    board.onOver = (outcome) => this.end(outcome);
    this.listen(board.ui.touchNode, NodeEvent.TouchStart, () => this.closeTips());
    tween(water).to(1.6, { x: -100 }).set({ x: 0 }).repeat().start();
    tween(water_back).to(2.3, { x: 100 }).set({ x: 0 }).repeat().start();
  }

  initLevel(levelId: number, level: SaveGoatLevel = MiniGameSaveGoatMapLO.get(levelId)!): void {
    this.level = level;
    this.ui.levelLabel.string = i18n`第${levelId}关`;
    this.ui.tipsLabel.string = level.tips;
    this.build();
    void this.board.load(level);
    this.clear();
  }

  restart(): void {
    this.board.resetGame();
    this.clear();
  }

  private clear(): void {
    const { successNode, failNode } = this.ui;
    this.removeTips();
    stopTweens(failNode.node);
    successNode.active = failNode.node.active = false;
  }

  /** Shows the ground, with grass wherever nothing is on top of it. */
  private build(): void {
    const { bricksLayer, nullBricksLayer } = this.ui;
    const bricks = piecesOf(this.level!.mapData ?? []).filter(({ piece }) => piece === Piece.Brick);
    const isGround = (column: number, row: number): boolean => bricks.some((brick) => brick.column === column && brick.row === row);
    this.ground ??= new Crowd(this.brick!, bricksLayer);
    this.grass ??= new Crowd(this.turf!, nullBricksLayer);
    this.ground.show(bricks, (node, { x, y, column, row }) => {
      node.setPosition(x, y);
      node.find("soil")!.getComponent(GameSprite)!.source = `miniGameSaveGoat/ui/soil${1 + ((column * 5 + row * 3) % 3)}`;
    });
    const topBricks = bricks.filter(({ column, row }) => !isGround(column, row - 1));
    this.grass.show(topBricks, (node, { x, y }) => node.setPosition(x, y + 20));
  }

  // How it ends

  private end(outcome: Outcome): void {
    const { successNode, joy, failNode } = this.ui;
    const isSaved = outcome === Outcome.Saved;
    const banner = isSaved ? successNode : failNode.node;
    if (!isSaved) failNode.string = i18n(LOSS_TEXTS[outcome]!);
    banner.active = true;
    banner.scale = 0.4;
    tween(banner).to(0.18, { scaleX: 1.15, scaleY: 1.15 }).to(0.1, { scaleX: 1, scaleY: 1 }).start();
    AudioMgr.Ins.playSound(isSaved ? AudioConfig.UI_Reward_Get : AudioConfig.Battle_Fail);
    if (isSaved) {
      joy.restart("joy");
      this.host?.onSuccess();
    } else {
      tween(failNode.node).delay(SECONDS.loss).call(() => this.host?.onFail()).start();
    }
  }

  // Hints

  /** Shows a hand that draws a solution. Its trace stays until the player has drawn. */
  showTips(): void {
    const { guideLayer, finger, tipsSurfaceNode } = this.ui;
    if (this.board.hasLine) this.restart();
    const line = new LineLogic(Infinity, [], () => false);
    for (const point of solutionOf(this.level!)) line.follow(point);
    this.trace ??= new Crowd(this.faint!, guideLayer);
    tipsSurfaceNode.active = true;
    stopTweens(finger);
    const { points } = line;
    const showTrace = (share: number): void => {
      const drawnPoints = points.slice(0, Math.max(2, Math.ceil(share * points.length)));
      drawLine(this.trace!, drawnPoints);
      Object.assign(finger, drawnPoints.at(-1));
    };
    tween(finger).to(SECONDS.hint, {}, { onUpdate: showTrace }).delay(0.6).repeat().start();
  }

  /** Hides the hand; the trace stays. */
  closeTips(): void {
    stopTweens(this.ui.finger);
    this.ui.tipsSurfaceNode.active = false;
  }

  private removeTips(): void {
    this.closeTips();
    if (this.trace) drawLine(this.trace, []);
  }
}
