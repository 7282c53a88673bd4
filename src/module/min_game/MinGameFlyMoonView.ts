import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { NihilityLO } from "@/config/activity";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { Json } from "@/extension/basecore/Json";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Dance } from "@/rules/activity/skillGames";
import { leaveGame } from "../common/CommonTipsDialog";
import type { GameHost } from "./field/GameField";
import { FlyMoonField } from "./games/dance/FlyMoonField";
import { MinGameModule } from "./MinGameModule";

/** The waves of a level, and the percentage of targets to hit. */
type PartyDance = readonly [waves: Dance, percent: number];

/** A level of the party. It begins at once, and is passed by hitting enough targets. */
@RefClass
export class MinGameFlyMoonView extends bind(BaseView, {
  lb_title: GameLabel, lb_score: GameLabel, lb_goal: GameLabel, lb_lost: GameLabel, dance: FlyMoonField, gp_lost: Node,
  btn_again: CommonButtonComponent,
}) implements GameHost {
  static override readonly demo = 1;
  override skinName = "min_game/prefabs/minGameFlyMoonView";
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  private id = 0;
  /** Number of targets to hit. */
  private goal = 0;

  override addEvents(): void {
    const { dance, btn_again } = this.ui;
    dance.host = this;
    this.onPress(btn_again, this.begin);
    this.undo(() => dance.pauseGame());
  }

  override quit(): void {
    leaveGame(() => this.ui.dance.isPlaying, () => this.close(), { losesProgress: true });
  }

  override updateView(id: number): void {
    const row = NihilityLO.get(id);
    const [waves, percent] = (Json.parse(row?.dance) as PartyDance | null) ?? [[4], 50];
    const targetCount = waves.reduce((sum, size) => sum + size, 0);
    this.id = id;
    this.goal = Math.ceil((targetCount * percent) / 100);
    this.ui.lb_title.string = row?.name ?? "";
    this.ui.lb_goal.string = i18n`点中${this.goal}个就能过关`;
    this.ui.dance.dress(["min_game/ui/glow_1", "min_game/ui/glow_2"], [waves]);
    this.begin();
  }

  private begin(): void {
    this.ui.gp_lost.active = false;
    this.ui.dance.startGame();
    this.showScore();
  }

  showScore(): void {
    this.ui.lb_score.string = `${this.ui.dance.hits}/${this.goal}`;
  }

  end(): void {
    const { hits } = this.ui.dance;
    const isPassed = hits >= this.goal;
    this.ui.lb_lost.string = i18n`还差${this.goal - hits}个`;
    this.ui.gp_lost.active = !isPassed;
    if (!isPassed) return;
    MinGameModule.Ins.pass(this.id);
    this.close();
  }
}
