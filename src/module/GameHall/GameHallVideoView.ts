import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { SpriteFrame } from "@/engine/assets";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { bind } from "@/extension/view/ResBase";
import { EMiniGameType_Common_Enum as Game } from "@/proxy/proto/CommonProto";
import { hallGame } from "./hallGames";

const SECONDS_PER_PICTURE = 1.6;

/** A short film of how a game is played. */
@RefClass
export class GameHallVideoView extends bind(BasePanel, {
  lb_title: GameLabel, film: GameSprite, lb_step: GameLabel, btn_play: CommonButtonComponent,
}) {
  static override readonly demo: Game = Game.MineGameLine;
  override skinName = "GameHall/prefabs/gameHallVideoView";
  private type!: Game;
  private picturesLoadId = 0;

  override addEvents(): void {
    this.onPress(this.ui.btn_play, this.loadAndPlay);
    this.undo(() => {
      ResourceManager.sInstance.stopLoad(this.picturesLoadId);
      stopTweens(this.ui.film.node);
    });
  }

  override updateView(type: Game): void {
    this.type = type;
    this.ui.lb_title.string = i18n(hallGame(type).playName);
    this.ui.film.source = this.pictures[0]!;
    this.showStep(0);
  }

  private get pictures(): string[] {
    return hallGame(this.type).lesson.map((_, i) => `GameHall/ui/lesson_${this.type}_${i + 1}`);
  }

  private loadAndPlay(): void {
    ResourceManager.sInstance.stopLoad(this.picturesLoadId);
    this.picturesLoadId = ResourceManager.sInstance.loadList(this.pictures, SpriteFrame, (error, frames) => {
      if (error || !frames) PopMgr.Ins.show(i18n("加载失败"));
      else this.play(frames);
    });
  }

  private play(frames: readonly SpriteFrame[]): void {
    const { node } = this.ui.film;
    stopTweens(node);
    const film = tween(node);
    for (const [i, frame] of frames.entries()) {
      film.call(() => {
        // Set directly: loading it by path would leave the picture empty for a moment.
        this.ui.film.updateSpriteFrameAndRefCount(frame);
        this.showStep(i);
      }).delay(SECONDS_PER_PICTURE);
    }
    film.start();
  }

  private showStep(i: number): void {
    this.ui.lb_step.string = i18n(hallGame(this.type).lesson[i]!);
  }
}
