import { HangUpCompetitionInspireLO } from "@/config/hangup";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { Alarm, TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { Outcome } from "@/extension/socket/SentRequest";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type {
  ChallengeInfo_HangUpCompetition_S2C as ChallengeInfo, CompetitionInfo_HangUpCompetition_S2C as CompetitionInfo,
  EncounterPrediction_HangUpCompetition_S2C as Prediction, OfflineHangUpCompetitionP_HangUpCompetition_S2C as OfflineReward,
} from "@/proxy/proto/HangUpCompetitionProto";
import { HangUpCompetitionProxy } from "@/proxy/proxy/HangUpCompetitionProxy";
import { type RaceWeek, raceWeek } from "@/rules/race";
import { ownRows } from "@/rules/rows";
import { startOfServerDay, WEEK } from "@/rules/serverZone";
import { battleKind } from "../battle/battleKind";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule } from "../battle/BattleModule";
import { CommonModule } from "../common/CommonModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { EntityDataParser } from "../common/entites/EntityDataParser";
import { isSilenced, Occasions } from "../common/Occasions";
import { openScreen } from "../common/openScreen";
import { openMode } from "../entrance/PveEntranceConfig";
import { HangUpModule } from "../hangup/HangUpModule";
import { CELEBRATION_WAIT, IdleLoop } from "../hangup/IdleLoop";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { TeamFormationModule, TeamFormationModuleEventType } from "../teamFormation/TeamFormationModule";
import { NO_SECTION, RaceBoosts } from "./RaceBoosts";
import {
  TournamentModuleEventType, TournamentStageTimeType as Time, TournamentStageType as Stage,
} from "./TournamentModuleEventType";

export { TournamentModuleEventType, Stage as TournamentStageType, Time as TournamentStageTimeType };

const BATTLE = BattleType.EBattleTypeHangUpCompetition;
/** Seconds to wait after the match's begin and end before asking the server, whose clock may be behind. */
const SERVER_DELAY = 3;
/** How long a late enrolment looks for opponents. */
const SEARCH_SECONDS = 5;

function nextSignUp(now: number, { points: [signUpStart = 0], matchEnd }: RaceWeek): number | undefined {
  if (now <= signUpStart) return signUpStart;
  return now >= matchEnd ? signUpStart + WEEK : undefined;
}

/** Whether the player sees the race's battle. */
const isWatched = (): boolean => UIMgr.Ins.isOpenAndShowed("TournamentView") && !UIMgr.Ins.getTopView(UILayerType.View);

/** The weekly clearing race across servers: enrolment, and the battles that the team fights by itself while the match is on. */
@MVCRegister
export class TournamentModule extends RaceBoosts {
  static get Ins(): TournamentModule {
    return ins(TournamentModule);
  }

  static readonly tournamentSaveDataKey = "tournamentSaveDataKey_Down";
  static readonly popKey = "TournamentPop";

  override readonly moduleId = Feature.HangUpCompetition;
  override readonly isDaily = true;
  readonly battleType = BATTLE;

  override onEnterGame(): void {
    super.onEnterGame();
    JumpMgr.Ins.addModuleJumpConfig(Feature.HangUpCompetition, () => this.jumpToTournamentView());
    this.addListener(TournamentModuleEventType.OpenPopView, this.OpenPopView, this);
    battleKind(BATTLE, {
      name: i18n("锦标赛"),
      viewPrefab: "Tournament/prefabs/views/tournament_pve_view",
      jumpFun: () => this.jumpToTournamentView(),
      openView: () => this.openBattleView(),
      closeView: () => this.dispatchEvent(TournamentModuleEventType.BattleEnd),
      openResultView: (uuid) => this.openResultView(uuid),
      startsItself: true,
    });
    TeamFormationModule.Ins.addListener(TeamFormationModuleEventType.ModuleTeamInfoUpdate, this.onTeamUpdate, this);
    // Handled here, since the player may have left the offer's screen during the ad.
    SDKMgr.Ins.onAdWatched(ADV_FUNTION_NAME.TourName, () => {
      const rewardType = this.adReward;
      if (rewardType) HangUpCompetitionProxy.Ins.WatchAdRequest({ rewardType });
    });
    this.registerRedDots();
    this.awaitNextPhase();
  }

