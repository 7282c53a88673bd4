import { FishEquipUpgradeLO, FishHandbookLO, FishingExpLO, FishingGroundLO, FishLO } from "@/config/fishing";
import { ItemLO } from "@/config/item";
import { ErrorCodeLO } from "@/config/preload";
import type { TaskLO } from "@/config/task";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { MsgUtils } from "@/core/utils/MsgUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { port } from "@/extension/basecore/port";
import { ins } from "@/extension/basecore/state";
import type { Triple } from "@/config/table";
import type { Carries } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import {
  EFishingResult_Fishing_Enum as Result, type FishEquipInfo_Fishing_S2C as FishEquipInfo,
  type FishHistoryInfo_Fishing_S2C as FishHistoryInfo, type FishingR_Fishing_S2C as FishingR,
  type FishingSystemInfo_Fishing_S2C as FishingInfo, type PowerInfo_Fishing_S2C as PowerInfo,
} from "@/proxy/proto/FishingProto";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { EPropType_Prop_Enum as Kind } from "@/proxy/proto/PropProto";
import { TaskType_Task_Enum as TaskType } from "@/proxy/proto/TaskProto";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { recovered, untilNext } from "@/rules/energy";
import { castSeconds, fitsOrder, gearLevel, powerTerms } from "@/rules/fishing";
import { ownRows } from "@/rules/rows";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { TaskModule, TaskModuleEventType, type TaskVO } from "../task/TaskModule";
import { FishingHostSwitchType } from "./FishingEnum";

export enum FishingEventType {
  /** All of it: a cast under way is forgotten. */
  FishingInfoUpdate,
  FishingListUpdate,
  FishEquipInfoUpdate,
  FishingSellResultUpdate,
  FishingHistoryUpdate,
  FishingBoxLevelUpdate,
  FishingBoxLevelWaiting,
  FishingBoxProgressUpdate,
  FishingBaitUpdate,
  FishingHandBookUpdate,
  FishingDebugInfoUpdate,
  FishingExpInfoUpdate,
  FishingLevelInfoUpdate,
  FishingChangeResultUpdate,
  FishingCommitOrderSuccess,
  FishingHostChange,
  FishingHandBookChapterSelected,
  GetHandbookTargetRewardRResponse,
  FishLookOverFishUpdate,
  FishingStatueUpdate,
  FishBaitUpdate,
  FishingPowerInfoUpdate,
}

export enum FishingStatusType {
  /** No cast runs, or it was reset. */
  Normal,
  /** The server has answered. */
  Start,
  /** Now it shows what has bitten. */
  Result,
}

/** Seconds without an answer after which a cast is sent again, and for which it counts as under way. */
const [AGAIN, UNDER_WAY] = [3, 10];
/** Seconds until a fish has landed, and between two casts of automatic fishing. */
export const LANDING = 1.5;
const HOST_PAUSE = 2.6;
const STILL_FISHING = 10004;
/** By the codes of the pieces. */
export const GEAR_DOTS = [NoticeType.FishingRodTask, NoticeType.FishingHookTask, NoticeType.FishingLineTask, NoticeType.FishingFloatTask];

/** What the device remembers of a player's fishing. */
class FishingCacheVo {
  grounds: number[] = [];
  looked: number[] = [];
  baits: number[] = [];
  /** What automatic fishing keeps: from which colour on, and of which kind, 0 for all. */
  host: [color: number, type: number] = [1, 0];
}

export const fishingPorts = {
  /** Lives with a hero. */
  isInTank: port((_uuid: string): boolean => false),
};

/** Fishing: the server decides each catch, and this shows it in its own time. */
@MVCRegister
export class FishingModule extends BaseModule {
  static get Ins(): FishingModule {
    return ins(FishingModule);
  }

  override readonly moduleId = Module.Fishing;
  override readonly isDaily = true;
  declare readonly events: Carries<FishingEventType, {
    [FishingEventType.FishingStatueUpdate]: [status: FishingStatusType];
    [FishingEventType.FishingSellResultUpdate]: [price: readonly Triple[]];
    [FishingEventType.FishingHandBookUpdate]: [code: number];
    [FishingEventType.FishingHandBookChapterSelected]: [chapter: number];
  }>;
  fishList = new List<Fish>();
  readonly fishingHistoryInfo = new List<FishHistoryInfo>();
  /** By code. */
  readonly fishingHistoryInfoMap = new Dictionary<number, FishHistoryInfo>();
  fishEquipInfoList = new List<FishEquipInfo>();
  /** What the screen shows on the hook. */
  currentfish: Fish | undefined;
  debugInfoMsg = new List<string>();
  waitingFishingDt = 0;
  private info: FishingInfo | undefined;
  private _fishingRes: FishingR | undefined;
  private _waitTime = 0;
  private _pullTime = 0;
  private _fishingTimeOutCheck = 0;
  private _fishingSchel = 0;
  private _hostFishing = false;
  private hostTimer = 0;
  private stopWaitingForPower?: () => void;
  private _hasNewBoxFish = false;

