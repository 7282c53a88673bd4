import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { AbyssMazeEventLO } from "@/config/pve";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { MODEL_QUALITY } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../common/openScreen";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { showPeriodEnd } from "./periodEnd";

/** An event that a cell may contain. */
@RefClass
export class MineEventComp extends bind(BaseComponent<AbyssMazeEventLO>, { icon: GameSprite, nameLb: GameLabel }) {
  override setData(event: AbyssMazeEventLO): void {
    super.setData(event);
    this.ui.icon.source = ResPathUtils.getShuzhiPath(event.icon);
    this.ui.nameLb.string = event.name;
  }
}

/** The entrance of the maze, shown before this period's run has begun. */
@RefClass
export class MinePreView extends bind(BaseView, {
  leftTime: TimerComponent,
  summoner: RoleSpine,
  events: ListView,
  enter_btn: CommonButtonComponent,
}) {
  override skinName = "MineClearance/prefabs/mine_pre_view";
  override isOpaque = true;

  override addEvents(): void {
    this.onPress(this.ui.enter_btn, () => openScreen("MineFormationView"));
  }

  override updateView(): void {
    const { leftTime, summoner, events } = this.ui;
    showPeriodEnd(leftTime, this);
    summoner.qualityLevel = MODEL_QUALITY.HIGH;
    summoner.source = SummonerUtils.getSummonerSkinPath();
    summoner.playAction(ROLE_ACTION.DJ);
    events.dataProvider = AbyssMazeEventLO.rows;
  }
}