  override askData(): void {
    HangUpCompetitionProxy.Ins.GetHangUpCompetitionInfoRequest();
  }

  jumpToTournamentView(): void {
    UIMgr.Ins.closeAllViewAndPanel();
    openMode(this.isRacing ? "TournamentView" : "TournamentEntranceView");
  }

  // The week

  private readonly phaseAlarm = new Alarm();

  GetTournamentStage(): Stage {
    return raceWeek(TimerManager.Ins.getServerTime(), ownRows)?.phase ?? Stage.endStage;
  }

  /** Returns a time of this week's calendar; undefined without a calendar, and for the next sign-up during this week's race. */
  getStageTime(point: Time): Date | undefined {
    const now = TimerManager.Ins.getServerTime();
    const week = raceWeek(now, ownRows);
    if (!week) return undefined;
    const time = point === Time.nextSignUpTime ? nextSignUp(now, week) : week.points[point];
    return time ? new Date(time * 1000) : undefined;
  }

  /** Start of the very first sign-up. */
  get firstStart(): number {
    return ConfigMgr.getConstJson<number>("HangUpCompetitionFirstStartTime") ?? 0;
  }

  isCompFristStartTime(): boolean {
    return TimerManager.Ins.getServerTime() >= this.firstStart;
  }

  /** Sets an alarm for the next phase of the week. */
  private awaitNextPhase(): void {
    this.phaseAlarm.stop();
    const { phase, end } = raceWeek(TimerManager.Ins.getServerTime(), ownRows) ?? {};
    if (!end) return;
    this.phaseAlarm.set(end + (phase === Stage.readyStage ? SERVER_DELAY : 0), () => {
      if (phase === Stage.matchStage) this.onMatchEnd(end);
      this.tournamentChallenge();
      this.up_TournamentSignUpRed();
      this.dispatchEvent(TournamentModuleEventType.StageInfoUpdate);
      this.awaitNextPhase();
    });
  }

  private onMatchEnd(end: number): void {
    this.closeTournamentBattle();
    // Unclaimed rewards are then sent by mail, so the data changes.
    new Alarm().set(end + SERVER_DELAY, () => {
      if (this.isUnlocked) this.askData();
    });
  }

  // Enrolment

  info: CompetitionInfo | undefined;
  private isSearching = false;
  private readonly searchAlarm = new Alarm();
  private invitedDay = 0;

  /** Whether the player has enrolled this week. */
  get SignUpStage(): boolean {
    return !!this.info?.hadEnrolled;
  }

  private get isEnrolmentOpen(): boolean {
    return [Stage.signUpStage, Stage.matchStage].includes(this.GetTournamentStage());
  }

  /** The stage shown at the entrance: for some seconds after a late enrolment it's `waitStage`. */
  get CurStage(): Stage {
    return this.isSearching ? Stage.waitStage : this.GetTournamentStage();
  }

  /** The match is on, with the player in it. */
  get isRacing(): boolean {
    return this.SignUpStage && !this.isSearching && !this.isMatchingFail && this.GetTournamentStage() === Stage.matchStage;
  }

  /** Whether there was no place left for the player this week. */
  get isMatchingFail(): boolean {
    const saved = UserCacheMgr.Ins.getData<{ endTime: number; isMatchingFail: boolean }>(TournamentModule.tournamentSaveDataKey);
    return !!saved?.isMatchingFail && TimerManager.Ins.getServerTime() * 1000 <= saved.endTime;
  }

  saveTournamentSaveData(isMatchingFail: boolean): void {
    const endTime = this.getStageTime(Time.matchEndTime)?.getTime() ?? 0;
    UserCacheMgr.Ins.saveData(TournamentModule.tournamentSaveDataKey, { endTime, isMatchingFail });
    this.dispatchEvent(TournamentModuleEventType.StageInfoUpdate);
    if (UIMgr.Ins.isOpenAndShowed("TournamentView")) UIMgr.Ins.close("TournamentView");
  }

  updateCompetitionInfo(info: CompetitionInfo | undefined): void {
    this.info = info;
    this.awaitNextPhase();
    if (this.SignUpStage) this.tournamentChallenge();
    else if (!this.isMatchingFail) this.dispatchEvent(TournamentModuleEventType.OpenPopView);
    // After a reconnection this may be the first news of the race's end.
    if (!this.isRacing) this.closeTournamentBattle();
  }

