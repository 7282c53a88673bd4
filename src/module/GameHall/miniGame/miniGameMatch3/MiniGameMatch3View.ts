import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { EMiniGameType_Common_Enum as Game } from "@/proxy/proto/CommonProto";
import { LevelView } from "../LevelView";
import { AFTERMATH, MiniGameMatch3ViewComponent } from "./MiniGameMatch3ViewComponent";

/** A level of the stacking puzzle: three equal tiles leave the tray, and a full tray loses. */
@RefClass
export class MiniGameMatch3View extends bind(LevelView, {
  board: MiniGameMatch3ViewComponent, btn_close: GameButton, btn_restart: GameButton,
}) {
  static override readonly demo = 5;
  override skinName = "MiniGameMatch3/prefabs/miniGameMatch3View";
  protected override readonly type = Game.Alpaca;

  protected override get isUnderWay(): boolean {
    return this.ui.board.isUnderWay;
  }

  override addEvents(): void {
    super.addEvents();
    const { board, btn_close, btn_restart } = this.ui;
    this.onPress(btn_close, this.onClickClose);
    this.onPress(btn_restart, () => {
      if (this.isUnderWay) this.askRestart(() => board.restart());
      else board.restart();
    });
  }

  override updateView(): void {
    this.ui.board.scene = this;
  }

  onWin(): void {
    this.reportSolved(AFTERMATH);
  }

  onLose(): void {
    this.lose();
  }
}
