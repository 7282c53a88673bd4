import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { EditBox } from "@/engine/components/EditBox";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MGFlyBirdMainComponent, MGFlyBirdMainComponentEvent as Event } from "./MGFlyBirdMainComponent";

/** Edit boxes and their settings. */
const SETTINGS = {
  et_speed: "speed", et_gravity: "gravity", et_power: "power", et_life: "life", et_obstacleSpacingX: "obstacleMinDistance",
  et_obstacleSpacingY: "obstacleMinHeight", et_obstacleCount: "obstacleCount",
} as const;
const boxes = Object.entries(SETTINGS) as [keyof typeof SETTINGS, (typeof SETTINGS)[keyof typeof SETTINGS]][];

/** Page on which developers try out the bird's settings. */
@RefClass
export class MGFlyBirdView extends bind(BaseView, {
  game: MGFlyBirdMainComponent, btn_begin: CommonButtonComponent, btn_reset: CommonButtonComponent, lb_life: GameLabel,
  lb_result: GameLabel, et_speed: EditBox, et_gravity: EditBox, et_power: EditBox, et_life: EditBox, et_obstacleSpacingX: EditBox,
  et_obstacleSpacingY: EditBox, et_obstacleCount: EditBox,
}) {
  override skinName = "MinGameFlyBird/prefabs/MGFlyBirdView";
  override isOpaque = true;

  override addEvents(): void {
    const { game, btn_begin, btn_reset } = this.ui;
    this.onPress(btn_begin, () => {
      game.startGame();
      this.show("");
    });
    this.onPress(btn_reset, this.apply);
    this.listen(game, Event.CollisionObstacle, () => this.show(""));
    // Leaving the screen also costs all lives; its own message stays.
    this.listen(game, Event.End, () => {
      if (!this.ui.lb_result.string) this.stop("生命值归0");
    });
    this.listen(game, Event.Pass, () => this.stop("通关"));
    this.listen(game, Event.TouchBorder, () => this.stop("出界了"));
  }

  override updateView(): void {
    for (const [box, setting] of boxes) this.ui[box].string = String(this.ui.game[setting]);
    this.ui.game.resetGame();
    this.show("");
  }

  private apply(): void {
    const { game } = this.ui;
    for (const [box, setting] of boxes) game[setting] = Number(this.ui[box].string) || 0;
    game.resetGame();
    this.show("");
    PopMgr.Ins.show(i18n("已应用设置"));
  }

  private stop(result: string): void {
    this.ui.game.pauseGame();
    this.show(i18n(result));
  }

  private show(result: string): void {
    this.ui.lb_life.string = i18n`生命：${this.ui.game.getCurLife()}`;
    this.ui.lb_result.string = result;
  }
}