  EnrolRequest(): SentRequest | undefined {
    if (!this.isUnlocked) return undefined;
    if (this.SignUpStage) {
      PopMgr.Ins.show(i18n("已报名"));
      return undefined;
    }
    this.isSearching = this.GetTournamentStage() === Stage.matchStage;
    return HangUpCompetitionProxy.Ins.EnrolRequest().whenEnded((outcome) => {
      if (outcome === Outcome.Timeout || outcome === Outcome.Lost) this.isSearching = false;
    });
  }

  EnrolRResponse(info: CompetitionInfo | undefined, success: boolean): void {
    if (info) this.info = info;
    // There may have been no place left before.
    if (success && this.isMatchingFail) this.saveTournamentSaveData(false);
    this.dispatchEvent(TournamentModuleEventType.UpdateSignUpBtn, success);
    this.up_TournamentSignUpRed();
    this.searchAlarm.stop();
    if (!success) this.isSearching = false;
    if (this.isSearching) this.searchAlarm.set(TimerManager.Ins.now + SEARCH_SECONDS, () => this.onOpponentsFound());
  }

  private onOpponentsFound(): void {
    this.isSearching = false;
    PopMgr.Ins.addMidMsg(i18n("匹配成功"));
    this.tournamentChallenge();
  }

  /** Invites the player while he can still enrol, but only once a day: each new connection calls this. */
  OpenPopView(): void {
    const today = (): number => startOfServerDay(TimerManager.Ins.getServerTime());
    const canInvite = (): boolean =>
      this.isEnrolmentOpen && !this.SignUpStage && !isSilenced(TournamentModule.popKey) && this.invitedDay < today();
    if (!this.isUnlocked || !this.isCompFristStartTime() || !canInvite()) return;
    Occasions.Ins.offer("TournamentPopView", () => {
      if (!canInvite()) return false;
      this.invitedDay = today();
      return true;
    });
  }

  // Battles

