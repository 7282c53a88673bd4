import { HangUpChapterLO, HangUpLO } from "@/config/hangup";
import { ADV_FUNTION_NAME, ON_SHOW_DATA_TYPE } from "@/core/constant/ClientEnum";
import { type LoginData } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr, unlockPorts } from "@/core/manager/UnlockMgr";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { recordPorts } from "@/core/nodeRecord/recordEvents";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { firstTime } from "@/extension/basecore/firstTime";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { ExclusiveGroup, MutuallyExclusiveViewOrder } from "@/extension/view/ViewEnums";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature, UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import {
  type ChallengeInfo_HangUpSystem_S2C, type DealOfflineHangUpR_HangUpSystem_S2C, type HangUpInfo_HangUpSystem_S2C,
} from "@/proxy/proto/HangUpSystemProto";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { type Progress, unlockTypesBy } from "@/rules/unlocks";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule } from "../battle/BattleModule";
import { BattleModuleConfig } from "../battle/vos/BattleModuleConfig";
import { CommonModule } from "../common/CommonModule";
import { EntityDataParser } from "../common/entites/EntityDataParser";
import { isBossFought, isHomeBusy, isHomeCovered, isRestless, PopUp, whenHome } from "../common/homecoming";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { tapBonus } from "../summoner/SummonerModule";
import { FightPause } from "./FightPause";
import { HangUpModuleEventType } from "./HangUpModuleEventType";
import { IdleFaces } from "./IdleFaces";
import { IdleLoop } from "./IdleLoop";
import { HangUpBattleType } from "./idleRounds";
import type { OfflineReport } from "./offline/HangupBattleOfflineRewardView";
import { joinReports } from "./offline/joinReports";
import type { StageResult } from "./result/HangupBattleResultView";

export { HangUpModuleEventType };

const BATTLE = BattleType.EBattleTypeHangUpSystem;

class HangupCacheVo {
  /** The last chapter boss beaten on this device. */
  passSectionID = 0;
}

/** Returns the background of a section's chapter. */
function backgroundOf(sectionId: number): string {
  const { background = "" } = HangUpChapterLO.get(HangUpLO.get(sectionId)?.chapterID ?? 1) ?? {};
  return ResPathUtils.getShuzhiPath(background);
}

const jumpToHangUpView = (): void => CommonModule.Ins.jumpToMenu(Feature.Risk);
const jumpToHangUpOffLineRewardView = (): void => openScreen("HangupOfflineRewardView");
const jumpToRankView = (): void => openScreen("CommonRankAndRewardPanel", { configName: "GuajiRankView" });

/** The idle stages: one short battle after the other, whatever else the player does. */
@MVCRegister
export class HangUpModule extends IdleFaces {
  static get Ins(): HangUpModule {
    return ins(HangUpModule);
  }

  declare readonly events: Carries<HangUpModuleEventType, { [HangUpModuleEventType.CollectCoin]: [isOpen: number, amount?: number] }>;

  readonly battleType = BATTLE;
  readonly eventTypes = HangUpModuleEventType;
  /** Developer option: battles are repeated instead of reported. */
  debugReplay = false;
  viewOnForce = false;
  private readonly pause = new FightPause(() => this.sectionId);
  /** Section of the last defeated boss. */
  private beatenBossSection = 0;
  /** Shows the victory over that boss. */
  private victory = (): void => {};
  /** Begins its celebration, unless that has begun. */
  private beginCelebration = (): void => {};
  /** What the team has done offline, until that is shown. */
  private offlineReport: OfflineReport | undefined;

  protected get requests(): HangUpSystemProxy {
    return HangUpSystemProxy.Ins;
  }

  protected readonly areBattlesDue = true;
  protected readonly whenWatched = whenHome;

  override onLoginData({ challengeInfo }: LoginData): void {
    if (challengeInfo) this.updateChallengeInfo(challengeInfo);
  }

  override onEnterGame(): void {
    super.onEnterGame();
    for (const id of [Feature.HangUpSystem, Feature.HangUpSystemTurret]) JumpMgr.Ins.addModuleJumpConfig(id, jumpToHangUpView);
    JumpMgr.Ins.addModuleJumpConfig(Feature.HangUpSystemEarn, jumpToHangUpOffLineRewardView);
    JumpMgr.Ins.addModuleJumpConfig(Feature.Ranking, jumpToRankView);
    NoticeMgr.Ins.registerCB(NoticeType.HangupAchievementRewards, this.checkHangupAchievementRewards, this);
    this.configureBattles();
    this.orderCelebrations();
    SDKMgr.Ins.onAdWatched(ADV_FUNTION_NAME.HangupReward, () => this._advPlayFinish());
    PlayerModule.Ins.addListener(PlayerModuleEventType.LevelUp, () => this.checkOpened("level"));
    PlayerModule.Ins.addListener(PlayerModuleEventType.VipLevelUpdate, () => this.checkOpened("vipLevel"));
    PlayerModule.Ins.addListener(PlayerModuleEventType.RoleSectionUpdate, () => this.checkOpened("roleSection"));
  }

