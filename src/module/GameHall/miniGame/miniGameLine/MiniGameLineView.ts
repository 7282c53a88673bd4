import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { EMiniGameType_Common_Enum as Game } from "@/proxy/proto/CommonProto";
import { GameHallModule, GameHallModuleEventType as Event } from "../../GameHallModule";
import { LevelView } from "../LevelView";
import { MiniGameLineViewComponent } from "./MiniGameLineViewComponent";

/** Seconds for which the finished figure shines. */
const SHINE = 0.8;

/** A level of the one-stroke puzzle. */
@RefClass
export class MiniGameLineView extends bind(LevelView, { board: MiniGameLineViewComponent, btn_close: GameButton, btn_tips: Node }) {
  static override readonly demo = 3;
  override skinName = "MiniGameLine/prefabs/miniGameLineView";
  protected override readonly type = Game.MineGameLine;

  protected override get isUnderWay(): boolean {
    const { hasPlayed, isLost } = this.ui.board;
    return hasPlayed && !isLost;
  }

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_close, this.onClickClose);
    this.listen(GameHallModule.Ins, Event.OnLineSuccess, () => this.onResult(true));
    this.listen(GameHallModule.Ins, Event.OnLineFail, () => this.onResult(false));
  }

  override updateView(levelId: number): void {
    this.ui.board.initLevel(levelId);
    this.ui.btn_tips.active = this.hasHints;
  }

  onResult(isWin: boolean): void {
    if (isWin) this.reportSolved(SHINE);
    else this.lose();
  }
}