  updateChallengeInfo(info: ChallengeInfo, prediction?: Prediction): void {
    const previousSection = this.sectionId;
    this.challengeInfo = info;
    if (this.sectionId !== previousSection) NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.ChallengeLevel, previousSection);
    if (prediction) {
      this.PredictionCurId = prediction.curId ?? 0;
      this.PredictionNextId = prediction.nextId ?? 0;
    }
    this.checkTurret();
    for (const event of ["ChallengeInfoUpdate", "TurretInfoUpdate", "UpdateBtns"] as const) this.notify(event);
    SDKMgr.Ins.SaveOpenContextData();
    this.dispatchEvent(TournamentModuleEventType.StageInfoUpdate);
  }

  /** Begins the battles, unless they are under way. */
  tournamentChallenge(): void {
    if (!this.battleData.uuid) this.challgeBattle();
  }

  /** Begins the battles anew. */
  challgeBattle(): void {
    this.doBattleTimeout();
  }

  /** When the race's screen isn't visible, the battle goes on in the background. */
  private openBattleView(): void {
    if (UIMgr.Ins.isOpenAndShowed("TournamentView")) return this.dispatchEvent(TournamentModuleEventType.BattleStart);
    const runtime = BattleMgr.Ins.getRuntime(BATTLE);
    if (!runtime.isFocus) runtime.setLayer(BattleMgr.Ins.liveRoot, false);
    if (runtime.isLoaded) runtime.start();
    else runtime.startLoadResource(() => runtime.start());
  }

  closeTournamentBattle(): void {
    if (UIMgr.Ins.isOpen("TournamentView")) {
      CommonModule.Ins.switchMainState(Feature.Campaign, true);
      UIMgr.Ins.close("TournamentView");
      openMode("TournamentEntranceView");
    }
    BattleMgr.Ins.endBattle(this.battleData.uuid);
    this.battleData.reset();
    BattleModule.Ins.getRuntime(BATTLE)?.reset();
  }

  InspireRequest(count: number): SentRequest | undefined {
    return this.isUnlocked ? HangUpCompetitionProxy.Ins.InspireRequest({ count }) : undefined;
  }

  // How its idle battles differ from others

  protected get requests(): HangUpCompetitionProxy {
    return HangUpCompetitionProxy.Ins;
  }

  protected get emoji(): number {
    return HangUpModule.Ins.hangupInfo?.emoji ?? 0;
  }

  protected get areBattlesDue(): boolean {
    return this.isRacing && this.isUnlocked;
  }

  /** The race's own team, or the main one if there is none. */
  protected override get team(): IdleLoop["team"] {
    const { heroList } = TeamFormationModule.Ins.getTeamInfoByModuleId(this.moduleId);
    return heroList?.length ? heroList : super.team;
  }

  /** Unlike in other idle battles, a hero's new star counts as a changed team. */
  protected override identityOf(code = 0): number {
    return code;
  }

  protected showBattle(): void {
    BattleMgr.Ins.startBattle(BATTLE);
  }

  /** Opens as soon as the player watches. After a few seconds he has missed it. */
  protected whenWatched(view: string, open: () => void): void {
    let end = TimeMgr.Ins.timestamp + CELEBRATION_WAIT;
    const openInTime = (): void => {
      // It appears once its pictures are loaded, if it still may.
      end += CELEBRATION_WAIT;
      open();
    };
    UIMgr.Ins.openUnasked(view, openInTime, () => TimeMgr.Ins.timestamp < end && isWatched());
  }

  protected celebrate(sectionID: number, _data: object, report: () => void): void {
    if (this.pictureOf(sectionID) && isWatched()) this.showPassedChapter(sectionID, () => this.reportLater(report));
    else report();
  }

  /** A dish only strengthens the team from its next battle on, so the current one is restarted. */
  protected override onTurretChange(): void {
    if (this.torochEnableCode && this.battleData.uuid) this.restartFight();
    else this.sendBattleTorchCmd();
  }

  // The reward for the time offline

  private offline: { s2c: OfflineReward; curSectionID: number } | undefined;

  dealOfflineReward(s2c: OfflineReward): void {
    EntityDataParser.Ins.applyReward(s2c.clientReward);
    if (!s2c.clientReward || !s2c.sectionId) return;
    this.reBattle();
    this.offline = { s2c, curSectionID: this.sectionId };
  }

  showOfflineRewardView(): void {
    const { offline } = this;
    this.offline = undefined;
    if (offline) openScreen("HangupBattleOfflineRewardView", { ...offline, curSectionID: offline.curSectionID || this.sectionId });
  }

  // Red dots

  private registerRedDots(): void {
    const { Tournament, TournamentEntrance, TournamentInsprie, TournamentReward } = NoticeType;
    NoticeMgr.Ins.setChildType(Tournament, [TournamentEntrance, TournamentInsprie, TournamentReward]);
    NoticeMgr.Ins.registerCB(TournamentEntrance, this.checkTournamentRed, this, this.moduleId);
    NoticeMgr.Ins.registerCB(TournamentInsprie, this.checkInsprieRed, this, this.moduleId);
    NoticeMgr.Ins.registerCB(TournamentReward, this.tournamentRewardRed, this, this.moduleId);
  }

  checkTournamentRed(): boolean {
    return this.isCompFristStartTime() && this.isEnrolmentOpen && !this.isMatchingFail && !this.SignUpStage;
  }

  checkInsprieRed(): boolean {
    const nextLevel = HangUpCompetitionInspireLO.get((this.InspireInfo.level ?? 0) + 1);
    return this.isRacing && this.isCompFristStartTime() && !!nextLevel && EntityDataLoader.Ins.checkEnough(nextLevel.costs.slice(0, 1));
  }

  tournamentRewardRed(): boolean {
    return this.isCompFristStartTime() && this.getMinCanProxyId() !== NO_SECTION;
  }

  up_TournamentSignUpRed(): void {
    NoticeMgr.Ins.updateNotice(NoticeType.TournamentEntrance);
  }

  up_TournamentRewardRed(): void {
    NoticeMgr.Ins.updateNotice(NoticeType.TournamentReward);
  }

  up_TournamentInsprieRed(): void {
    NoticeMgr.Ins.updateNotice(NoticeType.TournamentInsprie);
  }
}

IdleLoop.register(BATTLE, () => TournamentModule.Ins);