  private configureBattles(): void {
    const config = new BattleModuleConfig();
    config.openView = () => this.dispatchEvent(HangUpModuleEventType.BattleStart);
    config.closeView = () => {};
    config.openResultView = (uuid) => this.openResultView(uuid);
    BattleModule.Ins.setConfig(BATTLE, config);
  }

  private orderCelebrations(): void {
    const { Group1, Chapter } = ExclusiveGroup;
    UIMgr.Ins.addMutuallyExclusive(
      Group1, ["HangupBattleOfflineRewardView"], MutuallyExclusiveViewOrder.HangupBattleOfflineRewardView,
    );
    for (const name of ["HangupBattleResultView", "HangupSectionPassView"] as const) {
      UIMgr.Ins.addMutuallyExclusive(Chapter, [name], MutuallyExclusiveViewOrder[name]);
    }
  }

  /** Announces features that the player's progress may have opened, and updates the buttons. */
  checkOpened(changed: keyof Progress): void {
    CommonModule.Ins.updateWaitShowModuleByType(unlockTypesBy(changed));
    this.dispatchEvent(HangUpModuleEventType.UpdateBtns);
  }

  override askData(): void {
    HangUpSystemProxy.Ins.GetHangUpInfoRequest();
    HangUpSystemProxy.Ins.DealOfflineHangUpRequest();
    // After a lost connection, the battle may still be running.
    if (!this.battleData.uuid) this.challenge();
  }

  /** Friends' help and watched advertisements are reset daily. */
  override onUpdateData(newDay: boolean): void {
    super.onUpdateData(newDay);
    if (newDay) HangUpSystemProxy.Ins.GetHangUpInfoRequest();
  }

  // The stage

  /** Background of the current chapter. */
  get background(): string {
    return backgroundOf(this.sectionId);
  }

  /** The same for a story. A boss whose victory is still to be shown has fallen in the chapter before. */
  get storyBackground(): string {
    return backgroundOf(this.isVictoryWaiting ? this.beatenBossSection : this.sectionId);
  }

  private get isVictoryWaiting(): boolean {
    return UIMgr.Ins.willOpen("HangupBattleResultView");
  }

  /** The last stage that is won. */
  get wonSection(): number {
    return Math.max(this.sectionId - 1, this.beatenBossSection);
  }

