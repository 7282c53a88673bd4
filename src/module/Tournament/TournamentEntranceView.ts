import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { RoleSpine, ROLE_ACTION } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { DAY } from "@/rules/serverZone";
import { BattleModule, BattleModuleEventType } from "../battle/BattleModule";
import { CommonModule } from "../common/CommonModule";
import { openScreen } from "../common/openScreen";
import { openMode } from "../entrance/PveEntranceConfig";
import { RankModule } from "../rank/RankModule";
import { SummonerUtils } from "../summoner/SummonerUtils";
import {
  TournamentModule, TournamentModuleEventType, TournamentStageTimeType as Time, TournamentStageType as Stage,
} from "./TournamentModule";

const COLORS = { teal: 0x5bffee, green: 0x71ff5e, purple: 0xfd5eff };
/** Name, colour, countdown caption and end time of each stage. */
const STAGES: Readonly<Record<Stage, readonly [word: string, colour: number, caption: string, until?: Time]>> = {
  [Stage.signUpStage]: ["报名中", COLORS.teal, "剩余报名时间：", Time.signUp_EndTime],
  [Stage.readyStage]: ["等待比赛", COLORS.teal, "锦标赛开始倒计时：", Time.matchBeginTime],
  [Stage.matchStage]: ["进行中", COLORS.green, "锦标赛结束倒计时：", Time.matchEndTime],
  [Stage.endStage]: ["等待比赛", COLORS.green, "下次比赛报名倒计时：", Time.nextSignUpTime],
  [Stage.waitStage]: ["匹配中", COLORS.purple, "正在寻找对手"],
};
const SECONDS = { nextDot: 0.3, nextEnrolment: 5 };
const DOTS = 3;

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
    if (TournamentModule.Ins.GetTournamentStage() === Stage.matchStage) return void (lb_place.node.active = false);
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
      enterBtn.node.active = lb_registered.node.active = false;
      return;
    }
    const [word, colour, caption, until] = STAGES[race.CurStage];
    const time = until === undefined ? undefined : race.getStageTime(until);
    midLb2.string = i18n(word) + ".".repeat(this.dots);
    midLb2.node.color = colour;
    timePreLb.string = i18n(caption);
    timeLbuse.string = time ? timeText(time.getTime() / 1000 - now) : "";
    this.UpEnterBtn();
  }

  private UpEnterBtn(): void {
    const { enterBtn, lb_registered } = this.ui;
    const { SignUpStage, isMatchingFail } = TournamentModule.Ins;
    const stage = TournamentModule.Ins.GetTournamentStage();
    const isOver = stage === Stage.endStage;
    const isShut = stage === Stage.matchStage && isMatchingFail;
    const isOn = [Stage.signUpStage, Stage.matchStage].includes(stage);
    enterBtn.node.active = isOn && !SignUpStage && !isShut;
    lb_registered.node.active = isOver || isShut || (isOn && SignUpStage);
    lb_registered.string = i18n(isShut ? "无法参赛" : isOver ? "已结束" : "已报名");
  }

  private enterFun(): SentRequest | undefined {
    const now = TimerManager.Ins.getServerTime();
    if (now - this.enrolledAt <= SECONDS.nextEnrolment) return void PopMgr.Ins.show(i18n("操作频繁"));
    this.enrolledAt = now;
    return TournamentModule.Ins.EnrolRequest();
  }

  /** A late enrolment still searches for rivals; the module announces the result. */
  private EnterBtnRep(_event: number, [isDone]: [boolean]): void {
    const isSearch = TournamentModule.Ins.CurStage === Stage.waitStage;
    if (!isDone) PopMgr.Ins.addMidMsg(i18n(isSearch ? "匹配失败" : "报名失败"));
    else if (!isSearch) PopMgr.Ins.addMidMsg(i18n("报名成功"));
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
