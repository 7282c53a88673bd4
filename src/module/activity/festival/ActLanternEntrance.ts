import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { dance } from "@/rules/activity/skillGames";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { FestivalSquare } from "./FestivalSquare";

const FRONT = "activity/new_ui/Lantern/new_spine/fwy_z_01/fwy_z_01";
const BACK = "activity/new_ui/Lantern/new_spine/fwy_b_01/fwy_b_01";
const ACTIONS = { walk: "walk", stand: "daiji" };
/** Both ends of the figure's walk. */
const WALK_ENDS = [{ x: 108, y: -58 }, { x: 16, y: -130 }] as const;
const GREETING_PLACE = { x: 149, y: -102 };
const SCALE = 0.25;
const SECONDS = { pause: 3, greeting: 1, rest: 0.5 };
const FIGURE = 10501;

/** The lantern festival's square. A figure walks up and down, and comes closer when the player collects rewards or buys speed. */
@RefClass
export class ActLanternEntrance extends bind(FestivalSquare, { heroDynamicModel: HeroDynamicModel, walk_spine: GameSpine }) {
  override skinName = "activity/prefabs/views/lantern/ActLanternEntrance";
  override code: number = Act.LanternPray;
  protected override readonly emptyTip = "当前无汤圆奖励";

  override addEvents(): void {
    super.addEvents();
    const { heroDynamicModel, walk_spine: { node } } = this.ui;
    heroDynamicModel.avatar = ActivityModule.Ins.configOf(Act.Activity6017, dance)?.avatar || FIGURE;
    this.listen(ActivityModule.Ins, ActivityModuleEventType.LANTERNPRAY_DATA_UPDATE, this._onDataChangeMoveSpine);
    this.undo(() => stopTweens(node));
    Object.assign(node, WALK_ENDS[0]);
    this._roundTween(0, 1);
  }

  private playFigure(skin: string, action: string, faces: 1 | -1): void {
    const { walk_spine } = this.ui;
    walk_spine.source = skin;
    walk_spine.restartLoop(action);
    walk_spine.node.scaleX = faces * SCALE;
  }

  /** Walks up and down endlessly, with a pause at each end. */
  private _roundTween(from: number, to: number): void {
    this.playFigure(from < to ? FRONT : BACK, ACTIONS.walk, -1);
    tween(this.ui.walk_spine.node)
      .to(1, WALK_ENDS[to]!)
      .call(() => this.playFigure(BACK, ACTIONS.stand, 1))
      .delay(SECONDS.pause)
      .call(() => this._roundTween(to, from))
      .start();
  }

  /** Comes closer, greets the player, then goes back and stays there. */
  private _onDataChangeMoveSpine(): void {
    const { node } = this.ui.walk_spine;
    stopTweens(node);
    this.playFigure(FRONT, ACTIONS.walk, 1);
    tween(node)
      .to(1, GREETING_PLACE)
      .call(() => this.playFigure(FRONT, ACTIONS.stand, 1))
      .delay(SECONDS.greeting + SECONDS.rest)
      .call(() => this.playFigure(BACK, ACTIONS.stand, 1))
      .delay(SECONDS.greeting)
      .call(() => this.playFigure(BACK, ACTIONS.walk, 1))
      .to(1, WALK_ENDS[0])
      .call(() => this.playFigure(BACK, ACTIONS.stand, 1))
      .delay(SECONDS.greeting)
      .call(() => this.playFigure(FRONT, ACTIONS.stand, 1))
      .start();
  }
}
