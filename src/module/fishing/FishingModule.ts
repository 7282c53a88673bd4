import { FishEquipLO, FishLO } from "@/config/fishing";
import { ErrorCodeLO } from "@/config/preload";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { Alarm, TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { MsgUtils } from "@/core/utils/MsgUtils";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { Outcome, type SentRequest } from "@/extension/socket/SentRequest";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import {
  EFishingResult_Fishing_Enum as Result, type FishingR_Fishing_S2C as FishingR, type FishingSystemInfo_Fishing_S2C as FishingInfo,
} from "@/proxy/proto/FishingProto";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { TaskType_Task_Enum as TaskType } from "@/proxy/proto/TaskProto";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { calFishingWaitTime } from "@/rules/fishing";
import { ownRows } from "@/rules/rows";
import { BagModule } from "../bag/BagModule";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { afterCast, TaskModule } from "../task/TaskModule";
import { FishingEventType, FishingHostSwitchType, FishingStatusType } from "./FishingEnum";
import { FishingCacheVo, fishingPorts, FishingRecords } from "./FishingRecords";
import { sellFish } from "./sale";

export { FishingEventType, FishingStatusType, fishingPorts };

/** Seconds without an answer until a cast is sent again, and until it no longer counts as under way. */
const CAST_SECONDS = { again: 3, underWay: 10 };
/** Seconds until a fish has landed, and between two casts of automatic fishing. */
export const LANDING_SECONDS = 1.5;
const HOST_PAUSE_SECONDS = 2.6;
const STILL_FISHING_ERROR = 10004;
/** Red dots of the pieces of gear, in the order of their table. */
export const GEAR_DOTS = [NoticeType.FishingRodTask, NoticeType.FishingHookTask, NoticeType.FishingLineTask, NoticeType.FishingFloatTask];

/** Fishing. The server decides a catch at once, and the client shows it after the waiting time. */
@MVCRegister
export class FishingModule extends FishingRecords {
  static get Ins(): FishingModule {
    return ins(FishingModule);
  }

  override readonly moduleId = Feature.Fishing;
  override readonly isDaily = true;
  debugInfoMsg = new List<string>();
  /** Server time at which the current cast ends. */
  waitingFishingDt = 0;
  private _fishingRes: FishingR | undefined;
  /** Seconds from the current cast to the bite. */
  private _waitTime = 0;
  /** Seconds from the bite to the result. */
  private _pullTime = 0;
  /** Timer that sends a cast again without an answer. */
  private _fishingTimeOutCheck = 0;
  /** Timer that shows the result of a cast. */
  private _fishingSchel = 0;
  private _hostFishing = false;
  private hostTimer = 0;
  private _isResultHidden = false;
  /** A caught fish that the server may not have put into the box yet. */
  private fishOnHook: Fish | undefined;
  private castRequest: SentRequest | undefined;
  private readonly revealAlarm = new Alarm();
  /** Notices that would give away the result of the cast. */
  private hiddenNotices: (() => void)[] = [];
  /** A new level that came before the result of the cast. */
  private hiddenLevel: FishingInfo | undefined;

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Feature.Fishing, () => this._openFishView());
    const { FishingPowerFull, FishingDailyTask, FishingLevelUpgrade, FishingNewGround, FishingHandBookEntrance } = NoticeType;
    const dots: [key: number, shows: () => boolean][] = [
      [FishingPowerFull, () => !!this.info && this.power >= this._CONFIG_FishingMaxPower],
      [FishingDailyTask, () => this.orders.some((task) => this.isReady(task))],
      [FishingLevelUpgrade, () => this.checkFishingBreakthrough()],
      [FishingNewGround, () => this.grounds.some((ground) => this.isNewGround(ground))],
      [FishingHandBookEntrance, () => this.fishHandBookMap.getKeys().getArray().some((chapter) => this.checkHandBookCanActive(chapter))],
      ...GEAR_DOTS.map((key, i): [number, () => boolean] => [key, () => this.canUpgradeEquip(FishEquipLO.rows[i]?.code ?? 0)]),
    ];
    for (const [key, shows] of dots) NoticeMgr.Ins.registerCB(key, () => this.mayShow(key) && shows(), this, this.moduleId);
    NoticeMgr.Ins.registerCB(NoticeType.FishingNewBoxFish, this._checkNewBoxFish, this);
    NoticeMgr.Ins.registerCB(NoticeType.FishingNewBait, this._checkNewBait, this);
    NoticeMgr.Ins.setChildType(NoticeType.Fishing_Entrance, dots.map(([key]) => key));
  }

  override askData(): void {
    this._initFishingInfo();
  }

  override onUpdateData(): void {
    this._clearResultInfo();
  }

  private _initFishingInfo(): void {
    FishingProxy.Ins.GetFishingSystemInfoRequest();
    FishingProxy.Ins.GetFishListRequest();
    FishingProxy.Ins.GetFishingHistoryInfoRequest();
    for (const type of [TaskType.FisherBreakthrough, TaskType.FishingDaily]) TaskModule.Ins.fetch(type);
  }

  _openFishView(): void {
    if (UnlockMgr.Ins.checkPass(Feature.Fishing, true).allow) openScreen("FishingMainView");
  }

  get fishingInfo(): FishingInfo | undefined {
    return this.info;
  }

  /** Also takes over the end time of a cast that still runs on the server, and a fish that is still on the hook. */
  set fishingInfo(info: FishingInfo | undefined) {
    this.info = info;
    this.fishEquipInfoList = info?.equips ?? new List();
    if (!this._fishingRes) this.waitingFishingDt = info?.castDt ?? 0;
    if (info?.fish?.uuid) this.fishOnHook = info.fish;
    if (this.waitingFishing) this.hideResult();
    else this.placeCatch();
    this.awaitFullPower();
    this.dispatchEvent(FishingEventType.FishingInfoUpdate);
    this.dispatchEvent(FishingEventType.FishEquipInfoUpdate);
    this.scheduleHostCast();
  }

  // Casts

  /** Answer to the current cast, until its result is shown. */
  get fishingRes(): FishingR | undefined {
    return this._fishingRes;
  }

  get waitingFishing(): boolean {
    return !!this._fishingRes || this.waitingFishingDt >= TimerManager.Ins.getServerTime();
  }

  /** Server time at which the fish bites. */
  get waitTimeDt(): number {
    return this.waitingFishingDt - this._pullTime;
  }

  startFishing(): void {
    const blockedText = this.blockedText();
    if (blockedText) {
      this.hostFishing = false;
      TimeMgr.Ins.remove(this._fishingTimeOutCheck);
      return MsgUtils.Ins.addMidMsg(blockedText);
    }
    this.stopTimers();
    this._fishingTimeOutCheck = TimeMgr.Ins.callLater(CAST_SECONDS.again, () => this.startFishing());
    // The next fish may replace it on the hook.
    this.placeCatch();
    this.castRequest = FishingProxy.Ins.FishingRequest();
    this.waitingFishingDt = TimerManager.Ins.getServerTime() + CAST_SECONDS.underWay;
    this.hideResult();
  }

  /** Whether a bait is used up. The plain one is unlimited. */
  isBaitUsedUp(bait: number): boolean {
    return bait !== this._CONFIG_FishingNormalBait && BagModule.Ins.getItemNumByID(bait) <= 0;
  }

  /** Returns why a cast isn't possible; "" if it is. */
  private blockedText(): string {
    if (this.power <= 0) return i18n("体力不足");
    if (this.isBaitUsedUp(this.bait)) return i18n("当前鱼饵不足");
    if (this.boxFish.length >= this.boxSize) return i18n("鱼护已满，先卖掉一些鱼吧");
    return "";
  }

  updateFishingResult(reply: FishingR): void {
    TimeMgr.Ins.remove(this._fishingTimeOutCheck);
    if (reply.err) return this.onRefused(reply.err);
    const { fishingInfo, newHistoryInfo } = reply;
    if (!fishingInfo) return;
    if (newHistoryInfo) this.updateFishingHistoryInfo([newHistoryInfo]);
    const { waitTime, pullTime } = calFishingWaitTime(reply, ownRows);
    this._waitTime = waitTime;
    this._pullTime = pullTime;
    this.updatePowerInfo({ power: fishingInfo.power, recoverDt: fishingInfo.recoverDt });
    this.waitingFishingDt = TimerManager.Ins.getServerTime() + waitTime + pullTime;
    this._fishingRes = reply;
    this.hideResult();
    this.fishOnHook = reply.result === Result.Success ? fishingInfo.fish : undefined;
    TimeMgr.Ins.remove(this._fishingSchel);
    this._fishingSchel = TimeMgr.Ins.callLater(waitTime + pullTime, () => this.doDelayFishing());
    this.dispatchEvent(FishingEventType.FishingStatueUpdate, FishingStatusType.Start);
  }

  private onRefused(code: number): void {
    const row = ErrorCodeLO.get(code);
    if (row && row.showServerMsg > 0) PopMgr.Ins.show(i18n(row.errorStr));
    if (code !== STILL_FISHING_ERROR) {
      this.hostFishing = false;
      if (this._fishingRes) return;
      this._clearResultInfo();
      this.revealResult();
    } else if (this._fishingRes) {
      this._doResult();
    } else {
      FishingProxy.Ins.GetFishingSystemInfoRequest();
    }
  }

  private doDelayFishing(): void {
    this._doResult();
  }

  /** Applies the result of the cast and shows it. */
  private _doResult(): void {
    const { _fishingRes: reply, info } = this;
    if (!reply) return;
    TimeMgr.Ins.remove(this._fishingSchel);
    const { fish, fishTimes } = reply.fishingInfo!;
    // Some servers don't send the number of casts with a result.
    if (info) info.fishTimes = fishTimes || (info.fishTimes ?? 0) + 1;
    const isCaught = reply.result === Result.Success;
    this.currentfish = isCaught ? fish : undefined;
    this.waitingFishingDt = 0;
    this.dispatchEvent(FishingEventType.FishingStatueUpdate, FishingStatusType.Result);
    this._fishingRes = undefined;
    if (isCaught) {
      this.addFish(fish!);
      if (reply.newHistoryInfo?.num === 1) this.hasNewBoxFish = true;
    }
    this.updateLevel(reply.fishingInfo!);
    this.revealResult();
    if (isCaught && this.hostFishing) {
      TimeMgr.Ins.callLater(LANDING_SECONDS, () => {
        // The player may have sold it already.
        if (this.boxFish.some(({ uuid }) => uuid === fish!.uuid)) this.sellUnwanted(fish!);
      });
    }
    this.scheduleHostCast();
  }

  private _clearResultInfo(): void {
    this.stopTimers();
    this._fishingRes = undefined;
    this.waitingFishingDt = this._waitTime = this._pullTime = 0;
    this.dispatchEvent(FishingEventType.FishingStatueUpdate, FishingStatusType.Normal);
  }

  private stopTimers(): void {
    for (const timer of [this._fishingSchel, this._fishingTimeOutCheck, this.hostTimer]) TimeMgr.Ins.remove(timer);
  }

  // News that would give away the result of a cast

  /** Whether a cast's result is still to be shown. A reset forgets the cast, but not this. */
  get isResultHidden(): boolean {
    return this._isResultHidden;
  }

  /** Holds back what would give away the result, until that shows. If none comes, as after a reconnect, until the cast's time is over. */
  private hideResult(): void {
    this._isResultHidden = true;
    const revealIfNoneComes = (): void => {
      if (!this._fishingRes) this.revealResult();
    };
    this.revealAlarm.set(this.waitingFishingDt + 1, () => {
      // If the clock was corrected, the answer may still be under way.
      if (this.castRequest) this.castRequest.whenEnded(revealIfNoneComes);
      else revealIfNoneComes();
    });
  }

  private revealResult(): void {
    this._isResultHidden = false;
    this.revealAlarm.stop();
    if (this.hiddenLevel) this.updateLevel(this.hiddenLevel);
    this.placeCatch();
    for (const tell of this.hiddenNotices.splice(0)) TimeMgr.Ins.callLater(LANDING_SECONDS, tell);
    this.dispatchEvent(FishingEventType.FishingExpInfoUpdate);
    // Red dots have waited for this, see `mayShow`.
    NoticeMgr.Ins.checkSoon();
  }

  /** Asks the server to put the fish into the box: some wait for that. It can still be sold from there. */
  private placeCatch(): void {
    const fish = this.fishOnHook;
    if (!fish) return;
    this.fishOnHook = undefined;
    const request = FishingProxy.Ins.PlaceFishRequest();
    // The fish may be there already.
    request.isRepeated = true;
    request.whenEnded((outcome) => {
      if (outcome !== Outcome.Reply) this.fishOnHook ??= fish;
      else if (!this.getFish(fish.uuid ?? "")) FishingProxy.Ins.GetFishListRequest();
    });
  }

  /** Calls `tell` once the fish of the current cast has landed; at once without a cast. */
  afterCast(tell: () => void): void {
    if (this._isResultHidden) this.hiddenNotices.push(tell);
    else tell();
  }

  /** Whether a red dot may show: a new one waits for the end of the cast. */
  mayShow(key: number): boolean {
    return !this._isResultHidden || NoticeMgr.Ins.isNoticeShow(key);
  }

  /** Applies a level from a message of its own. During a cast it waits for the result. */
  onLevelUp(info: FishingInfo): void {
    if (!this._isResultHidden) this.updateLevel(info);
    else if (this._fishingRes) Object.assign(this._fishingRes.fishingInfo!, { fishingExp: 0 }, info);
    else this.hiddenLevel = info;
  }

  /** Also updates a result that is still to be shown: the level in it is older. */
  override updateLevel(info: FishingInfo): void {
    const { fishingLevel, fishingExp, fishingLevelUpRecord } = info;
    // Some servers only send it in a message of its own.
    if (!fishingLevel) return;
    this.hiddenLevel = undefined;
    Object.assign(this._fishingRes?.fishingInfo ?? {}, { fishingLevel, fishingExp, fishingLevelUpRecord });
    super.updateLevel(info);
  }

  // Automatic fishing

  get hostFishing(): boolean {
    return this._hostFishing;
  }

  set hostFishing(on: boolean) {
    if (on === this._hostFishing) return;
    this._hostFishing = on;
    this.dispatchEvent(FishingEventType.FishingHostChange);
    if (!on) TimeMgr.Ins.remove(this.hostTimer);
    else if (this.waitingFishing) this.scheduleHostCast();
    else this.startFishing();
  }

  get isHostUnlocked(): boolean {
    return (this.info?.fishTimes ?? 0) >= this.hostUnlockCasts;
  }

  /** Number of casts that unlocks automatic fishing. */
  get hostUnlockCasts(): number {
    return Number(ConfigMgr.getConstJson<number>("FishingHostUnlockCost") ?? 0);
  }

  /** Schedules the next automatic cast for after the current one. It only starts while the fishing screen is open. */
  scheduleHostCast(): void {
    TimeMgr.Ins.remove(this.hostTimer);
    if (!this._hostFishing || this._fishingRes) return;
    const remainingSeconds = this.waitingFishingDt - TimerManager.Ins.getServerTime();
    this.hostTimer = TimeMgr.Ins.callLater(Math.max(HOST_PAUSE_SECONDS, remainingSeconds + 1), () => {
      if (this.waitingFishing) this.scheduleHostCast();
      else if (UIMgr.Ins.isOpen("FishingMainView")) this.startFishing();
    });
  }

  getHostFilter(kind: FishingHostSwitchType): number {
    return this.cacheData(FishingCacheVo).host[kind];
  }

  setHostFilter(kind: FishingHostSwitchType, value: number): void {
    this.cacheData(FishingCacheVo).host[kind] = value;
    this.saveCacheData();
  }

  /** Sells a fish that doesn't pass the filters of automatic fishing. */
  private sellUnwanted({ uuid, code = 0 }: Fish): void {
    const row = FishLO.get(code);
    if (!row?.basePrice?.length) return;
    const wantedType = this.getHostFilter(FishingHostSwitchType.Type);
    const hasWantedType = !wantedType || row.type === wantedType;
    const hasWantedColor = row.color >= this.getHostFilter(FishingHostSwitchType.Color);
    if (!hasWantedType || !hasWantedColor) sellFish({ uuid }, { price: row.basePrice, isQuiet: true });
  }

  updateDebugInfo(infos: Iterable<string> = []): void {
    this.debugInfoMsg = List.of([...infos]);
    this.dispatchEvent(FishingEventType.FishingDebugInfoUpdate);
  }
}

afterCast.fill((tell) => FishingModule.Ins.afterCast(tell));