  get _CONFIG_FishingMaxPower(): number {
    return ConfigMgr.getConstValue("FishingMaxPower");
  }

  get _CONFIG_FishingNormalBait(): number {
    return ConfigMgr.getConstValue("FishingNormalBait");
  }

  get _CONFIG_FishingRecoveryCD(): number {
    return ConfigMgr.getConstValue("FishingRecoveryCD");
  }

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Module.Fishing, () => this._openFishView());
    const { FishingPowerFull, FishingDailyTask, FishingLevelUpgrade, FishingNewGround, FishingHandBookEntrance } = NoticeType;
    const dots: readonly (readonly [key: number, shows: () => boolean, ...events: FishingEventType[]])[] = [
      [FishingPowerFull, () => !!this.info && this.power >= this._CONFIG_FishingMaxPower, FishingEventType.FishingPowerInfoUpdate],
      [FishingDailyTask, () => this.orders.some((order) => !order.isDone && !!this.fishFor(order)), FishingEventType.FishingListUpdate],
      [FishingLevelUpgrade, () => this.checkFishingBreakthrough(), FishingEventType.FishingExpInfoUpdate],
      [FishingNewGround, () => this.grounds.some((ground) => this.isNewGround(ground)), FishingEventType.FishingLevelInfoUpdate],
      [
        FishingHandBookEntrance, () => this.fishHandBookMap.getKeys().getArray().some((chapter) => this.checkHandBookCanActive(chapter)),
        FishingEventType.FishingHistoryUpdate, FishingEventType.FishingHandBookUpdate,
      ],
      ...GEAR_DOTS.map((key, i) => [key, () => this.canUpgradeEquip(i + 1), FishingEventType.FishEquipInfoUpdate] as const),
    ];
    for (const [key, shows, ...events] of dots) {
      NoticeMgr.Ins.registerCB(key, shows, this, this.moduleId);
      NoticeMgr.Ins.updateOn(key, this, FishingEventType.FishingInfoUpdate, ...events);
    }
    NoticeMgr.Ins.registerCB(NoticeType.FishingNewBoxFish, this._checkNewBoxFish, this);
    NoticeMgr.Ins.registerCB(NoticeType.FishingNewBait, this._checkNewBait, this);
    NoticeMgr.Ins.updateOn([...GEAR_DOTS, NoticeType.FishingNewBait], BagModule.Ins, BagModuleEventType.Update);
    NoticeMgr.Ins.updateOn([FishingDailyTask, FishingLevelUpgrade], TaskModule.Ins, TaskModuleEventType.TaskUpdate);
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
    if (UnlockMgr.Ins.checkPass(Module.Fishing, true).allow) UIMgr.Ins.open("FishingMainView", UILayerType.View);
  }

  // What the server knows

  get fishingInfo(): FishingInfo | undefined {
    return this.info;
  }

  /** A cast that the server still runs is waited for. */
  set fishingInfo(info: FishingInfo | undefined) {
    this.info = info;
    this.fishEquipInfoList = info?.equips ?? new List();
    if (!this._fishingRes) this.waitingFishingDt = info?.castDt ?? 0;
    this.waitForPower();
    this.dispatchEvent(FishingEventType.FishingInfoUpdate);
    this.dispatchEvent(FishingEventType.FishEquipInfoUpdate);
    this.goOnFishing();
  }

  /** With what has come back since. */
  get power(): number {
    return recovered(this.energy, powerTerms(ownRows), TimerManager.Ins.getServerTime()).power;
  }

  /** Seconds until there is one more; 0 when there are enough. */
  get nextPower(): number {
    return untilNext(this.energy, powerTerms(ownRows), TimerManager.Ins.getServerTime());
  }

  private get energy(): { power: number; recoverDt: number } {
    const { power = 0, recoverDt = 0 } = this.info ?? {};
    return { power, recoverDt };
  }

  updatePowerInfo({ power, recoverDt, buyTimes }: PowerInfo): void {
    if (!this.info) return;
    Object.assign(this.info, { power, recoverDt, ...(buyTimes !== undefined && { buyTimes }) });
    this.waitForPower();
    this.dispatchEvent(FishingEventType.FishingPowerInfoUpdate);
  }

  /** Tells when all of it has come back. */
  private waitForPower(): void {
    this.stopWaitingForPower?.();
    const { most, interval } = powerTerms(ownRows);
    const missing = most - this.power;
    if (missing <= 0) return;
    const full = TimerManager.Ins.getServerTime() + this.nextPower + (missing - 1) * interval;
    this.stopWaitingForPower = TimerManager.Ins.at(full, () => this.dispatchEvent(FishingEventType.FishingPowerInfoUpdate));
  }

  get bait(): number {
    return this.info?.bait ?? this._CONFIG_FishingNormalBait;
  }

  set bait(bait: number) {
    if (this.info) this.info.bait = bait;
    this.dispatchEvent(FishingEventType.FishBaitUpdate);
  }

  /** A piece of gear as it is now. */
  updateFishEquip(equip: FishEquipInfo | undefined): void {
    if (!equip) return;
    const { fishEquipInfoList: list } = this;
    this.fishEquipInfoList = List.of(list.getArray().map((one) => (one.code === equip.code ? equip : one)));
    this.dispatchEvent(FishingEventType.FishEquipInfoUpdate);
  }

  /** Level and experience, as long as they are all that is new. */
  updateLevel({ fishingLevel, fishingExp, fishingLevelUpRecord }: FishingInfo): void {
    const hasRisen = (fishingLevel ?? 1) > (this.info?.fishingLevel ?? 1);
    Object.assign(this.info ?? {}, { fishingLevel, fishingExp, fishingLevelUpRecord });
    this.dispatchEvent(FishingEventType.FishingExpInfoUpdate);
    if (hasRisen) this.dispatchEvent(FishingEventType.FishingLevelInfoUpdate);
  }

  updateFishingHistoryInfo(records: Iterable<FishHistoryInfo> = []): void {
    for (const record of records) {
      this.fishingHistoryInfo.remove(this.fishingHistoryInfoMap.getValue(record.code ?? 0)!);
      this.fishingHistoryInfo.add(record);
      this.fishingHistoryInfoMap.setValue(record.code ?? 0, record);
    }
    this.dispatchEvent(FishingEventType.FishingHistoryUpdate);
  }

  // Fish

  getFish(uuid: string): Fish | undefined {
    return this.fishList.getArray().find((fish) => fish.uuid === uuid);
  }

  updateFishList(fish: Iterable<Fish> = []): void {
    this.fishList = List.of([...fish]);
    this.dispatchEvent(FishingEventType.FishingListUpdate);
  }

  /** One that a list has brought already isn't there twice. */
  addFish(fish: Fish): void {
    const known = this.getFish(fish.uuid ?? "");
    if (known) Object.assign(known, fish);
    else this.fishList.add(fish);
    this.dispatchEvent(FishingEventType.FishingListUpdate);
  }

  removeFish(uuid: string): void {
    const fish = this.getFish(uuid);
    if (!fish) return;
    this.fishList.remove(fish);
    if (this.currentfish?.uuid === uuid) this.currentfish = undefined;
    this.dispatchEvent(FishingEventType.FishingListUpdate);
  }

  /** The fish on the hook goes into the box, where it has been all along. */
  placeFish(): void {
    this.currentfish = undefined;
    this.dispatchEvent(FishingEventType.FishingListUpdate);
  }

  /** Those that take room in the box. */
  get boxFish(): Fish[] {
    return this.fishList.getArray().filter(({ uuid }) => !fishingPorts.isInTank(uuid ?? ""));
  }

  get boxSize(): number {
    return ConfigMgr.getConstValue("FishingBoxMaxSize");
  }

  // Casts

  /** The answer of a cast whose fish isn't out of the water yet. */
  get fishingRes(): FishingR | undefined {
    return this._fishingRes;
  }

  get waitingFishing(): boolean {
    return !!this._fishingRes || this.waitingFishingDt >= TimerManager.Ins.getServerTime();
  }

  /** When the fish bites. */
  get waitTimeDt(): number {
    return this.waitingFishingDt - this._pullTime;
  }

  startFishing(): void {
    const refusal = this.refusal();
    if (refusal) {
      this.hostFishing = false;
      TimeMgr.Ins.remove(this._fishingTimeOutCheck);
      return MsgUtils.Ins.addMidMsg(refusal);
    }
    this.stopTimers();
    this._fishingTimeOutCheck = TimeMgr.Ins.callLater(AGAIN, () => this.startFishing());
    FishingProxy.Ins.FishingRequest();
    this.waitingFishingDt = TimerManager.Ins.getServerTime() + UNDER_WAY;
  }

  private refusal(): string {
    const { bait } = this;
    if (this.power <= 0) return i18n("体力不足");
    if (bait !== this._CONFIG_FishingNormalBait && BagModule.Ins.getItemNumByID(bait) <= 0) return i18n("当前鱼饵不足");
    return this.boxFish.length < this.boxSize ? "" : i18n("鱼护已满，先卖掉一些鱼吧");
  }

  updateFishingResult(reply: FishingR): void {
    TimeMgr.Ins.remove(this._fishingTimeOutCheck);
    if (reply.err) return this.onRefused(reply.err);
    const { fishingInfo, newHistoryInfo } = reply;
    if (!fishingInfo) return;
    if (newHistoryInfo) this.updateFishingHistoryInfo([newHistoryInfo]);
    const { waitTime, pullTime } = castSeconds(reply, ownRows);
    this._waitTime = waitTime;
    this._pullTime = pullTime;
    this.updatePowerInfo({ power: fishingInfo.power, recoverDt: fishingInfo.recoverDt });
    this.waitingFishingDt = TimerManager.Ins.getServerTime() + waitTime + pullTime;
    this._fishingRes = reply;
    TimeMgr.Ins.remove(this._fishingSchel);
    this._fishingSchel = TimeMgr.Ins.callLater(waitTime + pullTime, () => this.doDelayFishing());
    this.dispatchEvent(FishingEventType.FishingStatueUpdate, FishingStatusType.Start);
  }

  private onRefused(code: number): void {
    const row = ErrorCodeLO.get(code);
    if (row && row.showServerMsg > 0) PopMgr.Ins.show(row.errorStr);
    if (code !== STILL_FISHING) this.hostFishing = false;
    else if (this._fishingRes) this._doResult();
    else FishingProxy.Ins.GetFishingSystemInfoRequest();
  }

  private doDelayFishing(): void {
    this._doResult();
  }

  /** What the cast has brought counts now, and the screen shows it. */
  private _doResult(): void {
    const { _fishingRes: reply, info } = this;
    if (!reply) return;
    TimeMgr.Ins.remove(this._fishingSchel);
    const { fish, fishTimes } = reply.fishingInfo!;
    if (info) info.fishTimes = fishTimes;
    const isCaught = reply.result === Result.Success;
    this.currentfish = isCaught ? fish : undefined;
    this.waitingFishingDt = 0;
    this.dispatchEvent(FishingEventType.FishingStatueUpdate, FishingStatusType.Result);
    this._fishingRes = undefined;
    if (isCaught) this.addFish(fish!);
    if (isCaught && reply.newHistoryInfo?.num === 1) this.hasNewBoxFish = true;
    this.updateLevel(reply.fishingInfo!);
    if (isCaught && this.hostFishing) TimeMgr.Ins.callLater(LANDING, () => this.sellPlain(fish!));
    this.goOnFishing();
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

  // Automatic fishing

  get hostFishing(): boolean {
    return this._hostFishing;
  }

  set hostFishing(on: boolean) {
    if (on === this._hostFishing) return;
    this._hostFishing = on;
    this.dispatchEvent(FishingEventType.FishingHostChange);
    if (!on) TimeMgr.Ins.remove(this.hostTimer);
    else if (this.waitingFishing) this.goOnFishing();
    else this.startFishing();
  }

  get isHostOpen(): boolean {
    return (this.info?.fishTimes ?? 0) >= this.hostUnlock;
  }

  /** Casts that open it. */
  get hostUnlock(): number {
    return Number(ConfigMgr.getConstJson<number>("FishingHostUnlockCost") ?? 0);
  }

  /** The next cast, once the fish has landed and the server is through with the last one. It waits for somebody to look on. */
  goOnFishing(): void {
    TimeMgr.Ins.remove(this.hostTimer);
    if (!this._hostFishing || this._fishingRes) return;
    const left = this.waitingFishingDt - TimerManager.Ins.getServerTime();
    this.hostTimer = TimeMgr.Ins.callLater(Math.max(HOST_PAUSE, left + 1), () => {
      if (this.waitingFishing) this.goOnFishing();
      else if (UIMgr.Ins.isOpen("FishingMainView")) this.startFishing();
    });
  }

  hostChoice(kind: FishingHostSwitchType): number {
    return this.cacheData(FishingCacheVo).host[kind];
  }

  chooseHost(kind: FishingHostSwitchType, value: number): void {
    this.cacheData(FishingCacheVo).host[kind] = value;
    this.saveCacheData();
  }

  /** Sells what the player doesn't want to keep. */
  private sellPlain({ uuid, code = 0 }: Fish): void {
    const row = FishLO.get(code);
    const type = this.hostChoice(FishingHostSwitchType.Type);
    const isWanted = !row || (row.color >= this.hostChoice(FishingHostSwitchType.Color) && (!type || row.type === type));
    if (!isWanted && row.basePrice?.length) FishingProxy.Ins.SellFishRequest({ uuid }, [null, true, row.basePrice]);
  }

  // Orders

  /** Of today, in their order. */
  get orders(): TaskVO[] {
    return [...TaskModule.Ins.getFishingDailyTask.getValues()].sort((a, b) => a.index - b.index);
  }

  /** The plainest fish that an order takes. */
  fishFor(order: TaskVO): Fish | undefined {
    const fits = this.boxFish.filter(({ code = 0 }) => FishLO.get(code) && fitsOrder(order.config as TaskLO, FishLO.get(code)!));
    const worth = ({ code = 0, size = 0 }: Fish): number => FishLO.get(code)!.color * 10_000 + size;
    return fits.sort((a, b) => worth(a) - worth(b))[0];
  }

  orderFor({ code = 0, uuid = "" }: Fish): TaskVO | undefined {
    const row = FishLO.get(code);
    if (!row || fishingPorts.isInTank(uuid)) return undefined;
    return this.orders.find(({ config, isDone }) => !isDone && fitsOrder(config as TaskLO, row));
  }

  checkIsCanOrderCommitByFish(fish: Fish): boolean {
    return !!this.orderFor(fish);
  }

  // What the player has not seen yet

  /** Every kind. */
  get baits(): ItemLO[] {
    return [...ItemLO.store.getValues()].filter(({ type }) => (type as Kind) === Kind.EPropTypeFishBait);
  }

  private get unseenBaits(): number[] {
    const { baits } = this.cacheData(FishingCacheVo);
    return this.baits.map(({ id }) => id).filter((bait) => BagModule.Ins.getItemNumByID(bait) && !baits.includes(bait));
  }

  _checkNewBait(): boolean {
    return this.unseenBaits.length > 0;
  }

  /** The player has them all before him. */
  lookAtBaits(): void {
    this.cacheData(FishingCacheVo).baits.push(...this.unseenBaits);
    this.saveCacheData();
    NoticeMgr.Ins.updateNotice(NoticeType.FishingNewBait);
  }

  _checkNewBoxFish(): boolean {
    return this._hasNewBoxFish;
  }

  set hasNewBoxFish(on: boolean) {
    this._hasNewBoxFish = on;
    NoticeMgr.Ins.updateNotice(NoticeType.FishingNewBoxFish);
  }

  // Grounds and handbook

  get goundEnterCache(): readonly number[] {
    return this.cacheData(FishingCacheVo).grounds;
  }

  get grounds(): FishingGroundLO[] {
    return [...FishingGroundLO.store.getValues()];
  }

  isNewGround({ id, unlockLevel }: FishingGroundLO): boolean {
    return unlockLevel > 0 && unlockLevel <= (this.info?.fishingLevel ?? 1) && !this.goundEnterCache.includes(id);
  }

  goToGround(sceneId = 1): void {
    const { grounds } = this.cacheData(FishingCacheVo);
    if (!grounds.includes(sceneId)) grounds.push(sceneId);
    this.saveCacheData();
    if (this.info) this.info.sceneId = sceneId;
    this.dispatchEvent(FishingEventType.FishingChangeResultUpdate);
    NoticeMgr.Ins.updateNotice(NoticeType.FishingNewGround);
  }

  isActivated(code: number): boolean {
    return !!this.info?.handBooks?.contains(code);
  }

  /** Each of its fish has been caught. */
  canActivate({ code, fishCfg }: FishHandbookLO): boolean {
    return !this.isActivated(code) && !!fishCfg?.every((fish) => this.fishingHistoryInfoMap.contains(fish));
  }

  checkHandBookCanActive(chapter: number): boolean {
    return !!this.fishHandBookMap.getValue(chapter)?.some((entry) => this.canActivate(entry));
  }

  activateHandBook(code: number): void {
    if (this.info) this.info.handBooks = List.of([...(this.info.handBooks ?? []), code]);
    this.dispatchEvent(FishingEventType.FishingHandBookUpdate, code);
  }

  /** Species that the player has looked at in the handbook. */
  get fishingHandBookLookFish(): Dictionary<number, boolean> {
    return Dictionary.of(this.cacheData(FishingCacheVo).looked.map((code) => [code, true]));
  }

  lookAt(code: number): void {
    const { looked } = this.cacheData(FishingCacheVo);
    if (looked.includes(code)) return;
    looked.push(code);
    this.saveCacheData();
    this.dispatchEvent(FishingEventType.FishLookOverFishUpdate);
  }

  getHandBookProgressValueByChapterCode(chapter: number): { curValue: number; maxValue: number } {
    const codes = this.fishHandBookMap.getValue(chapter)?.flatMap(({ fishCfg }) => fishCfg ?? []) ?? [];
    return { curValue: codes.filter((code) => this.fishingHistoryInfoMap.contains(code)).length, maxValue: codes.length };
  }

  /** The entries of each chapter. */
  get fishHandBookMap(): Dictionary<number, FishHandbookLO[]> {
    const map = new Dictionary<number, FishHandbookLO[]>();
    for (const row of FishHandbookLO.store.getValues()) map.setValue(row.chapterId, [...(map.getValue(row.chapterId) ?? []), row]);
    return map;
  }

  get fishCodeMapChapter(): Dictionary<number, number> {
    const entries = [...FishHandbookLO.store.getValues()];
    return Dictionary.of(entries.flatMap(({ fishCfg, chapterId }) => (fishCfg ?? []).map((code): [number, number] => [code, chapterId])));
  }

  updateDebugInfo(infos: Iterable<string> = []): void {
    this.debugInfoMsg = List.of([...infos]);
    this.dispatchEvent(FishingEventType.FishingDebugInfoUpdate);
  }

  // Level and gear

  get level(): FishingExpLO | null {
    return FishingExpLO.get(this.info?.fishingLevel ?? 1);
  }

  /** The tasks of the present level, whose breakthrough is still to come. */
  get breakthroughTasks(): readonly number[] {
    const { fishingLevel = 1, fishingLevelUpRecord } = this.info ?? {};
    return fishingLevelUpRecord?.contains(fishingLevel) ? [] : (this.level?.taskList ?? []);
  }

  checkFishingBreakthrough(): boolean {
    return this._checkFishingLevelTaskDone();
  }

  private _checkFishingLevelTaskDone(): boolean {
    const { breakthroughTasks } = this;
    const group = TaskModule.Ins.taskAllInfo.getValue(TaskType.FisherBreakthrough);
    if (!this.info || !breakthroughTasks.length || !group?.length) return false;
    return breakthroughTasks.every((code) => group.getValue(code)?.isDone ?? true);
  }

  /** The next level of a piece; none at the top. */
  nextEquip(code: number): FishEquipUpgradeLO | undefined {
    const { level = 1 } = this.fishEquipInfoList.getArray().find((equip) => equip.code === code) ?? {};
    return gearLevel(code, level + 1, ownRows);
  }

  isTaskDone(code: number): boolean {
    return !code || !!TaskModule.Ins.taskAllInfo.getValue(TaskType.FisherBreakthrough)?.getValue(code)?.isDone;
  }

  canUpgradeEquip(code: number): boolean {
    const next = this.nextEquip(code);
    return !!next && this.isTaskDone(next.unlockTask) && EntityDataLoader.Ins.checkEnough(next.costs ?? []);
  }

  /** Gear by piece and level. */
  get fishEquipUpgradeMap(): Dictionary<number, Dictionary<number, FishEquipUpgradeLO>> {
    const map = new Dictionary<number, Dictionary<number, FishEquipUpgradeLO>>();
    for (const row of FishEquipUpgradeLO.store) {
      if (!map.contains(row.code)) map.add(row.code, new Dictionary());
      map.getValue(row.code)!.add(row.level, row);
    }
    return map;
  }
}
