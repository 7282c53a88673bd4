import { FishEquipUpgradeLO, FishHandbookLO, FishingExpLO, FishingGroundLO, FishLO } from "@/config/fishing";
import { ItemLO } from "@/config/item";
import type { TaskLO } from "@/config/task";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { Alarm, TimerManager } from "@/core/manager/TimerManager";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { port } from "@/extension/basecore/port";
import type { Triple } from "@/config/table";
import type { Carries } from "@/extension/eventListener/Listener";
import type {
  FishEquipInfo_Fishing_S2C as FishEquipInfo, FishHistoryInfo_Fishing_S2C as FishHistoryInfo,
  FishingSystemInfo_Fishing_S2C as FishingInfo, PowerInfo_Fishing_S2C as PowerInfo,
} from "@/proxy/proto/FishingProto";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { EPropType_Prop_Enum as Kind } from "@/proxy/proto/PropProto";
import { TaskType_Task_Enum as TaskType } from "@/proxy/proto/TaskProto";
import { energyAt, reachedAt, secondsToNext } from "@/rules/energy";
import { fitsOrder, gearLevel, isOrder, powerRecovery } from "@/rules/fishing";
import { ownRows } from "@/rules/rows";
import { BagModule } from "../bag/BagModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { TaskModule, type TaskVO } from "../task/TaskModule";
import { FishingEventType, type FishingStatusType } from "./FishingEnum";

/** A player's fishing data on the device. */
export class FishingCacheVo {
  /** Grounds that the player has entered. */
  grounds: number[] = [];
  /** Species that the player has looked at in the handbook. */
  looked: number[] = [];
  /** Baits that the player has seen. */
  baits: number[] = [];
  /** Filters of automatic fishing: the lowest colour, and the fish type or 0 for all. */
  host: [color: number, type: number] = [1, 0];
}

export const fishingPorts = {
  /** Whether a fish is in a hero's tank. */
  isInTank: port((_uuid: string): boolean => false),
};

/** A player's fishing data: energy, fish, orders, gear, grounds and the handbook. */
export class FishingRecords extends BaseModule {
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
  /** The fish shown on the hook. */
  currentfish: Fish | undefined;
  protected info: FishingInfo | undefined;
  private readonly fullPowerAlarm = new Alarm();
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

  // Server data

  /** Includes what has regenerated since the last update. */
  get power(): number {
    return energyAt(this.energy, powerRecovery(ownRows), TimerManager.Ins.getServerTime()).power;
  }

  /** Seconds until the next point; 0 at the limit. */
  get secondsToNextPower(): number {
    return secondsToNext(this.energy, powerRecovery(ownRows), TimerManager.Ins.getServerTime());
  }

  private get energy(): { power: number; recoverDt: number } {
    const { power = 0, recoverDt = 0 } = this.info ?? {};
    return { power, recoverDt };
  }

  updatePowerInfo({ power, recoverDt, buyTimes }: PowerInfo): void {
    if (!this.info) return;
    Object.assign(this.info, { power, recoverDt, ...(buyTimes !== undefined && { buyTimes }) });
    this.awaitFullPower();
    this.dispatchEvent(FishingEventType.FishingPowerInfoUpdate);
  }

  /** Dispatches an update when the energy is full. */
  protected awaitFullPower(): void {
    this.fullPowerAlarm.stop();
    const recovery = powerRecovery(ownRows);
    if (this.power >= recovery.limit) return;
    const fullDt = reachedAt(this.energy, recovery, recovery.limit);
    this.fullPowerAlarm.set(fullDt, () => this.dispatchEvent(FishingEventType.FishingPowerInfoUpdate));
  }

  get bait(): number {
    return this.info?.bait ?? this._CONFIG_FishingNormalBait;
  }

  set bait(bait: number) {
    if (this.info) this.info.bait = bait;
    this.dispatchEvent(FishingEventType.FishBaitUpdate);
  }

  /** Replaces a piece of gear in the list, or adds one that the list lacks. */
  updateFishEquip(equip: FishEquipInfo | undefined): void {
    if (!equip) return;
    const equips = [...this.fishEquipInfoList, equip];
    const equipByCode = Dictionary.of(equips.map((piece): [number, FishEquipInfo] => [piece.code ?? 0, piece]));
    this.fishEquipInfoList = equipByCode.getValues();
    this.dispatchEvent(FishingEventType.FishEquipInfoUpdate);
  }

