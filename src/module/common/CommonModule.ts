import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { CLIENT_TYPE, CMD_RESULT, PerformType } from "@/core/constant/ClientEnum";
import { BaseModule } from "@/core/manager/BaseModule";
import { GameMgr, gamePorts } from "@/core/manager/GameMgr";
import { ModuleMgr, MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { NodeObjectFactory } from "@/core/pool/NodeObjectFactory";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { DeviceUtils } from "@/core/utils/DeviceUtils";
import { SDKMgr, sdkPorts } from "@/core/utils/SDKMgr";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { ins } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { App } from "@/platform/app";
import { MODULE_Common_Enum as Module, type UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { BattleMgr } from "../battle/BattleMgr";
import { entityPorts } from "./entites/entities";
import { EntityGetWayType } from "./entites/EntityActionType";
import { GMModule } from "../gm/GMModule";
import { GuideModule } from "../guide/GuideModule";
import { installClient } from "../login/BackGroundView";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { QualifyingModule } from "../qualifying/QualifyingModule";
import { CommonTipsAnswer, CommonTipsDialog, type CommonTipsData } from "./CommonTipsDialog";
import { menuStates } from "./states/menuStates";
import { hasScreen } from "./openScreen";

/** What features tell each other through the common controller. */
export enum CommonModuleEventType {
  AnnouncementEmpty,
  CloseCommonRewardView,
  OndCommonRewardItemAdd,
  CommonRewardViewRefreshAdvState,
  ItemAccessJump,
  BeforeRestart,
  SwitchMainViewSubView,
  /** With the kinds of unlock whose features may have opened. */
  UnlockTypeUpdate,
  OnClickBattleStatisticItem,
  BlockTouchEvent,
  RefreshCommonSimpleFormationView,
}

export enum AnnouncementPanelType {
  Channel,
  Game,
}

/** Milliseconds in the background after which the player decides on the new connection. */
const LONG_ABSENCE = 300_000;

/** What all features share. */
@MVCRegister
export class CommonModule extends BaseModule {
  static get Ins(): CommonModule {
    return ins(CommonModule);
  }

  /** The main menu's active entry. */
  state = 0;
  /** When the game went to the background; 0 while it is in front. */
  private loseFocusDt = 0;
  private stopWatching: (() => void)[] = [];

  constructor() {
    super();
    UIMgr.Ins.addListener(UIEventType.Close, this.onViewClosed, this);
  }

  override onEnterGame(): void {
    const { ArenaMain, Champion, trailBossEntry, DailyFortress, Qualifying, Tournament } = NoticeType;
    NoticeMgr.Ins.setChildType(NoticeType.CampaignMenu, [ArenaMain, Champion, trailBossEntry, DailyFortress, Tournament]);
    if (QualifyingModule.Ins.isShowEntrance) NoticeMgr.Ins.setChildType(NoticeType.CampaignMenu, Qualifying);
    this.switchMainState(Module.Risk, true);
    this.stopWatching = [App.Ins.on("hide", () => this._onLoseFocus()), App.Ins.on("show", () => this._onGetFocus())];
  }

  override onExitGame(): void {
    for (const stop of this.stopWatching.splice(0)) stop();
  }

  /** The game's interface begins. */
  startGame(): void {
    UIMgr.Ins.open("MainView", UILayerType.Menu);
  }

  /** While the switch is on, developers reach the main singletons by name from the page's console. */
  initDebug(): void {
    if (!SDKMgr.Ins.getPerformConfig(PerformType.DebugOpen, 0)) return;
    for (const one of [this, UIMgr.Ins, ModuleMgr.Ins, TimeMgr.Ins, BattleMgr.Ins, GMModule.Ins, GuideModule.Ins]) {
      this.addDebug(ClassUtils.getClassName(one), one);
    }
    this.addDebug("ClassUtils", ClassUtils);
    this.addDebug("NodeObjectFactory", NodeObjectFactory);
  }

  addDebug(name: string, value: unknown): void {
    Object.assign(globalThis, { [name]: value });
  }

  isStateValid(id: number): boolean {
    return !!menuStates[id] && !menuStates[id].isLock;
  }

  /** Leads to an entry of the main menu; by force also to the one that is active. A locked one tells when it opens. */
  switchMainState(id: number, force = false): void {
    const next = menuStates[id];
    if (!next || (id === this.state && !force)) return;
    if (next.isLock) return next.showLockTip();
    if (!hasScreen(next.viewName)) return next.open();
    this.state = id;
    next.open();
    this.dispatchEvent(CommonModuleEventType.SwitchMainViewSubView);
  }

  /** Features that open by these kinds of unlock may have opened. */
  updateWaitShowModuleByType(kinds: readonly UnlockType[]): void {
    ModuleMgr.Ins.askOpened();
    this.dispatchEvent(CommonModuleEventType.UnlockTypeUpdate, kinds);
  }

  get isFriendZoneOpen(): boolean {
    const isOn = SDKMgr.Ins.getPerformConfig<number>(PerformType.OpenFriendZone, 0) === 1;
    return isOn && UnlockMgr.Ins.checkPass(Module.CircleOfFriends).allow;
  }

  /** Opens the players' forum of the region. */
  goToCommunityWeb(): void {
    const { forum } = AgentConfig.Ins.agent?.pages ?? {};
    if (forum) SDKMgr.Ins.sdk.openURL(forum, "sdk");
    else PopMgr.Ins.show(i18n("敬请期待"));
  }

  /** Installs the client: on Windows by the platform, elsewhere from the region's store. */
  H5CallExeInstall(): void {
    const { clientType, agent } = AgentConfig.Ins;
    if (clientType !== CLIENT_TYPE.H5 || !SDKMgr.Ins.getPerformConfig(PerformType.H5GuideInstall, 0)) return;
    const { sdk } = SDKMgr.Ins;
    if (DeviceUtils.Ins.getOs() !== "Windows") return sdk.openURL(agent?.pages?.store ?? "");
    sdk.cmd({ type: "InstallExe" }, ({ result }) => {
      if (result !== CMD_RESULT.Success) PopMgr.Ins.show(i18n("安装失败"));
    });
  }

  /** Nothing has been announced yet. */
  getAnnouncementAndOpen(_type: AnnouncementPanelType, auto = false): void {
    if (!auto) PopMgr.Ins.show(i18n("暂无公告"));
  }

  /** Asks the player, unless they have silenced the question for today: that confirms it. */
  showCommonTip(data: CommonTipsData): void {
    if (data.cb && data.source && CommonTipsDialog.isSilenced(data.source)) data.clickCB?.({ type: CommonTipsAnswer.Confirm });
    else UIMgr.Ins.open(CommonTipsDialog, UILayerType.View, data);
  }

  _onLoseFocus(): void {
    this.loseFocusDt = Date.now();
  }

  /** Back in front: after a short absence the game just goes on, after a long one the player logs in again. */
  _onGetFocus(): void {
    AgentConfig.Ins.checkJsVer(() => {
      const away = this.loseFocusDt ? Date.now() - this.loseFocusDt : 0;
      this.loseFocusDt = 0;
      if (away >= LONG_ABSENCE) {
        AgentMgr.Ins.manualClose();
        UIMgr.Ins.open("NetRecontentView", UILayerType.Post, { manualConnect: true });
      } else if (SocketMgr.Ins.isConnecting) GameMgr.Ins.startPingSche();
      // A bare connection would not be logged in, and what happened meanwhile would be missing.
      else UIMgr.Ins.open("NetRecontentView", UILayerType.Post);
    });
  }

  private onViewClosed(_event: number, [name, failed]: EventArgs): void {
    if (failed && name === menuStates[this.state]?.viewName) this.switchMainState(Module.Risk, true);
  }
}

entityPorts.showLack.fill((loader, way) => {
  if (way === EntityGetWayType.Panel) loader.showGetWay();
  else PopMgr.Ins.show(i18n`${loader.name}不足`);
});
installClient.fill(() => CommonModule.Ins.H5CallExeInstall());
gamePorts.beforeRestart.fill(() => CommonModule.Ins.dispatchEvent(CommonModuleEventType.BeforeRestart));
gamePorts.recheckAnnouncements.fill((kinds) => CommonModule.Ins.updateWaitShowModuleByType(kinds));
sdkPorts.toIdleHub.fill(() => CommonModule.Ins.switchMainState(Module.Risk, true));
