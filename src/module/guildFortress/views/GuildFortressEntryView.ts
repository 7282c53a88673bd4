import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { tabPages } from "@/component/ui/tabPages";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { ProgressBar } from "@/engine/components/ProgressBar";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import {
  EActivityState_GuildFortress_Enum as Stage, type RoundInfo_GuildFortress_S2C as RoundInfo,
  type StateInfo_GuildFortress_S2C as StageInfo,
} from "@/proxy/proto/GuildFortressProto";
import { GuildFortressProxy } from "@/proxy/proxy/GuildFortressProxy";
import { GuildFortressFightType as FightType, GuildFortressState as Phase } from "@/rules/guildFortress/phases";
import { openScreen } from "../../common/openScreen";
import { GuildModule } from "../../guild/GuildModule";
import { GuildBasePanel } from "../../guild/guildScreens";
import { GuildFortressCountDownComp } from "../components/GuildFortressCountDownComp";
import { getRoundRankConfig } from "../FortressRanks";
import { GuildFortressModule, GuildFortressModuleEventType as Event } from "../GuildFortressModule";
import { GuildFortressUtil } from "../GuildFortressUtil";
import type { ProgressItem } from "../items/GuildFortressEntryViewProgressItem";

const { Close, Register, WaitMatch, MatchWatch, FightWatch, FightProtect, FightNormal, FightEnd } = Phase;
const BATTLE_PHASES = [FightWatch, FightProtect, FightNormal];