  /** Updates only level and experience. */
  updateLevel({ fishingLevel, fishingExp, fishingLevelUpRecord = this.info?.fishingLevelUpRecord }: FishingInfo): void {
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

  /** Adds a fish, or updates it if a list has brought it already. */
  addFish(fish: Fish): void {
    const listedFish = this.getFish(fish.uuid ?? "");
    if (listedFish) Object.assign(listedFish, fish);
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

  /** Clears the hook. The fish is in the list already. */
  placeFish(): void {
    this.currentfish = undefined;
    this.dispatchEvent(FishingEventType.FishingListUpdate);
  }

  /** Fish in the box, without those in tanks. */
  get boxFish(): Fish[] {
    return this.fishList.getArray().filter(({ uuid }) => !fishingPorts.isInTank(uuid ?? ""));
  }

  get boxSize(): number {
    return ConfigMgr.getConstJson<number>("FishingBoxMaxSize") ?? 999;
  }

  // Orders

  /** Today's orders and other tasks, sorted by index. */
  get orders(): TaskVO[] {
    return [...TaskModule.Ins.getFishingDailyTask.getValues()].sort((a, b) => a.index - b.index);
  }

  /** Returns the least valuable fish that fits an order. */
  fishFor(order: TaskVO): Fish | undefined {
    const fittingFish = this.boxFish.filter(({ code = 0 }) => {
      const row = FishLO.get(code);
      return row && fitsOrder(order.config as TaskLO, row);
    });
    const worth = ({ code = 0, size = 0 }: Fish): number => FishLO.get(code)!.color * 10_000 + size;
    return fittingFish.sort((a, b) => worth(a) - worth(b))[0];
  }

  /** Whether the reward can be claimed, or a fish for the order be delivered. */
  isReady(task: TaskVO): boolean {
    if (isOrder(task.config as TaskLO)) return !task.isDone && !!this.fishFor(task);
    return task.isDone && !task.isTarget;
  }

  /** Returns the open order that a fish fits, unless the fish is in a tank. */
  orderFor({ code = 0, uuid = "" }: Fish): TaskVO | undefined {
    const row = FishLO.get(code);
    if (!row || fishingPorts.isInTank(uuid)) return undefined;
    return this.orders.find(({ config, isDone }) => !isDone && fitsOrder(config as TaskLO, row));
  }

  checkIsCanOrderCommitByFish(fish: Fish): boolean {
    return !!this.orderFor(fish);
  }

  // Things that the player hasn't seen yet

  /** All kinds of bait, owned or not. */
  get baits(): ItemLO[] {
    return ItemLO.rows.filter(({ type }) => (type as Kind) === Kind.EPropTypeFishBait);
  }

  private get unseenBaits(): number[] {
    const { baits } = this.cacheData(FishingCacheVo);
    return this.baits.map(({ id }) => id).filter((bait) => BagModule.Ins.getItemNumByID(bait) && !baits.includes(bait));
  }

  _checkNewBait(): boolean {
    return this.unseenBaits.length > 0;
  }

  /** Marks the owned baits as seen. */
  markBaitsSeen(): void {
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

  /** Grounds that the player has entered on this device, or has caught a fish in. */
  get goundEnterCache(): readonly number[] {
    const groundByFish = this.fishCodeMapChapter;
    const caughtFish = this.fishingHistoryInfoMap.getKeys().getArray();
    return [...this.cacheData(FishingCacheVo).grounds, ...caughtFish.map((code) => groundByFish.getValue(code) ?? 0)];
  }

  get grounds(): FishingGroundLO[] {
    return FishingGroundLO.rows;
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

  /** Whether an entry can be activated: all its fish have been caught. */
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

  markFishSeen(code: number): void {
    const { looked } = this.cacheData(FishingCacheVo);
    if (looked.includes(code)) return;
    looked.push(code);
    this.saveCacheData();
    this.dispatchEvent(FishingEventType.FishLookOverFishUpdate);
  }

  getHandBookProgressValueByChapterCode(chapter: number): { curValue: number; maxValue: number } {
    // Several entries may ask for the same fish.
    const codes = [...new Set(this.fishHandBookMap.getValue(chapter)?.flatMap(({ fishCfg }) => fishCfg ?? []))];
    return { curValue: codes.filter((code) => this.fishingHistoryInfoMap.contains(code)).length, maxValue: codes.length };
  }

  /** Handbook entries by chapter. */
  get fishHandBookMap(): Dictionary<number, FishHandbookLO[]> {
    const map = new Dictionary<number, FishHandbookLO[]>();
    for (const row of FishHandbookLO.rows) map.setValue(row.chapterId, [...(map.getValue(row.chapterId) ?? []), row]);
    return map;
  }

  /** Chapters, which are grounds, by species. */
  get fishCodeMapChapter(): Dictionary<number, number> {
    const entries = FishHandbookLO.rows;
    return Dictionary.of(entries.flatMap(({ fishCfg, chapterId }) => (fishCfg ?? []).map((code): [number, number] => [code, chapterId])));
  }

  // Level and gear

  get level(): FishingExpLO | null {
    return FishingExpLO.get(this.info?.fishingLevel ?? 1);
  }

  /** Tasks of the current level's breakthrough; none once that is done. */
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
    // A task that the server doesn't send holds nobody back.
    return breakthroughTasks.every((code) => group.getValue(code)?.isDone ?? true);
  }

  /** The next level of a piece; none at the top. */
  nextEquip(code: number): FishEquipUpgradeLO | undefined {
    const { level = 1 } = this.fishEquipInfoList.getArray().find((equip) => equip.code === code) ?? {};
    return gearLevel(code, level + 1, ownRows);
  }

  /** Whether a task of a breakthrough is done; 0 stands for none. */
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