  updateChallengeInfo(info: ChallengeInfo_HangUpSystem_S2C): void {
    if (SocketMgr.Ins.isAlreadyApplied) return;
    const oldSectionId = this.sectionId;
    this.challengeInfo = info;
    const isNewSection = this.sectionId !== oldSectionId;
    if (isNewSection) {
      NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.ChallengeLevel, oldSectionId);
      UIMgr.Ins.updateView("BackGroundView", this.background);
    }
    UnlockMgr.Ins.clearCacheByType([UnlockType.HangUpSection]);
    this.checkTurret();
    this.dispatchEvent(HangUpModuleEventType.ChallengeInfoUpdate);
    if (isNewSection) CommonModule.Ins.updateWaitShowModuleByType([UnlockType.HangUpSection]);
    this.dispatchEvent(HangUpModuleEventType.TurretInfoUpdate);
    NoticeMgr.Ins.updateNotice(NoticeType.HangupAchievementRewards);
    this.dispatchEvent(HangUpModuleEventType.UpdateBtns);
    this.updateSummonerAttackAdd();
    SDKMgr.Ins.SaveOpenContextData();
  }

  updateHangupInfo(info: HangUpInfo_HangUpSystem_S2C): void {
    this.hangupInfo = info;
    this.updateSummonerAttackAdd();
    this.dispatchEvent(HangUpModuleEventType.InfoUpdate);
  }

  /** The sections whose achievement has still to be claimed. */
  private get rewardSections(): number[] {
    const { targeted } = this.challengeInfo ?? {};
    return HangUpLO.rows.filter(({ id, achieveRewards }) => achieveRewards.length && !targeted?.contains(id)).map(({ id }) => id);
  }

  /** Returns the first of these sections, or 0. */
  getNextRewardSectionID(): number {
    return this.rewardSections[0] ?? 0;
  }

  /** The sections with a reward that the player has reached. */
  get dueRewardSections(): number[] {
    return this.rewardSections.filter((id) => id <= (this.challengeInfo?.record ?? 0));
  }

  /** Always false: the cup beside the stage has its own red dot. */
  checkHangupAchievementRewards(): boolean {
    return false;
  }

  /** The stages have no screen of their own to open. */
  openAdventureMainView(): void {}

  /** Applies the sections that the team has passed while the player was offline. */
  dealOfflineReward(reply: DealOfflineHangUpR_HangUpSystem_S2C): void {
    EntityDataParser.Ins.applyReward(reply.clientReward);
    if (!reply.clientReward || !reply.sectionId) return;
    this.reBattle();
    const report = { s2c: reply, curSectionID: this.sectionId };
    this.offlineReport = this.offlineReport ? joinReports(this.offlineReport, report) : report;
    whenHome("HangupBattleOfflineRewardView", this.showOfflineReport, PopUp.Report);
  }

  /** Always the same function: absences that still wait to be shown share one window. */
  private readonly showOfflineReport = (): void => {
    const report = this.offlineReport!;
    this.offlineReport = undefined;
    openScreen("HangupBattleOfflineRewardView", report);
  };

  private _advPlayFinish(): void {
    HangUpSystemProxy.Ins.GetADHangUpRewardsRequest();
  }

  // Battles

  /** Also as the player comes back to a boss's victory: he hasn't begun to watch the next fight. */
  get isBetweenFights(): boolean {
    return this.pause.isOn || (this.isVictoryWaiting && !isHomeCovered() && !isRestless());
  }

  /** Until the victory over him has been celebrated. One who has just beaten the team doesn't count: that may go on for hours. */
  get isBossFought(): boolean {
    if (this.isVictoryWaiting) return true;
    const type = this.getRoundType(this.sectionId, this.challengeInfo?.round ?? 1);
    const isOn = !!this.battleData.uuid || this.isCelebrating;
    return isOn && !this.isBeaten && [HangUpBattleType.ChapterBoss, HangUpBattleType.Tower].includes(type);
  }

  protected showBattle(): void {
    const { round = 1 } = this.challengeInfo ?? {};
    if (this.sectionId === 1 && round === 1) SDKMgr.Ins.nodeRecord(ReportType.Challenge1_1);
    // A victory that was reported early may still wait for a story, as this fight will. It comes first.
    this.beginCelebration();
    const start = (): void => {
      this.pause.renewLimit();
      BattleMgr.Ins.startBattle(BATTLE);
    };
    this.pause.continueWith(start, { isBoss: this.isBossBattle(this.sectionId, round) });
  }

  override openResultView(uuid: string): boolean {
    if (!this.debugReplay) return super.openResultView(uuid);
    BattleMgr.Ins.replayBattle(uuid);
    return true;
  }

  /** Shows the victory once the player has stopped tapping, or has come back to the main screen. */
  protected celebrate(sectionID: number, data: Omit<StageResult, "sectionID">, report: () => void): void {
    const cache = this.cacheData(HangupCacheVo);
    // Saved only now: who leaves earlier, and without a link, repeats the fight and sees the celebration again.
    const reportLater = (): void =>
      this.reportLater(() => {
        cache.passSectionID = sectionID;
        this.saveCacheData();
        report();
      });
    if (sectionID <= cache.passSectionID) return reportLater();
    this.beatenBossSection = sectionID;
    this.victory = () => {
      openScreen("HangupBattleResultView", { sectionID, ...data });
      this.showPassedChapter(sectionID, reportLater);
    };
    this.beginCelebration = firstTime(() => {
      whenHome("HangupBattleResultView", this.showVictory, PopUp.Victory);
      if (isHomeBusy(PopUp.Victory)) this.reportLater(report);
    });
    // A story that is due comes first.
    this.pause.continueWith(this.beginCelebration);
  }

  /** Always the same function: a victory that still waits to be shown gives way to the next one. */
  private readonly showVictory = (): void => this.victory();

  override onUpdate(dt: number): void {
    this.reportSharedLink();
    // A fight held back for the player isn't overdue.
    if (!this.pause.isOn) super.onUpdate(dt);
  }

  /** Reports that the game was opened through a friend's link. */
  private reportSharedLink(): void {
    const queries = (globalThis as { onShowQuery?: Record<number, { friendId?: number } | undefined> }).onShowQuery;
    const query = queries?.[ON_SHOW_DATA_TYPE.HangUpBind];
    if (!query || UIMgr.Ins.isOpen("LoginView")) return;
    delete queries[ON_SHOW_DATA_TYPE.HangUpBind];
    const playerId = Number(query.friendId);
    if (playerId !== PlayerModule.Ins.playerId) HangUpSystemProxy.Ins.ClickWeChatHangUpLinkRequest({ playerId });
  }
}

IdleLoop.register(BATTLE, () => HangUpModule.Ins);
isBossFought.fill(() => HangUpModule.Ins.isBossFought);
tapBonus.fill(() => HangUpModule.Ins.clickAttackAdd);
unlockPorts.section.fill(() => HangUpModule.Ins.sectionId);
recordPorts.section.fill(() => HangUpModule.Ins.sectionId);
