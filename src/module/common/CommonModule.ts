import type { ModuleOpenLO } from "@/config/system";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { type AdPlace, PerformType } from "@/core/constant/ClientEnum";
import { BaseModule, type LoginData } from "@/core/manager/BaseModule";
import { gamePorts } from "@/core/manager/GameMgr";
import { ModuleMgr, MVCRegister } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { type AdRecord, SDKMgr, SDKMgrEvents, sdkPorts } from "@/core/utils/SDKMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries, EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { ExclusiveGroup, MutuallyExclusiveViewOrder, UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { App } from "@/platform/app";
import { MODULE_Common_Enum as Feature, type UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { installClient as installPort } from "../login/BackGroundView";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { reportAd } from "./adReport";
import {
  type Announcement, AnnouncementPanelType, fetchAnnouncement, isFresh, offerAnnouncement, openAnnouncement,
} from "./announcements";
import { CommonSellRewardView, type SellRewardData } from "./CommonSellRewardView";
import { ask, CommonTipsAnswer, type CommonTipsData, CommonTipsDialog } from "./CommonTipsDialog";
import { debugGlobals } from "./debugGlobals";
import { EntityDataParser, heardRewards, rewardPorts } from "./entites/EntityDataParser";
import type { ICommonRewardData } from "./entites/ICommonRewardData";
import { resumeGame } from "./foreground";
import { isHomeCovered, isLeavingHome, noteGameStart } from "./homecoming";
import { installClient, installToDevice, openForum } from "./links";
import { ModuleOpenings } from "./moduleOpenings";
import { isHeroObtainable, isObtainable } from "./obtainable";
import { openScreen, stillHere } from "./openScreen";
import { menuStates } from "./states/menuStates";
import { CommonModuleEventType } from "./types/CommonModuleEventType";
import { type OrderCommend, OrderCommendType } from "./types/OrderCommend";

export { AnnouncementPanelType, CommonModuleEventType };

const ORDER_FIELDS = ["order", "judgeFunc", "judgeFuncThisObj", "commendFunc", "commendFuncThisObj"] as const;

/** Views that one stage can trigger. They open one after the other. */
export const CELEBRATIONS = ["CommonRewardView", "PlayerLevelUpPanel", "ModuleOpenView"] as const;

/** Views during which no pop-up opens by itself. */
const COVERS: readonly string[] = ["HeroGetView", "LoginView"];

/** Seconds to wait for a new level before new features are announced: the level is celebrated first. */
const NEW_LEVEL_SECONDS = 0.3;

/** What all features share. */
@MVCRegister
export class CommonModule extends BaseModule {
  static get Ins(): CommonModule {
    return ins(CommonModule);
  }

  declare readonly events: Carries<CommonModuleEventType, {
    [CommonModuleEventType.AnnouncementEmpty]: [type: AnnouncementPanelType];
    [CommonModuleEventType.CloseCommonRewardView]: [last: ICommonRewardData];
    [CommonModuleEventType.OndCommonRewardItemAdd]: [record: ICommonRewardData];
    [CommonModuleEventType.UnlockTypeUpdate]: [unlockTypes: readonly UnlockType[]];
    [CommonModuleEventType.OnClickBattleStatisticItem]: [data: unknown];
    [CommonModuleEventType.BlockTouchEvent]: [isBlocked: boolean, text?: string];
    [CommonModuleEventType.FullScreenChange]: [isOfMenu: boolean, name?: string];
    [CommonModuleEventType.RefreshCommonSimpleFormationView]: [source: unknown];
  }>;

  /** The main menu's active entry. */
  state = 0;
  /** Set by the developer console: battles can be skipped. */
  isSkipBattleBtn = false;
  /** Loaded announcements, by type. */
  readonly announcements: Partial<Record<AnnouncementPanelType, Announcement>> = {};
  /** When the game went to the background; 0 while it is in front. */
  private loseFocusDt = 0;
  private stopWatching: (() => void)[] = [];
  private readonly orders = new Map<OrderCommendType, OrderCommend[]>();
  private readonly openings = new ModuleOpenings();
  private openingTimer = 0;

  constructor() {
    super();
    UIMgr.Ins.addListener(UIEventType.Close, this.onViewClosed, this);
    this.addListener(CommonModuleEventType.CloseCommonRewardView, () => {
      this.runOrderCommend(OrderCommendType.OnRewardGet);
      this.openings.check(this.state);
    });
  }

  override onEnterGame(): void {
    const { ArenaMain, Champion, trailBossEntry, DailyFortress, Tournament } = NoticeType;
    NoticeMgr.Ins.setChildType(NoticeType.CampaignMenu, [ArenaMain, Champion, trailBossEntry, DailyFortress, Tournament]);
    for (const name of CELEBRATIONS) UIMgr.Ins.addMutuallyExclusive(ExclusiveGroup.Group1, [name], MutuallyExclusiveViewOrder[name]);
    this.switchMainState(Feature.Risk, true);
    this.stopWatching = [App.Ins.on("hide", () => this._onLoseFocus()), App.Ins.on("show", () => this._onGetFocus())];
    if (SDKMgr.Ins.hasAds) SDKMgr.Ins.sdk.cmd({ type: "CreatorAndLoadAdvertisement" });
    SDKMgr.Ins.sdk.cmd({ type: "FirebaseToken" });
    SDKMgr.Ins.addListener(SDKMgrEvents.AdWatchDone, this.onAdCBOK, this);
    SDKMgr.Ins.addListener(SDKMgrEvents.AdWatchFaild, this.onAdCBFaild, this);
  }

  /** The login data include it already, so it's only shown. */
  override onLoginData({ missedReward, heardRewards: heard = 0 }: LoginData): void {
    heardRewards.value = heard;
    const entityList = EntityDataParser.Ins.getRewardFromSClientReward(missedReward).rewardList;
    if (entityList.length) rewardPorts.show({ entityList, tip: i18n("断线时获得的奖励") });
  }

  /** Called once the login data have arrived. */
  override askData(): void {
    this.openings.begin();
  }

  override onExitGame(): void {
    for (const stop of this.stopWatching.splice(0)) stop();
  }

  /** Opens the main interface. */
  startGame(): void {
    noteGameStart();
    UIMgr.Ins.open("MainView", UILayerType.Menu);
  }

  // For developers

  /** Makes this module and the given singletons globals. */
  initDebug(...features: object[]): void {
    for (const [name, value] of Object.entries(debugGlobals([this, ...features]))) this.addDebug(name, value);
  }

  addDebug(name: string, value: unknown): void {
    Object.assign(globalThis, { [name]: value });
  }

  /** Shows or hides the frame times. */
  setDebugDisplayStats(visible: boolean): void {
    if (visible) UIMgr.Ins.open("ProfilerView", UILayerType.GM);
    else UIMgr.Ins.close("ProfilerView");
  }

  // The main menu

  isStateValid(id: number): boolean {
    return !!menuStates[id] && !menuStates[id].isLock;
  }

  /** Opens an entry of the main menu; with `force` even the active one. A locked entry says when it opens. */
  switchMainState(id: number, force = false): void {
    const entry = menuStates[id];
    if (!entry || (id === this.state && !force)) return;
    if (entry.isLock) return entry.showLockTip();
    this.state = id;
    entry.open();
    this.dispatchEvent(CommonModuleEventType.SwitchMainViewSubView);
    this.openings.check(id);
  }

  /** The same from anywhere: closes the views that would cover it. */
  jumpToMenu(id: number): void {
    if (this.isStateValid(id)) UIMgr.Ins.closeAllViewAndPanel();
    this.switchMainState(id, true);
  }

  // New features

  /** Called when features that unlock by these conditions may have opened. */
  updateWaitShowModuleByType(unlockTypes: readonly UnlockType[]): void {
    ModuleMgr.Ins.askOpened();
    this.dispatchEvent(CommonModuleEventType.UnlockTypeUpdate, unlockTypes);
    TimeMgr.Ins.remove(this.openingTimer);
    this.openingTimer = TimeMgr.Ins.callLater(NEW_LEVEL_SECONDS, () => this.openings.check(this.state));
  }

  /** Whether a victory, a new level or a new feature is about to be announced, even if that has to wait until the menu is folded. */
  get isAnnouncing(): boolean {
    return ["HangupBattleResultView", "PlayerLevelUpPanel", "ModuleOpenView"].some((name) => UIMgr.Ins.willOpen(name)) && !isHomeCovered();
  }

  /** Returns the new features that a screen still has to announce. */
  getNextModuleIds(viewName: string): ModuleOpenLO[] {
    return this.openings.waitingFor(viewName);
  }

  addHasShowModule(id: number): void {
    this.openings.addShown(id);
  }

  /** Marks the features that these conditions have unlocked so far as known, so that no screen announces them. */
  skipOpenModules(unlockTypes: readonly UnlockType[]): void {
    this.openings.skipOpen(unlockTypes);
  }

  // Pop-ups that wait for an occasion

  addOrderCommend(type: OrderCommendType, popUp: OrderCommend): void {
    const popUps = [...(this.orders.get(type) ?? []), popUp];
    this.orders.set(type, popUps.sort((a, b) => a.order - b.order));
  }

  /** Compares the fields, as `popUp` may be a copy. */
  removeOrderCommend(type: OrderCommendType, popUp: OrderCommend): void {
    const isSame = (candidate: OrderCommend): boolean => ORDER_FIELDS.every((field) => candidate[field] === popUp[field]);
    const popUps = this.orders.get(type) ?? [];
    this.orders.set(type, popUps.filter((candidate) => !isSame(candidate)));
  }

  /** Opens waiting pop-ups. While a new hero is shown, onViewClosed does that later. */
  runOrderCommend(type: OrderCommendType): void {
    if (COVERS.some((name) => UIMgr.Ins.isOpen(name))) return;
    for (const { judgeFunc, judgeFuncThisObj, commendFunc, commendFuncThisObj } of this.orders.get(type) ?? []) {
      if (judgeFunc.call(judgeFuncThisObj)) commendFunc.call(commendFuncThisObj);
    }
  }

  // Platform and websites

  get isFriendZoneOpen(): boolean {
    const isOn = SDKMgr.Ins.getPerformConfig<number>(PerformType.OpenFriendZone, 0) === 1;
    return isOn && UnlockMgr.Ins.checkPass(Feature.CircleOfFriends).allow;
  }

  goToCommunityWeb(): void {
    openForum();
  }

  H5CallInstall(): void {
    installToDevice();
  }

  H5CallExeInstall(): void {
    installClient();
  }

  /** Opens an announcement. With `auto`, only if it's due. */
  getAnnouncementAndOpen(type: AnnouncementPanelType, auto = false): void {
    const open = auto ? offerAnnouncement : openAnnouncement;
    const cached = this.announcements[type];
    if (isFresh(cached)) return open(type, cached);
    const isHere = stillHere();
    fetchAnnouncement(type, (announcement) => {
      this.announcements[type] = announcement;
      if (announcement) {
        if (auto || isHere()) open(type, announcement);
        return;
      }
      this.dispatchEvent(CommonModuleEventType.AnnouncementEmpty, type);
      if (!auto) PopMgr.Ins.show(i18n("暂无公告"));
    });
  }

  onAdCBOK(_event: number, [ad]: EventArgs): void {
    this.reportAdToPHP((ad as AdRecord | undefined)?.ad_position, "1");
  }

  onAdCBFaild(_event: number, [ad]: EventArgs): void {
    this.reportAdToPHP((ad as AdRecord | undefined)?.ad_position, "0");
  }

  reportAdToPHP(position: AdRecord["ad_position"] | undefined, type: "0" | "1"): void {
    if (position) reportAd(position as AdPlace, type);
  }

  /** Whether `days` midnights have passed since the character was created. */
  checkIsNDayAfterLoginByCur(days: number): boolean {
    const { createDt = 0 } = AgentMgr.Ins.loginR?.role ?? {};
    return TimerManager.Ins.getHowManyDayAtoB(createDt, TimerManager.Ins.getServerTime()) === days;
  }

  checkHeroIsObtainUnlockByCode(heroCode: number): boolean {
    return isHeroObtainable(heroCode);
  }

  checkHeroIsObtainUnlockByTypeCode(type: number, code: number): boolean {
    return isObtainable(type, code);
  }

  // Dialogs

  showCommonTip(data: CommonTipsData): void {
    ask(data);
  }

  /** Asks for confirmation of a sale, and lists what it brings. A question that is silenced for today counts as confirmed. */
  showCommonSellRewardView(data: SellRewardData): void {
    if (CommonTipsDialog.isSilenced(data.source)) data.clickCB({ type: CommonTipsAnswer.Confirm });
    else openScreen(CommonSellRewardView, data);
  }

  _onLoseFocus(): void {
    this.loseFocusDt = Date.now();
  }

  _onGetFocus(): void {
    const { loseFocusDt } = this;
    // The player may be gone again before the return has been dealt with.
    this.loseFocusDt = 0;
    resumeGame(loseFocusDt ? Date.now() - loseFocusDt : 0);
  }

  private onViewClosed(_event: number, [name, hasFailed]: [string, boolean?]): void {
    if (COVERS.includes(name) && !UIMgr.Ins.isOpen("CommonRewardView")) this.runOrderCommend(OrderCommendType.OnRewardGet);
    if (!hasFailed) this.openings.onVisited(name);
    // After the reward view, a new level comes first.
    if (name !== "CommonRewardView") this.openings.check(this.state);
    if (name !== menuStates[this.state]?.viewName) this.reopenMenuScreen();
    else if (hasFailed) this.switchMainState(Feature.Risk, true);
  }

  /** Opens the active entry's own screen again after another one that had replaced it. */
  private reopenMenuScreen(): void {
    const entry = menuStates[this.state];
    const isHome = UIMgr.Ins.getTopView(UILayerType.FullScreen)?.name === "HangUpView";
    if (entry && isHome && !UIMgr.Ins.isOpen(entry.viewName)) entry.open();
  }
}

installPort.fill(() => CommonModule.Ins.H5CallExeInstall());
isLeavingHome.fill(() => CommonModule.Ins.state !== Number(Feature.Risk));
gamePorts.beforeRestart.fill(() => CommonModule.Ins.dispatchEvent(CommonModuleEventType.BeforeRestart));
gamePorts.recheckAnnouncements.fill((unlockTypes) => CommonModule.Ins.updateWaitShowModuleByType(unlockTypes));
sdkPorts.toIdleHub.fill(() => CommonModule.Ins.switchMainState(Feature.Risk, true));
