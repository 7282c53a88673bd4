import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { EMiniGameType_Common_Enum as Game } from "@/proxy/proto/CommonProto";
import { openScreen } from "../../../common/openScreen";
import { GameHallModule, GameHallModuleEventType as Event } from "../../GameHallModule";
import { LevelView } from "../LevelView";
import { MiniGameSaveGoatViewComponent } from "./MiniGameSaveGoatViewComponent";

/** Seconds in which the goat leaps for joy. */
const JOY = 2;

/** A level of the goat's puzzle. */
@RefClass
export class MiniGameSaveGoatView extends bind(LevelView, {
  scene: MiniGameSaveGoatViewComponent, btn_close: GameButton, buttonRestart: GameButton, buttonTips: GameButton,
}) {
  static override readonly demo = 5;
  override skinName = "miniGameSaveGoat/prefabs/miniGameSaveGoatView";
  protected override readonly type = Game.ProtectSheep;
  /** A level lasts some seconds: nothing is lost by leaving it. */
  protected override readonly isUnderWay = false;
  private hasShownTips = false;

  override addEvents(): void {
    super.addEvents();
    const { scene, btn_close, buttonRestart, buttonTips } = this.ui;
    this.onPress(btn_close, this.onClickClose);
    this.onPress(buttonRestart, () => scene.restart());
    this.onPress(buttonTips, () => (this.hasShownTips ? scene.showTips() : openScreen("MiniGameSaveGoatGetTipsView")));
    this.listen(GameHallModule.Ins, Event.OnSaveGoatShowTips, () => {
      this.hasShownTips = true;
      scene.showTips();
    });
  }

  override updateView(levelId: number): void {
    const { scene } = this.ui;
    scene.host = this;
    scene.initLevel(levelId);
    if (levelId === 1) scene.showTips();
  }

  onSuccess(): void {
    this.onResult(true);
  }

  onFail(): void {
    this.onResult(false);
  }

  private onResult(isWin: boolean): void {
    this.hasShownTips = false;
    if (isWin) this.reportSolved(JOY);
    else this.lose();
  }
}
