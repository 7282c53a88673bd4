import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { RoleSpine, ROLE_ACTION } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { DAY } from "@/rules/serverZone";
import { BattleModule, BattleModuleEventType } from "../battle/BattleModule";
import { CommonModule } from "../common/CommonModule";
import { isUnderWay, requestOnce } from "../common/once";
import { openScreen } from "../common/openScreen";
import { openMode } from "../entrance/PveEntranceConfig";
import { RankModule } from "../rank/RankModule";
import { SummonerUtils } from "../summoner/SummonerUtils";
import {
  TournamentModule, TournamentModuleEventType, TournamentStageTimeType as Time, TournamentStageType as Stage,
} from "./TournamentModule";

const COLORS = { teal: 0x5bffee, green: 0x71ff5e, purple: 0xfd5eff };
/** Each stage's name and its colour, and the countdown to its end. */
const STAGES: Readonly<Record<Stage, { name: string; color: number; caption: string; until?: Time }>> = {
  [Stage.signUpStage]: { name: "报名中", color: COLORS.teal, caption: "剩余报名时间：", until: Time.signUp_EndTime },
  [Stage.readyStage]: { name: "等待比赛", color: COLORS.teal, caption: "锦标赛开始倒计时：", until: Time.matchBeginTime },
  [Stage.matchStage]: { name: "进行中", color: COLORS.green, caption: "锦标赛结束倒计时：", until: Time.matchEndTime },
  [Stage.endStage]: { name: "等待比赛", color: COLORS.green, caption: "下次比赛报名倒计时：", until: Time.nextSignUpTime },
  [Stage.waitStage]: { name: "匹配中", color: COLORS.purple, caption: "正在寻找对手" },
};
const SECONDS = { nextDot: 0.3, nextEnrolment: 5 };
const DOTS = 3;
/** Key of the enrolment under way. */
const ENROLMENT = "enrol";

const timeText = (seconds: number): string =>
  seconds > DAY ? TimerManager.Ins.getFormatBySecond2(seconds) : TimerManager.Ins.getFormatBySecond1(Math.max(seconds, 0));

/** The screen where players enrol for the week's race and wait for it. */
@RefClass
export class TournamentEntranceView extends bind(BaseView, {
  btn_close: GameButton,
  rankBtn: GameButton,
  rewardBtn: GameButton,
  trainer: RoleSpine,
  midLb2: GameLabel,
  timePreLb: GameLabel,
  timeLbuse: GameLabel,
  enterBtn: CommonButtonComponent,
  lb_registered: GameLabel,
  lb_place: GameLabel,
}) {
  override skinName = "Tournament/prefabs/views/TournamentEntranceView";
  override isOpaque = true;
  private dots = 0;
  private enrolledAt = -SECONDS.nextEnrolment;

  override addEvents(): void {
    const { ui } = this;
    this.onPress(ui.btn_close, this.closeFun);
    // A tap before the answer is told to wait.
    ui.enterBtn.awaitsReplies = false;
    this.onPress(ui.enterBtn, this.enterFun);
    this.onPress(ui.rankBtn, () => openScreen("CommonRankAndRewardPanel", { configName: "TournamentRank" }));
    this.onPress(ui.rewardBtn, () => openScreen("CommonRankAndRewardPanel", { configName: "TournamentReward" }));
    this.listen(TournamentModule.Ins, TournamentModuleEventType.UpdateSignUpBtn, this.EnterBtnRep);
    this.listen(BattleModule.Ins, BattleModuleEventType.ReceiveNewBattle, this._onReceiveNewBattleHandler);
    this.listen(TournamentModule.Ins, TournamentModuleEventType.StageInfoUpdate, this.showPlace);
    this.every(SECONDS.nextDot, () => {
      this.dots = (this.dots + 1) % DOTS;
      this.update_view();
    });
  }

  override updateView(): void {
    this.ui.trainer.source = SummonerUtils.getSummonerSkinPath();
    this.ui.trainer.playAction(ROLE_ACTION.DJ);
    this.showPlace();
    this.update_view();
  }

  /** Between two matches, shows the player's place in the last one. */
  private showPlace(): void {
    const { lb_place } = this.ui;
    if (TournamentModule.Ins.GetTournamentStage() === Stage.matchStage) {
      lb_place.node.active = false;
      return;
    }
    RankModule.Ins.getRankList(RankType.RankingTypeHangUpCompetition, undefined, 0, ({ selfRank }) => {
      lb_place.node.active = !!selfRank?.rank;
      lb_place.string = i18n`上次比赛：第${selfRank?.rank ?? 0}名`;
    });
  }

  private update_view(): void {
    const { midLb2, timePreLb, timeLbuse, enterBtn, lb_registered } = this.ui;
    const race = TournamentModule.Ins;
    const now = TimerManager.Ins.getServerTime();
    if (!race.isCompFristStartTime()) {
      midLb2.string = i18n("尚未开启");
      timePreLb.string = i18n("报名开始倒计时：");
      timeLbuse.string = timeText(race.firstStart - now);
      enterBtn.node.active = false;
      lb_registered.node.active = false;
      return;
    }
    const { name, color, caption, until } = STAGES[race.CurStage];
    const end = until === undefined ? undefined : race.getStageTime(until);
    midLb2.string = i18n(name) + ".".repeat(this.dots);
    midLb2.node.color = color;
    timePreLb.string = i18n(caption);
    timeLbuse.string = end ? timeText(end.getTime() / 1000 - now) : "";
    this.UpEnterBtn();
  }

  private UpEnterBtn(): void {
    const { enterBtn, lb_registered } = this.ui;
    const { SignUpStage, isMatchingFail } = TournamentModule.Ins;
    const stage = TournamentModule.Ins.GetTournamentStage();
    const isOver = stage === Stage.endStage;
    const isExcluded = stage === Stage.matchStage && isMatchingFail;
    const isEnrolmentOpen = [Stage.signUpStage, Stage.matchStage].includes(stage);
    enterBtn.node.active = isEnrolmentOpen && !SignUpStage && !isExcluded;
    lb_registered.node.active = isOver || isExcluded || (isEnrolmentOpen && SignUpStage);
    if (isExcluded) lb_registered.string = i18n("无法参赛");
    else lb_registered.string = i18n(isOver ? "已结束" : "已报名");
  }

  private enterFun(): void {
    const now = TimerManager.Ins.getServerTime();
    if (now - this.enrolledAt <= SECONDS.nextEnrolment || isUnderWay(ENROLMENT)) return PopMgr.Ins.show(i18n("操作频繁"));
    this.enrolledAt = now;
    requestOnce(ENROLMENT, () => TournamentModule.Ins.EnrolRequest());
  }

  /** A late enrolment still searches for rivals; the module announces the result. */
  private EnterBtnRep(_event: number, [isSuccessful]: [boolean]): void {
    const isSearching = TournamentModule.Ins.CurStage === Stage.waitStage;
    if (!isSuccessful) PopMgr.Ins.addMidMsg(i18n(isSearching ? "匹配失败" : "报名失败"));
    else if (!isSearching) PopMgr.Ins.addMidMsg(i18n("报名成功"));
    this.UpEnterBtn();
  }

  /** Opens the race for players who are waiting here when it begins. */
  private _onReceiveNewBattleHandler(_event: number, [uuid]: [string]): void {
    if (BattleModule.Ins.getBattleByUUID(uuid)?.battleType === BattleType.EBattleTypeHangUpCompetition) openMode("TournamentView");
  }

  private closeFun(): void {
    CommonModule.Ins.switchMainState(Feature.Campaign, true);
    this.close();
  }
}
