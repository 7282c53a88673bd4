import { ListView } from "@/component/ui/list/ListView";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BaseView } from "@/core/view/BaseView";
import { parseColor } from "@/engine/color";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import { battleTime, KNOCKOUT_DAY } from "@/rules/eliminationArena";
import { dateOf } from "../entrance/CompetitionPopView";
import { EliminationArenaEventType as Event, scheduleStage as State } from "./comp/EliminationArenaEventType";
import { stageTitle } from "./comp/HighPVPBattleListItemComp";
import { EliminationArenaModule } from "./EliminationArenaModule";

interface Card {
  stage: Stage;
  stageName: string;
  bgSource: string;
  openStage: State;
  /** Whether it's the current stage. */
  isTop: boolean;
}

const KNOCKOUT_STAGES = [
  Stage.Elimination64, Stage.Elimination32, Stage.Elimination16, Stage.Elimination8, Stage.SemifinalStage, Stage.FinalStage,
];
const STATES: Readonly<Record<State, { text: string; color: string }>> = {
  [State.unOpen]: { text: "未开始", color: "#6CFFA3" },
  [State.openIng]: { text: "进行中", color: "#6CFFA3" },
  [State.pass]: { text: "已结束", color: "#F13758" },
};

/** A knockout stage with its date. */
@RefClass
export class HighPVPCurBattleScheduleItemComp extends bind(ListItemRenderComponent<Card>, {
  labelStage: GameLabel, labelStaus: GameLabel, labelTime: GameLabel, bg: GameSprite,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this, () => {
      const { isTop, openStage, stage } = this.data;
      if (isTop) EliminationArenaModule.Ins.dispatchEvent(Event.jumpToSchduleView);
      else if (openStage === State.unOpen) PopMgr.Ins.show(i18n("比赛尚未开始"));
      else EliminationArenaModule.Ins.dispatchEvent(Event.jumpToSchduleView, stage);
    });
  }

  override setData(card: Card): void {
    super.setData(card);
    const { labelStage, labelStaus, labelTime, bg } = this.ui;
    const open = EliminationArenaModule.Ins.getPVPOpenTime();
    const { text, color } = STATES[card.openStage];
    labelStage.string = card.stageName;
    bg.source = card.bgSource;
    labelTime.string = open === undefined ? "" : `${dateOf(open + battleTime(card.stage))} 20:00`;
    labelStaus.string = open === undefined ? "" : i18n(text);
    labelStaus.node.color = parseColor(color);
    UIUtils.setGrey(bg.node, card.openStage === State.unOpen);
  }
}

/** The days of the knockout; each leads to its matches. */
@RefClass
export class HighPVPCurBattleScheduleView extends bind(BaseView, { Node: HighPVPCurBattleScheduleItemComp, content: ListView }) {
  override skinName = "highPVP/prefab/highPVPCurBattleScheduleView";

  override updateView(): void {
    const { Node: top, content } = this.ui;
    const current = EliminationArenaModule.Ins.getPVPCurStage();
    const cards = KNOCKOUT_STAGES.map((stage, i): Card => ({
      stage,
      stageName: stage === Stage.FinalStage ? i18n("决赛") : stageTitle(stage),
      bgSource: `highPVP/new_ui/auto/wsdh_img_sc${i + 1}`,
      openStage: this._checkOpen(stage),
      isTop: stage === current,
    }));
    const currentCard = cards.find(({ isTop }) => isTop);
    if (currentCard) top.data = currentCard;
    content.dataProvider = cards.filter((card) => card !== currentCard).sort((a, b) => a.openStage - b.openStage);
  }

  private _checkOpen(stage: Stage): State {
    const open = EliminationArenaModule.Ins.getPVPOpenTime();
    if (open === undefined) return State.openIng;
    const elapsed = TimerManager.Ins.getServerTime() - open - battleTime(stage);
    if (elapsed < 0) return State.unOpen;
    return elapsed <= KNOCKOUT_DAY.end - KNOCKOUT_DAY.start ? State.openIng : State.pass;
  }
}