/** The season's rounds, with information and buttons for the selected one. */
@RefClass
export class GuildFortressEntryView extends bind(GuildBasePanel, {
  warName: GameLabel, timeProgressBar: ProgressBar, progressList: ListView, progressPreviewBtn: GameButton, rewardPreviewBtn: GameButton,
  monthRewardPreviewBtn: GameButton,
  closeGp: Node, closeTxt: GameLabel, registerGp: Node, waitMatchGp: Node, matchGp: Node, rankGp: Node, monthGp: Node,
  condition1Txt: GameLabel, condition2Txt: GameLabel, condition3Txt: GameLabel, condition1Done: Node, condition2Done: Node,
  condition3Done: Node,
  guildList: ScrollerListComponent, matchFailTipsGp: Node, matchFailTips: GameLabel, monthGuildList: ScrollerListComponent,
  monthFightNotOpenGp: Node,
  rankTabBar: TabBarComponent, rankList: ViewStackComponent, rankFailTipsGp: Node, nextTxt: GameLabel,
  countDownGp: Node, countDownTips: GameLabel, countDownTime: GuildFortressCountDownComp, confirmBtn: CommonButtonComponent,
  autoCheckInGp: Node, autoCheckInBtn: GameButton, autoCheckStateImg: Node,
}) {
  override skinName = "guildFortress/prefabs/guildFortressEntryView";
  private readonly module = GuildFortressModule.Ins;
  private gameId = -1;
  private fightType = FightType.None;
  private hasAskedMonth = false;
  /** Round whose rankings are shown. */
  private boardRound: number | undefined;
  private boards: ReturnType<typeof getRoundRankConfig> = [];
  /** Id of the battlefield of the shown rankings. */
  private boardField = 0;

  override addEvents(): void {
    const { ui, module } = this;
    this.onPick(ui.progressList, ({ roundInfo }: ProgressItem) =>
      this.selectRound(roundInfo.gameId ?? 0, roundInfo.isMonth ? FightType.Month : FightType.Week),
    );
    this.onPress(ui.progressPreviewBtn, () => openScreen("GuildFortressProgressPreviewView"));
    this.onPress(ui.rewardPreviewBtn, () => openScreen("CommonRankAndRewardPanel", { configName: "GuildFortressRankReward" }));
    this.onPress(ui.monthRewardPreviewBtn, () => openScreen("CommonRankAndRewardPanel", { configName: "GuildFortressMonthRankReward" }));
    this.onPress(ui.confirmBtn, this.confirm);
    this.onPress(ui.autoCheckInBtn, () => {
      if (module.checkRegisterPermission()) GuildFortressProxy.Ins.SetAutoCheckInRequest({ set: !module.autoCheckInState });
      else PopMgr.Ins.show(i18n("仅盟主或副盟主可以勾选自动报名"));
    });
    this.listen(module, [Event.GameStateChange, Event.RoundInfoUpdate], () => {
      // The panel may have opened before the rounds were known.
      if (this.gameId || !module.curGameId) this.drawAll();
      else this.selectRound(module.curGameId, module.curFightType);
    });
    this.listen(
      module,
      [
        Event.WarFieldIdUpdate, Event.GuildRegisterChange, Event.PlayerRegisterChange, Event.RegisterGuildListUpdate,
        Event.WarOpenStateUpdate,
      ],
      this.drawState,
    );
    this.listen(module, Event.AutoCheckInStateUpdate, this.drawAuto);
    this.listen(module, Event.GuildFortressRankDataReturn, (_event, [gameId, rankType, { warfieldId = 0, ranks }]) => {
      if (gameId !== this.gameId || rankType !== this.boards[ui.rankTabBar.currentIndex]?.data.rankType) return;
      this.boardField = warfieldId;
      this.drawName();
      this.showBoards(!!ranks?.length);
    });
  }

  override updateView(): void {
    this.hasAskedMonth = false;
    this.gameId = -1;
    this.boardRound = undefined;
    this.ui.rankTabBar.currentIndex = 0;
    this.module.getCurGameCheckInInfo();
    this.selectRound(this.module.curGameId, this.module.curFightType);
  }

  private selectRound(gameId: number, fightType: FightType): void {
    if (gameId === this.gameId) return;
    this.gameId = gameId;
    this.fightType = fightType;
    this.boardField = 0;
    // The monthly war's guilds have to be known before its rankings.
    if (!this.hasAskedMonth && fightType === FightType.Month && !this.module.isMonth) {
      this.hasAskedMonth = true;
      GuildFortressProxy.Ins.CheckInInfoRequest({ isMonth: true }, [FightType.Month]);
    }
    this.drawAll();
  }

  private get phase(): Phase {
    return this.module.gameStateInfo.state;
  }

  private get isToday(): boolean {
    return this.gameId === this.module.curGameId;
  }

  private get rounds(): RoundInfo[] {
    return [...(this.module.warRoundInfo?.roundInfos ?? [])].sort((a, b) => (a.gameId ?? 0) - (b.gameId ?? 0));
  }

  private drawAll(): void {
    const { ui, module } = this;
    const { curGameId } = module;
    const { rounds } = this;
    ui.progressList.dataProvider = rounds.map(
      (roundInfo): ProgressItem => ({ roundInfo, isCur: roundInfo.gameId === this.gameId, curGameId }),
    );
    const passed = Math.max(curGameId - (rounds[0]?.gameId ?? 0), 0);
    const steps = rounds.length - 1;
    ui.timeProgressBar.progress = steps > 0 ? passed / steps : 1;
    if (steps > 0) ui.progressList.content.spacingX = ui.timeProgressBar.totalLength / steps - ui.progressList.itemWidth;
    const isOver = this.gameId < curGameId || (this.isToday && this.phase === FightEnd);
    ui.rankGp.active = isOver;
    const boardRound = isOver ? this.gameId : undefined;
    // Updates of the same round don't change the selected ranking.
    if (boardRound !== undefined && boardRound !== this.boardRound) {
      this.showBoards(true);
      this.boards = getRoundRankConfig(boardRound, this.fightType === FightType.Month);
      // Keeps the tab that was selected for the previous round.
      tabPages(ui.rankTabBar, ui.rankList, this.boards, ui.rankTabBar.currentIndex);
    }
    this.boardRound = boardRound;
    this.drawState();
    this.drawAuto();
  }

  /** Shows the rankings, or a message that nobody has fought. */
  private showBoards(hasRanks: boolean): void {
    const { rankTabBar, rankList, rankFailTipsGp } = this.ui;
    rankTabBar.node.active = rankList.node.active = hasRanks;
    rankFailTipsGp.active = !hasRanks;
  }

  private drawName(): void {
    let fieldId = this.boardField;
    if (this.isToday) fieldId = this.phase >= MatchWatch ? this.module.warFieldId : 0;
    this.ui.warName.string = GuildFortressUtil.fieldName(fieldId, this.module);
  }

  /** Shows the state of the selected round. */
  private drawState(): void {
    const { ui, module, phase, isToday } = this;
    const isMonth = this.fightType === FightType.Month;
    const isWeek = isToday && !isMonth;
    this.drawName();
    ui.closeGp.active = this.gameId > module.curGameId && !isMonth;
    if (ui.closeGp.active) {
      const signUpDt = this.startOf(Stage.Match, this.dayOf(this.gameId));
      ui.closeTxt.string = i18n`${TimerManager.Ins.format(signUpDt, "M.d h:mm")}开始报名`;
    }
    ui.registerGp.active = isWeek && [Close, Register].includes(phase);
    ui.waitMatchGp.active = isWeek && phase === WaitMatch;
    ui.matchGp.active = isWeek && [MatchWatch, ...BATTLE_PHASES].includes(phase);
    ui.monthGp.active = isMonth && !ui.rankGp.active;
    const { nextDay } = this;
    ui.nextTxt.node.active = isToday && !!nextDay;
    if (nextDay) ui.nextTxt.string = i18n`下一场战斗：${TimerManager.Ins.format(this.startOf(Stage.Fight, nextDay), "M.d h:mm")}`;
    if (ui.registerGp.active) this.drawConditions();
    const rows = (guilds: typeof module.monthRegisterGuildList) => [...guilds].map((guildInfo) => ({ guildInfo }));
    if (ui.matchGp.active) {
      ui.matchFailTipsGp.active = !module.warFieldId;
      ui.matchFailTips.string = this.exclusionText;
      ui.guildList.replaceAll(module.warFieldId ? rows(module.curFightRegisterGuildList) : []);
    }
    if (ui.monthGp.active) {
      ui.monthFightNotOpenGp.active = !this.isMonthOpen;
      ui.monthGuildList.replaceAll(this.isMonthOpen ? rows(module.monthRegisterGuildList) : []);
    }
    this.drawCountDown();
    this.drawButton();
  }

  /** A stage of today's round. */
  private stageInfo(stage: Stage): StageInfo | undefined {
    return [...(this.module.warRoundInfo?.stateInfos ?? [])].find(({ state }) => state === (stage as number));
  }

  /** Returns the midnight at which a round's first day begins. */
  private dayOf(round: number): number {
    return this.rounds.find(({ gameId }) => gameId === round)?.startZeroTime ?? 0;
  }

  /** Start of the next round's first day. After a season's last round, the distance between its last two rounds is used. */
  private get nextDay(): number {
    const { rounds, module: { curGameId } } = this;
    const nextRound = rounds.find(({ gameId = 0 }) => gameId > curGameId);
    if (nextRound?.startZeroTime !== undefined) return nextRound.startZeroTime;
    const [secondToLast = 0, last = 0] = rounds.slice(-2).map(({ startZeroTime }) => startZeroTime);
    return last ? last + (last - secondToLast) : 0;
  }

  /** Returns the start of a stage on another round's first day, which has the same time of day as today's. */
  private startOf(stage: Stage, day: number): number {
    return (this.stageInfo(stage)?.startDt ?? 0) - this.dayOf(this.module.curGameId) + day;
  }

  private get isMonthOpen(): boolean {
    return !this.module.isMonth || !!this.module.checkInInfoDic.get(FightType.Month)?.isOpenWarZone;
  }

  /** Text on why the guild has no battlefield. */
  private get exclusionText(): string {
    const { isGuildRegister, warOpen } = this.module;
    if (!isGuildRegister) return i18n("您所在联盟未报名本场比赛");
    return warOpen ? i18n("您所在联盟未入围本场比赛，请下场再来") : i18n("报名联盟数不足，本场比赛未开启");
  }

  private drawConditions(): void {
    const { ui, module } = this;
    const { memberCount, playerGuildDetail: detail } = GuildModule.Ins;
    const short = (value: number): string => NumberFormatUtils.formatNumStyle1(value);
    const power = detail?.guild?.fightCap ?? 0;
    const signs = detail?.weekDevotes ?? 0;
    ui.condition1Txt.string = i18n`联盟人数（${memberCount}/${module.registerMemberNeed}）`;
    ui.condition2Txt.string = i18n`联盟总战力（${short(power)}/${short(module.registerFightNeed)}）`;
    ui.condition3Txt.string = i18n`联盟当周累计签到次数（${signs}/${module.registerSignNeed}）`;
    ui.condition1Done.active = memberCount >= module.registerMemberNeed;
    ui.condition2Done.active = power >= module.registerFightNeed;
    ui.condition3Done.active = signs >= module.registerSignNeed;
  }

  private drawCountDown(): void {
    const { ui, module, phase } = this;
    const untilNextPhase = GuildFortressUtil.getSurplusTime(module.gameStateInfo.serverEndDt);
    const untilFightEnd = GuildFortressUtil.getSurplusTime(this.stageInfo(Stage.Fight)?.endDt ?? 0);
    const countDowns: Partial<Record<Phase, { text: string; seconds: number }>> = {
      [Close]: { text: i18n("距离报名开始还有："), seconds: untilNextPhase },
      [Register]: { text: i18n("距离报名结束还有："), seconds: untilNextPhase },
      [WaitMatch]: { text: i18n("距离匹配结束还有："), seconds: untilNextPhase },
      [MatchWatch]: { text: i18n("距离比赛开始还有："), seconds: untilNextPhase + module.watchFightTime },
      [FightWatch]: { text: i18n("距离比赛开始还有："), seconds: untilNextPhase },
      [FightProtect]: { text: i18n("距离比赛结束还有："), seconds: untilFightEnd },
      [FightNormal]: { text: i18n("距离比赛结束还有："), seconds: untilFightEnd },
    };
    const countDown = this.isToday && (phase < MatchWatch || this.isMonthOpen) ? countDowns[phase] : undefined;
    ui.countDownGp.active = !!countDown;
    if (!countDown) return;
    ui.countDownTips.string = countDown.text;
    ui.countDownTime.startCountDown(countDown.seconds);
  }

  private drawButton(): void {
    const { module, phase } = this;
    const { confirmBtn } = this.ui;
    const isRegistering = phase === Register;
    // The monthly war has no sign-up. The button only appears if the guild is in it.
    const showsSignUp = isRegistering && (!module.isMonth || module.isGuildRegister);
    const showsEntry = phase >= MatchWatch && phase < FightEnd && this.isMonthOpen;
    confirmBtn.node.active = this.isToday && (showsSignUp || showsEntry);
    if (isRegistering) {
      confirmBtn.string = module.isGuildRegister ? i18n("已报名") : i18n("报名");
      confirmBtn.color = module.isGuildRegister ? BTN_COLOR.GRAY : BTN_COLOR.YELLOW;
    } else {
      const canEnter = BATTLE_PHASES.includes(phase) && !!module.warFieldId && module.isPlayerRegister;
      confirmBtn.string = i18n("进入战场");
      confirmBtn.color = canEnter ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
    }
  }

  private confirm(): void {
    const { module, phase } = this;
    const say = (text: string): void => PopMgr.Ins.show(text);
    if (phase === Register) {
      if (module.isGuildRegister) say(i18n("您所在的联盟已经报名"));
      else if (!module.checkRegisterPermission()) say(i18n("仅盟主或副盟主可以代表联盟报名"));
      else if (!module.checkRegisterCondition()) say(i18n("您所在联盟当前未满足报名条件"));
      else GuildFortressProxy.Ins.CheckInRequest();
    } else if (phase === MatchWatch) say(i18n`比赛开启前${Math.floor(module.watchFightTime / 60)}分钟可以进入战场，请稍后再来`);
    else if (!BATTLE_PHASES.includes(phase)) return;
    else if (!module.warFieldId) say(this.exclusionText);
    else if (!module.isPlayerRegister) say(i18n("您未参加当周比赛，请下周再来"));
    else {
      this.close();
      openScreen("GuildFortressMainView");
    }
  }

  /** Offers automatic sign-up until some minutes before the sign-up ends. */
  private drawAuto(): void {
    const { ui, module, phase } = this;
    const offerEndDt = module.gameStateInfo.serverEndDt - ConfigMgr.getConstValue("GuildFortressAutoCheckInLimit");
    const remainingSeconds = offerEndDt - TimerManager.Ins.getServerTime();
    const isOffered = phase === Close || (phase === Register && remainingSeconds > 0);
    ui.autoCheckInGp.active = !module.isMonth && this.isToday && isOffered;
    ui.autoCheckStateImg.active = module.autoCheckInState;
    if (phase === Register && ui.autoCheckInGp.active) this.after(remainingSeconds, this.drawAuto);
  }
}
