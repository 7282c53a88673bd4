import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { Answers } from "@/core/manager/Answers";
import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { Alarm, TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { Json } from "@/extension/basecore/Json";
import type { Carries, EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type {
  CanInfo_Friend_S2C as Dish, CanRecord_Friend_S2C as DishRecord, DisturbInfo_Friend_S2C as Damage, FriendInfo_Friend_S2C as Friend,
  GetFriendPetCanInfoR_Friend_S2C, GetPlayerCanInfo_Friend_C2S, GetPlayerCanInfoR_Friend_S2C, PetCanInfo_Friend_S2C as HomeDish,
  PetPlayerInfo_Friend_S2C, PowerInfo_Friend_S2C as PowerInfo,
} from "@/proxy/proto/FriendProto";
import type { BaseInfo_GameDef_S2C, SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { type Energy, energyAt, secondsToNext } from "@/rules/energy";
import { DishState, dishState, MAX_DISHES, powerRecovery } from "@/rules/friend";
import { ownRows } from "@/rules/rows";
import { battleKind } from "../battle/battleKind";
import { CommonModule } from "../common/CommonModule";
import { EntityDataParser, rewardPorts } from "../common/entites/EntityDataParser";
import type { ServerRewardList } from "../common/entites/ServerRewardList";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { FriendEventType } from "./FriendEventType";
import { DisturbInfoFriendS2CVo, FriendHomelandMainViewOpenWay } from "./FriendViewType";

type DamageEvent = FriendEventType.DisturbInfoUpdate | FriendEventType.DisturbRResponse | FriendEventType.ClearHomeRResponse;

/** Item id of the homelands' energy. */
export const ENERGY_ITEM = 30000120;

const myId = (): number => PlayerModule.Ins.playerId;
const now = (): number => TimerManager.Ins.getServerTime();

/** What happens in homelands: dishes that players take from each other, damage, and the energy that all this costs. */
export abstract class Homelands extends BaseModule {
  declare readonly events: Carries<FriendEventType, {
    [FriendEventType.DisturbInfoUpdate]: [playerId: number];
    [FriendEventType.DisturbRResponse]: [playerId: number, type: number];
    [FriendEventType.ClearHomeRResponse]: [playerId: number, types: readonly number[]];
    [FriendEventType.GetPlayerCanInfo]: [request: GetPlayerCanInfo_Friend_C2S, reply: GetPlayerCanInfoR_Friend_S2C];
  }>;

  /** Comes from the subclass, as the proxy imports that. */
  protected abstract get requests(): FriendProxy;
  abstract getFriend(playerId: number): Friend | undefined;

  override onEnterGame(): void {
    for (const id of [Feature.FriendHome, Feature.FriendPower]) JumpMgr.Ins.addModuleJumpConfig(id, () => this.jumpToFriendHome());
    battleKind(BattleType.EBattleTypeFriendCan, { name: i18n("抢夺"), bgPath: "battle/bg/jiayuan_bg_zdcj" });
    SDKMgr.Ins.onAdWatched(ADV_FUNTION_NAME.FriendCanReward, () => this._advPlayFinish());
    const { FriendHomeLand, Friend_Can, Friend_Record, FriendPet, FriendPetNewMail, Friend_DisturbTimes, GameHallEntrance } = NoticeType;
    NoticeMgr.Ins.setChildType(FriendHomeLand, [
      Friend_Can, Friend_Record, FriendPet, FriendPetNewMail, Friend_DisturbTimes, GameHallEntrance,
    ]);
    NoticeMgr.Ins.registerCB(Friend_Can, this.hasCanReward, this, Feature.FriendHome);
    NoticeMgr.Ins.registerCB(Friend_Record, this.isHaveNewRecord, this, Feature.FriendHome);
  }

  jumpToFriendHome(): void {
    const { allow, ext } = UnlockMgr.Ins.checkPass(Feature.FriendHome);
    if (!allow) return PopMgr.Ins.show(ext.tips ?? "");
    CommonModule.Ins.switchMainState(Feature.Risk, true);
    openScreen("FriendHomelandMainView", { playerId: myId(), openWay: FriendHomelandMainViewOpenWay.None });
  }

  // Energy

  powerInfo: PowerInfo | undefined;
  private readonly powerAlarm = new Alarm();

  /** Includes what has regenerated since the last update. */
  get power(): number {
    return energyAt(this.energy, powerRecovery(ownRows), now()).power;
  }

  /** Seconds until the next point; 0 if none comes. */
  get secondsToNextPower(): number {
    return this.powerInfo ? secondsToNext(this.energy, powerRecovery(ownRows), now()) : 0;
  }

  private get energy(): Energy {
    const { power = 0, recoverDt = 0 } = this.powerInfo ?? {};
    return { power, recoverDt };
  }

  /** Dispatches an update now, and with each point that regenerates. */
  updatePowerInfo(powerInfo: PowerInfo | undefined): void {
    this.powerInfo = powerInfo;
    const { secondsToNextPower } = this;
    const nextPowerDt = secondsToNextPower ? now() + secondsToNextPower : Infinity;
    this.powerAlarm.set(nextPowerDt, () => this.updatePowerInfo(powerInfo));
    this.dispatchEvent(FriendEventType.POWER_INFO_UPDATE);
  }

  /** Subtracts the cost of a request whose reply doesn't contain the new energy. */
  spendPower(cost: number): void {
    if (!this.powerInfo) return;
    const { power, recoverDt } = energyAt(this.energy, powerRecovery(ownRows), now());
    this.updatePowerInfo(Object.assign(this.powerInfo, { power: Math.max(power - cost, 0), recoverDt }));
  }

  isPowerEnough(cost: number, openBuy = true): boolean {
    if (!this.powerInfo) {
      PopMgr.Ins.show(i18n("数据错误 powerInfo"));
      return false;
    }
    if (this.power >= cost) return true;
    if (openBuy) this.openBuyPowerView();
    return false;
  }

  openBuyPowerView(): void {
    const timesBought = (): number => this.powerInfo?.buyTimes ?? 0;
    openScreen("CommonBuyTimesPanel", {
      itemCfg: { type: Entity.EEntityTypeItem, code: ENERGY_ITEM, num: ConfigMgr.getConstJson<number>("FriendBuyPower") ?? 1 },
      moduleId: Feature.FriendPower,
      get hasBuyNum() {
        return timesBought();
      },
      maxBuyNum: ConfigMgr.getConstJson<number>("FriendBuyPowerLimit") ?? 99,
      buyCB: (num) => this.requests.BuyPowerRequest({ num }),
    });
  }

  // Dishes

  /** The dishes of friends and of the player's own homeland; the best first. */
  canList: readonly HomeDish[] = [];
  /** The dishes that the player holds, wherever they stand. */
  selfCans: readonly { canInfo: Dish }[] = [];
  master: number | undefined;
  petPlayers: readonly PetPlayerInfo_Friend_S2C[] = [];
  /** Advertisements watched for dishes today, and when the last one was. */
  watchAdNum: number | undefined;
  watchAdDt: number | undefined;

  updateCanInfo(info: Partial<GetFriendPetCanInfoR_Friend_S2C> | undefined): void {
    if (!info) return;
    if (info.friendInfos) this.canList = sorted(info.friendInfos);
    if (info.capCans) this.updateSelfCanList(info.capCans);
    this.updatePowerInfo(info.powerInfo);
    this.updateMasterId(info.master);
    this.updatePetPlayers(info.petPlayers);
    this.updateWatchedAdNum(info.watchedAdNum);
    this.updateWatchAdTime(info.watchAdTime);
    NoticeMgr.Ins.updateNotice(NoticeType.Friend_Can);
  }

  updateFriendCanList(dishes: Iterable<HomeDish> = []): void {
    for (const dish of dishes) {
      const { playerId: ownerId = 0 } = dish;
      this.canInfoStore.delete(ownerId);
      if (ownerId === myId() || this.getFriend(ownerId)) this.addCanList(dish);
      // The dish may have been that of a former friend.
      else this.canList = this.cansExcept(ownerId);
    }
    this.dispatchEvent(FriendEventType.CAN_UPDATE);
  }

  addCanList(dish: HomeDish): void {
    this.canList = sorted([...this.cansExcept(dish.playerId), dish]);
  }

  /** Removes a former friend's dish, unless the player holds it. */
  protected dropCanOf(playerId: number): void {
    if (this.getCanByPlayerId(playerId)?.canInfo?.playerId !== myId()) this.canList = this.cansExcept(playerId);
  }

  private cansExcept(ownerId: number | undefined): readonly HomeDish[] {
    return this.canList.filter(({ playerId }) => playerId !== ownerId);
  }

  updateSelfCanList(capCans: Iterable<Dish>): void {
    this.selfCans = Array.from(capCans, (canInfo) => ({ canInfo }));
    this.dispatchEvent(FriendEventType.CAN_UPDATE);
  }

  updateMasterId(master: number | undefined): void {
    this.master = master;
  }

  updatePetPlayers(players: Iterable<PetPlayerInfo_Friend_S2C> | undefined): void {
    if (players) this.petPlayers = [...players];
  }

  updateWatchedAdNum(times: number | undefined): void {
    this.watchAdNum = times;
  }

  updateWatchAdTime(time: number | undefined): void {
    this.watchAdDt = time;
  }

  getCanByPlayerId(playerId: number): HomeDish | undefined {
    return this.canList.find((dish) => dish.playerId === playerId);
  }

  getMyselfCan(): HomeDish | undefined {
    return myId() ? this.getCanByPlayerId(myId()) : undefined;
  }

  // Dishes of strangers

  private readonly canInfoStore = new Answers<{ petCanInfo?: HomeDish }, number>();

  /** Calls back with any player's dish, which may be cached for `ttl` seconds. */
  getOtherCanInfo(playerId: number, ttl: number, callback?: (dish: HomeDish | undefined) => void): void {
    const dt = Math.floor(Date.now() / 1000);
    const cachedReply = this.canInfoStore.get(playerId, (cachedDt) => cachedDt + ttl > dt);
    if (cachedReply) return callback?.(cachedReply.petCanInfo);
    const request = { playerId };
    this.requests.GetPlayerCanInfoRequest(request, [request, dt, callback]);
  }

  GetPlayerCanInfoRResponse(reply: GetPlayerCanInfoR_Friend_S2C, [request, dt, callback]: EventArgs): void {
    const { playerId } = (request ?? {}) as GetPlayerCanInfo_Friend_C2S;
    if (!playerId) return;
    if (reply.err) this.log(`dish of ${playerId}: ${reply.err}`);
    else this.canInfoStore.set(playerId, reply, dt as number);
    (callback as ((dish: HomeDish | undefined) => void) | undefined)?.(reply.petCanInfo);
    this.dispatchEvent(FriendEventType.GetPlayerCanInfo, request as GetPlayerCanInfo_Friend_C2S, reply);
  }

  /** Returns the dish in a homeland, as last heard of. */
  getDish(ownerId: number): Dish | undefined {
    return this.getCanByPlayerId(ownerId)?.canInfo ?? this.canInfoStore.get(ownerId)?.petCanInfo?.canInfo;
  }

  // Taking dishes

  /** Energy that taking a dish costs. */
  get takePowerCost(): number {
    return ConfigMgr.getConstValue<number>("FriendRobCansPower");
  }

  /** Whether the player can take a dish, or holds it. With `includesFinished`, finished dishes are allowed, too. */
  canTake(dish: Dish | undefined, { showsReason = true, includesFinished = false } = {}): boolean {
    const state = dishState(dish, now());
    const { takePowerCost: cost } = this;
    const refuse = (text: string): false => {
      if (showsReason) PopMgr.Ins.show(text);
      return false;
    };
    if (state === DishState.None) return refuse(i18n("没有可以占领的料理"));
    if (state === DishState.Making) return refuse(i18n("制作中"));
    const hasPower = showsReason ? this.isPowerEnough(cost) : this.power >= cost;
    if (!hasPower) return false;
    if (dish!.playerId === myId()) return true;
    if (state === DishState.Ready && !includesFinished) return refuse(i18n(dish!.openDt ? "午时已到，不可抢夺" : "没有可以占领的料理"));
    if (this.selfCans.length >= MAX_DISHES) return refuse(i18n`已占领满${MAX_DISHES}个料理`);
    if (this.selfCans.some(({ canInfo }) => canInfo.level === dish!.level)) return refuse(i18n("已占领同等级料理"));
    return true;
  }

  /** Whether a held dish is finished, or the player can take another one. */
  hasCanReward(): boolean {
    const nextReadyDt = Math.min(...this.selfCans.map(({ canInfo }) => canInfo.openDt ?? 0));
    return now() >= nextReadyDt || this.hasDishToTake();
  }

  private hasDishToTake(): boolean {
    // Some servers send the dishes without the energy.
    const isTired = !!this.powerInfo && this.power < this.takePowerCost;
    if (isTired || this.selfCans.length >= MAX_DISHES) return false;
    const heldLevels = new Set(this.selfCans.map(({ canInfo }) => canInfo.level));
    return this.canList.some(({ canInfo: dish }) => dishState(dish, now()) === DishState.Free && !heldLevels.has(dish!.level));
  }

  private _advPlayFinish(): void {
    this.requests.OpenCanRequest({ watchAd: true }, [{ watchAd: true }]);
  }

  // Records of fights for dishes

  private _records: readonly DishRecord[] = [];
  private _addRecordFlag = false;

  get records(): readonly DishRecord[] {
    return this._records;
  }

  set records(records: Iterable<DishRecord> | undefined) {
    this._records = [...(records ?? [])];
    this.dispatchEvent(FriendEventType.CAN_RECORD_UPDATE);
  }

  get addRecordFlag(): boolean {
    return this._addRecordFlag;
  }

  /** Whether the server has new records that haven't been fetched. */
  set addRecordFlag(value: boolean) {
    this._addRecordFlag = value;
    NoticeMgr.Ins.updateNotice(NoticeType.Friend_Record);
  }

  addRecordList(records: Iterable<DishRecord> | undefined): void {
    if (!records) return;
    for (const record of records) {
      if (!this._records.includes(record)) this._records = [record, ...this._records];
    }
    this.dispatchEvent(FriendEventType.CAN_RECORD_UPDATE);
  }

  getRecordInfoByUuid(uuid: string): DishRecord | undefined {
    return this._records.find((record) => record.uuid === uuid);
  }

  /** Replaces a record, or marks one as read; without an id, marks all. */
  updateRecordInfo(record?: DishRecord, uuid = record?.uuid): void {
    if (uuid && !this.getRecordInfoByUuid(uuid)) return;
    this.records = this._records.map((oldRecord) => {
      if (uuid && oldRecord.uuid !== uuid) return oldRecord;
      return record ?? { ...oldRecord, isRead: true };
    });
  }

  isHaveNewRecord(): boolean {
    return this.addRecordFlag || this._records.some(({ isRead }) => !isRead);
  }

  // Damage

  private readonly damages = new Map<number, DisturbInfoFriendS2CVo>();
  private heldReward: ServerRewardList | undefined;
  /** Id of the player whose homeland is on the screen, or 0. */
  shownHome = 0;
  /** Owner of the homeland on the screen, once known. */
  homeOwner: BaseInfo_GameDef_S2C | undefined;

  /** Called when another homeland comes on the screen, or none (0). Pays the reward that an animation there still holds back. */
  switchHome(playerId: number): void {
    if (playerId !== this.shownHome) this.handleCacheDisturbOrClientReward(true);
    this.shownHome = playerId;
  }

  /** `extra` is what the event carries besides the owner's id. */
  updateDisturbInfo(playerId: number, info: Damage, event: DamageEvent, extra?: number | readonly number[]): void {
    const damage = this.damages.get(playerId) ?? new DisturbInfoFriendS2CVo();
    this.damages.set(playerId, damage);
    damage.disturbInfo = info;
    damage.beDisturbFlagDic.clear();
    for (const [type, culpritId] of damagePairs(info.beDisturbFlag)) damage.beDisturbFlagDic.add(type, culpritId);
    (this.dispatchEvent as (event: number, ...args: unknown[]) => void)(event, playerId, extra);
  }

  getDisturbInfoByPlayerId(playerId: number): DisturbInfoFriendS2CVo | undefined {
    return this.damages.get(playerId);
  }

  getMyDisturbInfo(): DisturbInfoFriendS2CVo | undefined {
    return myId() ? this.damages.get(myId()) : undefined;
  }

  /** Returns the first newly damaged thing, or 0. */
  newDamage(playerId: number, flags: string | undefined): number {
    const knownDamage = this.damages.get(playerId)?.beDisturbFlagDic;
    const damagedTypes = damagePairs(flags).map(([type]) => type);
    return damagedTypes.find((type) => !knownDamage?.contains(type)) ?? 0;
  }

  /** Pays the reward that is held, with or without a pop-up. Holds the new one until its animation has played. */
  handleCacheDisturbOrClientReward(show: boolean, reward?: SClientReward_GameDef_S2C): void {
    const serverReward = this.heldReward;
    this.heldReward = reward && EntityDataParser.Ins.takeReward(reward);
    if (!serverReward) return;
    if (show) rewardPorts.show({ entityList: serverReward.rewardList, serverReward });
    else serverReward.handleClientReward();
  }
}

/** Returns the dishes with the best first. */
const sorted = (dishes: Iterable<HomeDish>): HomeDish[] =>
  [...dishes].sort((a, b) => (b.canInfo?.level ?? 0) - (a.canInfo?.level ?? 0) || (a.playerId ?? 0) - (b.playerId ?? 0));

/** Returns the damaged things, each with the id of the player who did it. */
export const damagePairs = (flags: string | undefined): [type: number, culpritId: number][] =>
  (Json.parse(flags || "[]") as [number, number][] | null) ?? [];
