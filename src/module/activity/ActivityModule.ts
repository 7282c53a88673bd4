import { AgentConfig } from "@/core/agent/AgentConfig";
import { sessionQuery } from "@/core/agent/sessionQuery";
import { ActivityImgLO } from "@/config/activity";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { ACTIVITY_ENTRANCE as Entrance } from "@/core/constant/ClientEnum";
import { jumpPorts } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { Alarm, TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { openPage } from "@/core/utils/openPage";
import { SDKMgr, sdkPorts } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import type { BaseView } from "@/core/view/BaseView";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { Json } from "@/extension/basecore/Json";
import { port } from "@/extension/basecore/port";
import { ins } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import type { Fill } from "@/extension/socket/fields";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { ExclusiveGroup, MutuallyExclusiveViewOrder } from "@/extension/view/ViewEnums";
import {
  type ActivityBaseInfo_Activity_S2C as BaseInfo, type DoCommonOperationR_Activity_S2C as Operated, EActivityType_Activity_Enum as Act,
} from "@/proxy/proto/ActivityProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { ActivityProxy } from "@/proxy/proxy/ActivityProxy";
import type { Row } from "@/rules/activity";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { isActivityOpen } from "../battle/BattleModule";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import { openScreen, type ScreenName } from "../common/openScreen";
import { HangUpModule, HangUpModuleEventType } from "../hangup/HangUpModule";
import { MainBtnConfig } from "../main/MainBtnConfig";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { RankModule } from "../rank/RankModule";
import { TaskModule } from "../task/TaskModule";
import { ActivityConfig } from "./ActivityConfig";
import { ActivityModuleEventType as Event } from "./ActivityModuleEventType";
import { type ActivityData, type ActivityInfo, ActivityRecords } from "./ActivityRecords";
import { Offers } from "./Offers";
import { Posters } from "./Posters";
import { addEntranceButtons, addGiftButtons } from "./runtimeButtons";

export { Event as ActivityModuleEventType };
export type { ActivityData, ActivityInfo };

/** An activity's code with the arguments of a request. */
export interface Operation {
  code: number;
  /** An object as JSON. */
  jsonArgs?: string;
}

/** Red dots that light when any of their children does. */
const dots: readonly [parent: number, children: readonly number[]][] = [
  [NoticeType.Limit_Activities, [Entrance.CYCLE, Entrance.HEFU].map(NoticeType.makeActivityEntranceType)],
  [NoticeType.RefluxAct, [NoticeType.makeActivityEntranceType(Entrance.REFLUXACT)]],
  [
    NoticeType.Entrance_Arrow,
    [
      NoticeType.Limit_Activities, NoticeType.makeActivityEntranceType(Entrance.FIX), NoticeType.makeActivityType(Act.SevenLoginDay),
      NoticeType.RefluxAct,
    ],
  ],
  [NoticeType.COMMUNITY_WELFARE_ENTRANCE, [NoticeType.COMMUNITY_WELFARE_SIGN, NoticeType.COMMUNITY_WELFARE_TASK]],
];

/** Number of activities per request for data. */
const BATCH = 40;
/** Name of the advertisements whose reward an activity pays. */
const AD = "DailyGiftActivityReward";
/** Seconds between the tap on "share" and the claim of its reward. */
const SHARE_DELAY = 10;
/** Pages that only the player opens, and that no offer may cover. */
const LIKE_OFFERS = ["ActView415", "ActView417", "ActView420"];
/** Seconds between two updates of red dots that depend on the time. */
const MINUTE = 60;

export const activityPorts = {
  /** The item that pays for goods, for bars that show it. */
  vouchers: port((): number => 0),
  /** Sells a row of an activity for money. */
  purchase: port((_row: Row, _activity: ActivityInfo): void => {}),
  /** Returns the price of goods as text; empty while the list of goods is missing. */
  price: port((_goods: number): string => ""),
};

/** Requests, pages and offers of the activities that run for a time. */
@MVCRegister
export class ActivityModule extends ActivityRecords {
  static get Ins(): ActivityModule {
    return ins(ActivityModule);
  }

  override readonly moduleId = Feature.Activity;
  override readonly isDaily = true;
  /** Activities whose pages request the data themselves. */
  readonly exclusiveGetDataCodes: readonly number[] = [Act.Redeem];
  /** The new day's data is being loaded. */
  onNewDayGettingData = false;
  /** Activities whose data have come since the login or midnight. */
  private readonly delivered = new Set<number>();
  private readonly offers = new Offers();
  readonly posters = new Posters();
  private isButtonUpdateDue = false;
  private shareTimer = 0;
  private adClaim: Operation | undefined;
  /** Waits for the end of the next activity. */
  private readonly endAlarm = new Alarm();

  // Login and midnight

  override onEnterGame(): void {
    for (const [parent, children] of dots) NoticeMgr.Ins.setChildType(parent, children);
    this.orderOffers();
    const recheck = (): void => this.refresh();
    HangUpModule.Ins.addListener(HangUpModuleEventType.ChallengeInfoUpdate, () => {
      this.refresh();
      for (const code of this.infos.keys()) this.considerOffer(code);
    });
    CommonModule.Ins.addListener(CommonModuleEventType.UnlockTypeUpdate, recheck);
    for (const event of [PlayerModuleEventType.LevelUp, PlayerModuleEventType.VipExpUpdate]) PlayerModule.Ins.addListener(event, recheck);
    SDKMgr.Ins.onAdWatched(AD, () => this.onAdWatched());
    for (const { onEnterGame } of ActivityConfig.Ins.all) onEnterGame?.();
    TimeMgr.Ins.callInterval(MINUTE, recheck);
    addEntranceButtons();
  }

  /** Pages that open by themselves take turns. Those named last come first. */
  private orderOffers(): void {
    const { Group1 } = ExclusiveGroup;
    UIMgr.Ins.addMutuallyExclusive(Group1, [...ActivityConfig.Ins.offering, ...LIKE_OFFERS], MutuallyExclusiveViewOrder.ActView);
    UIMgr.Ins.addMutuallyExclusive(Group1, ["ActPLTView"], MutuallyExclusiveViewOrder.ActViewPLT);
    UIMgr.Ins.addMutuallyExclusive(Group1, ["ActView428"], MutuallyExclusiveViewOrder.ActView428);
  }

  /** Asks for the running activities: `setInfos` gets the answer. */
  override askData(): void {
    this.onNewDayGettingData = !this.delivered.size && this.datas.size > 0;
    if (this.onNewDayGettingData) this.offers.resetSkipped();
    this.offers.startCollecting();
    ActivityProxy.Ins.GetActivityListRequest().whenEnded((outcome) => {
      if (outcome === Outcome.Reply) return;
      this.onNewDayGettingData = false;
      this.offers.openNext();
    });
  }

  /** The first data of a new day counts as first data again. */
  override onUpdateData(newDay: boolean): void {
    if (newDay) this.delivered.clear();
  }

  // Running activities

  /** Replaces the list of running activities, then loads their data. */
  setInfos(infos: Iterable<Fill<BaseInfo>>): void {
    this.infos.clear();
    this.listedUntil = startOfServerDay(TimerManager.Ins.getServerTime()) + DAY - 1;
    for (const info of infos) this.setInfo(info);
    for (const code of this.datas.keys()) {
      if (this.infos.has(code)) continue;
      this.datas.delete(code);
      this.refresh([code]);
    }
    this.awaitEnd();
    this.dispatchEvent(Event.INFOS_UPDATE);
    this.refreshButtons();
    this.askDatas([...this.infos.keys()].filter((code) => this.asksData(code)));
  }

  updateInfo(info: Fill<BaseInfo>): void {
    const { code = 0 } = info;
    const previousStartDt = this.infos.get(code)?.startDt;
    this.setInfo(info);
    this.awaitEnd();
    this.dispatchEvent(Event.INFO_UPDATE, code);
    this.refresh([code]);
    this.refreshButtons();
    const hasJustBegun = !this.datas.has(code) || info.startDt !== previousStartDt;
    if (hasJustBegun && this.asksData(code)) ActivityProxy.Ins.GetCommonActivityInfoListRequest({ codes: [code] });
  }

  private asksData(code: number): boolean {
    return !this.exclusiveGetDataCodes.includes(code);
  }

  /** Loads data in batches: timeouts of many single requests would end the connection. */
  private askDatas(codes: number[]): void {
    this.offers.startCollecting();
    let pendingBatches = Math.ceil(codes.length / BATCH);
    if (!pendingBatches) this.onDatasLoaded();
    while (codes.length) {
      ActivityProxy.Ins.GetCommonActivityInfoListRequest({ codes: codes.splice(0, BATCH) }).whenEnded(() => {
        pendingBatches--;
        if (!pendingBatches) this.onDatasLoaded();
      });
    }
  }

  private onDatasLoaded(): void {
    this.onNewDayGettingData = false;
    this.offerPosters();
    this.offers.openNext();
    this.refreshButtons();
  }

  // The player's data

  /** Takes the data as the server sends them. If they can't be read, nothing changes. */
  readData(code: number, text?: string): void {
    this.setData(code, this.isolate(code, () => Json.parse(text)));
  }

  setData(code: number, data: ActivityData): void {
    if (data === null || data === undefined || !code || SDKMgr.Ins.isModuleBlock(Feature.Activity)) return;
    const isFirst = !this.delivered.has(code);
    const previousData: ActivityData = isFirst ? undefined : this.datas.get(code);
    this.delivered.add(code);
    if (Object.keys(data as object).length) this.codesWithData.add(code);
    else this.codesWithData.delete(code);
    this.datas.set(code, this.withDefaults(code, data));
    this.callHook(code, (entry, context) => entry.onDataUpdate?.(context, previousData));
    NoticeMgr.Ins.updateNotice(NoticeType.makeActivityType(code));
    addGiftButtons(code);
    this.refreshButtons();
    this.dispatchEvent(Event.DATA_UPDATE, code, previousData);
    this.considerOffer(code, isFirst);
  }

  /** Handles an activity's data as if it were new, after other data that it depends on has arrived. */
  reapplyData(code: number): void {
    this.delivered.delete(code);
    this.setData(code, this.datas.get(code));
  }

  private considerOffer(code: number, isFirst = false): void {
    const currentOffer = () => {
      const canOpen = this.isOpen(code) && !this.isViewHasOpen(code);
      return canOpen ? this.callHook(code, (entry, context) => entry.offer?.(context)) : undefined;
    };
    const offer = currentOffer();
    const { view, offerView = view } = ActivityConfig.Ins.getConfig(code) ?? {};
    if (!offer || !offerView) return;
    this.offers.consider({ key: `Act${code}`, view: ClassUtils.getClassName(offerView), offer, isFirst }, () => {
      if (!currentOffer()) return false;
      return offerView === view ? this.openViewByCode(code) : openScreen(offerView, { activityCode: code, isGo: true });
    });
  }

  /** Updates everything one second after the next activity ends. */
  private awaitEnd(): void {
    const now = TimerManager.Ins.getServerTime();
    const ends = [...this.infos.values()].map(({ endDt = 0 }) => endDt).filter((endDt) => endDt >= now);
    this.endAlarm.set(Math.min(...ends) + 1, () => {
      this.awaitEnd();
      this.refresh();
      this.dispatchEvent(Event.INFOS_UPDATE);
      this.refreshButtons();
    });
  }

  /** Updates the main screen's buttons once, however much has changed. */
  private refreshButtons(): void {
    if (this.isButtonUpdateDue) return;
    this.isButtonUpdateDue = true;
    TimeMgr.Ins.callFew(() => {
      this.isButtonUpdateDue = false;
      HangUpModule.Ins.dispatchEvent(HangUpModuleEventType.updateActBtn);
    });
  }

  // Requests

  /** Sends what a player does in an activity. `extra` is passed on with the reply; `onReply` gets that before its reward is applied. */
  doCommonOperation({ code, jsonArgs }: Operation, extra?: object, onReply?: (reply: Operated) => void): SentRequest {
    return ActivityProxy.Ins.DoCommonOperationRequest({ code, jsonArgs }, [{ ...extra, code, jsonArgs }, onReply]);
  }

  getCommonReward({ code, jsonArgs }: Operation, extra?: object, onReply?: (reply: Operated) => void): SentRequest {
    return ActivityProxy.Ins.GetCommonRewardRequest({ code, jsonArgs }, [{ ...extra, code, jsonArgs }, onReply]);
  }

  /** Requests an activity's data anew. The reply doesn't name the activity, so the code is passed on with it. */
  requestData(code: number): void {
    // The next connection brings the data of all activities.
    ActivityProxy.Ins.GetCommonActivityInfoRequest({ code }, [{ code }]).isRepeatable = false;
  }

  /** Claims the reward for sharing the game some seconds after the tap, whether or not the player has shared. */
  startSharePolitelyTimer(): void {
    if (!this.isSharePolitelyGetting()) return;
    this.shareTimer = TimeMgr.Ins.callLater(SHARE_DELAY, () => {
      this.shareTimer = 0;
      this.doCommonOperation({ code: Act.GameCommunityTask, jsonArgs: JSON.stringify({ mail: Letter.EMailTypeCommunityWelfare3 }) });
    });
  }

  /** Despite its name, true while no claim is waiting. */
  isSharePolitelyGetting(): boolean {
    return !this.shareTimer;
  }

  /** Reports what the player has done in the community, by kinds of tasks. */
  updateGameClubData(progress: readonly (readonly [when: number, num: number])[]): SentRequest {
    return this.doCommonOperation({ code: Act.GameCommunityTask, jsonArgs: JSON.stringify({ progress }) });
  }

  /** Shows an ad and claims its reward once it has been watched. */
  claimByAd(operation: Operation): void {
    this.adClaim = operation;
    SDKMgr.Ins.watchAd(AD);
  }

  private onAdWatched(): void {
    const { adClaim } = this;
    this.adClaim = undefined;
    if (adClaim) this.getCommonReward(adClaim);
  }

  onOperated(reply: Operated, args: EventArgs): void {
    // The operation may have changed the rankings.
    RankModule.Ins.clearRankListData();
    this.dispatchEvent(Event.ON_OPE_CB, args, reply);
    const [, onReply] = args as [request: object, onReply?: (reply: Operated) => void];
    onReply?.(reply);
  }

  // Pages

  /** Opens an activity's page: a panel, or the window of its entrance. */
  openViewByCode(code: number, params?: object): void {
    const view = ActivityConfig.Ins.getConfig(code)?.view;
    if (!this.isRunning(code)) return PopMgr.Ins.show(i18n("活动未开启"));
    if (this.isLocked(code)) {
      // Tells why.
      UnlockMgr.Ins.checkPass(this.getActivityModuleId(code), true);
      return;
    }
    const data = { ...params, activityCode: code };
    this.offers.markSeen(`Act${code}`);
    if (!view) openScreen(`ActView${code}` as ScreenName, data);
    else if (ActivityConfig.Ins.isPanel(code)) openScreen(view, data);
    else openScreen("ActEntranceView", { ...data, entrance: this.getActEntranceByCode(code) });
  }

  /** Whether the player sees an activity's page, alone or in a window. */
  isViewHasOpen(code: number): boolean {
    const view = ActivityConfig.Ins.getConfig(code)?.view;
    const panel = view && (UIMgr.Ins.getView(view) as { code?: number } | undefined);
    const window = UIMgr.Ins.getView<BaseView & { curActCode: number }>("ActEntranceView");
    return panel?.code === code || window?.curActCode === code;
  }

  // Notices of finished tasks

  /** Shows notices of newly finished tasks, if their kind is among those to announce. `progress` is by kind and task. */
  showTaskPop(code: number, doneBefore: readonly number[], progress: ReadonlyMap<number, ReadonlyMap<number, number>>): void {
    const announcedKinds = ConfigMgr.getConstJson<number[]>("ActivityTipsTaskSubType") ?? [];
    for (const { id, task = id, title = "", key = 0, max = 0, status } of this.contextOf(code)?.rows ?? []) {
      const isAnnounced = announcedKinds.some((kind) => progress.get(kind)?.has(task));
      if (!isAnnounced || status !== Status.AVAILABLE || doneBefore.includes(task)) continue;
      const titleStr = ActivityImgLO.get(code)?.des_title || i18n("任务完成");
      const open = (): void => this.openViewByCode(code);
      TaskModule.Ins.announce({ titleStr, descStr: this.getLang(title), curValue: key, maxValue: max, open });
    }
  }

  // Posters

  /** Shows the poster of an entrance, or of an activity, once a day. The constant `constkey` defines it; "go" opens `viewCla` if given. */
  showEntranceView(code: number, constkey: string, isAct = false, viewCla?: ScreenName): void {
    const settings = ConfigMgr.getConstJson<[icon: string, label: string, effect: string, jumpCode: number]>(constkey);
    const [_icon, _label, effect, jumpCode = 0] = settings ?? [];
    if (!effect) return;
    const owner = isAct ? { activityCode: code } : { entrance: code };
    const poster = { ...owner, effect, jumpCode: Number(jumpCode), viewCla };
    this.offers.consider({ key: constkey, view: "ActPLTView", offer: { once: "day" } }, () => this.posters.add(poster));
  }

  /** With `clear`, drops the posters behind the one that the player follows. Otherwise the next one opens by itself. */
  showNextPLT(clear = true): void {
    if (clear) this.posters.drop();
  }

  /** Posters take turns with other pages that open by themselves. */
  private offerPosters(): void {
    for (const { showPLTView, isOpenFunc } of Object.values(MainBtnConfig.BTN_CONFIG)) if (showPLTView && isOpenFunc()) showPLTView();
  }

  /** Opens the web page where the region's players buy vouchers. */
  openThridRecharge(): void {
    const site = AgentConfig.Ins.agent?.pages?.payment;
    const domain = ZoneUtils.Ins.area === ZoneType.EN ? "eru" : "universal";
    openPage(site && `${site}?domain_area=${domain}&oauth_token=${sessionQuery()}`);
  }
}

jumpPorts.openActivity.fill((code) => ActivityModule.Ins.openViewByCode(code));
isActivityOpen.fill((code) => ActivityModule.Ins.isOpen(code));
sdkPorts.isAdFree.fill(() => ActivityModule.Ins.hasMonthCardAD() || ActivityModule.Ins.hasADCard());
sdkPorts.adCardName.fill(() => {
  if (ActivityModule.Ins.enableMonthCardAD()) return i18n("购买月卡可省去观看时间");
  return ActivityModule.Ins.enableADCard() ? i18n("购买免广告卡可省去观看时间") : "";
});
