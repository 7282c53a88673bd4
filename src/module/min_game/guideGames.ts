import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { type AnyClass, RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { ActView337EndView, type GameResult } from "../activity/games/ActView337EndView";
import { openScreen } from "../common/openScreen";
import type { GameField, GameHost } from "./field/GameField";
import { ChessField } from "./games/chess/ChessField";
import { FruitField } from "./games/fruits/FruitField";
import { ActViewTowerEvn } from "./games/tower/ActViewTowerEvn";
import { MinGameModule, MinGameModuleEventType } from "./MinGameModule";

/** Seconds between the end of a game and its result. */
const AFTERMATH = 0.7;

/** A game that can come before the login, without tables and without a player. Closing it continues the start. */
function guideGame<F extends GameField>(Field: AnyClass<F>, unit: string) {
  abstract class GuideGame extends bind(BaseView, {
    lb_score: GameLabel, menu: Node, button_start: CommonButtonComponent, _skipBtn: CommonButtonComponent,
  }) implements GameHost {
    override isOpaque = true;
    override ignoreWidgetTopAdjust = true;
    override ignoreWidgetBottomAdjust = true;

    get field(): F {
      return this.root.getComponentInChildren(Field)!;
    }

    override addEvents(): void {
      this.field.host = this;
      this.onPress(this.ui.button_start, this.onStart);
      this.onPress(this.ui._skipBtn, this.close);
      this.undo(() => this.field.pauseGame());
    }

    override updateView(): void {
      this.ui.menu.active = true;
      this.initGame();
      this.field.resetGame();
    }

    protected initGame(): void {}

    onStart(): void {
      this.ui.menu.active = false;
      this.showScore(0);
      this.field.startGame();
    }

    showScore(score: number): void {
      this.ui.lb_score.string = String(score);
    }

    end(num: number): void {
      const result: GameResult = { num, unit: i18n(unit), onClosed: () => this.close() };
      this.after(AFTERMATH, () => openScreen(WatermelonMinGameEndView, result));
    }
  }
  return GuideGame;
}

@RefClass
export class WatermelonMinGameView extends guideGame(FruitField, "分数") {
  override skinName = "min_game/prefabs/watermelonMinGameView";
}

const CHESS_SETTINGS = { basePoints: 10, totalSeconds: 60, warningSeconds: 10, avatar: undefined };

@RefClass
export class ChessMinGameView extends bind(guideGame(ChessField, "分数"), { _h_lb_num: GameLabel }) {
  override skinName = "min_game/prefabs/chessMinGameView";

  override addEvents(): void {
    super.addEvents();
    this.listen(MinGameModule.Ins, MinGameModuleEventType.MinGameCacheUpdate, this.updateTimes);
  }

  protected override initGame(): void {
    this.field.dress("activity/new_ui/chess/1017/");
    this.field.prepare({ field: CHESS_SETTINGS });
    this.updateTimes();
  }

  /** Shows the best score so far. */
  updateTimes(): void {
    this.ui._h_lb_num.string = String(MinGameModule.Ins.minGameCache);
  }

  override end(score: number): void {
    if (score > MinGameModule.Ins.minGameCache) MinGameModule.Ins.minGameCache = score;
    super.end(score);
  }
}

/** Starts without a menu. */
@RefClass
export class TowerGameMiniView extends guideGame(ActViewTowerEvn, "层数") {
  override skinName = "min_game/prefabs/towerGameMiniView";

  protected override initGame(): void {
    this.field.dress(1, "activity/new_ui/1071/");
  }

  override updateView(): void {
    super.updateView();
    this.onStart();
  }
}

/** Shows the result, and continues to the main game. */
@RefClass
export class WatermelonMinGameEndView extends bind(ActView337EndView, { btn_enter: CommonButtonComponent }) {
  static override readonly demo = (): GameResult => ({ num: 128 });
  override skinName = "min_game/prefabs/watermelonMinGameEndView";

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_enter, this.close);
  }
}
