import { MagicalLO } from "@/config/equip";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import type { Carries, EventArgs } from "@/extension/eventListener/Listener";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type {
  Magical_GameDef_S2C as Magical, SClientReward_GameDef_S2C, SClientRewardPreview_GameDef_S2C,
} from "@/proxy/proto/GameDefProto";
import {
  type MagicalHistoryInfo_Magical_S2C as History,
  type MagicalPointList_Magical_S2C as Points,
  MagicalType_Magical_Enum as Kind,
} from "@/proxy/proto/MagicalProto";
import { MagicalProxy } from "@/proxy/proxy/MagicalProxy";
import { ReformStep } from "@/rules/reform";
import { ownRows } from "@/rules/rows";
import { addExp, ENGRAVE_QUALITY, isWearable, reformStep, STAR_QUALITY } from "@/rules/treasures";
import { nextUpdateNumber } from "../common/entites/updateNumber";
import { entryState, type HandBookEntry, isDue, sortEntries } from "../common/HandBookItemState";
import { GuildModule } from "../guild/GuildModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { MagicalUtil } from "./MagicalUtil";

type Reformed = [reply: { clientReward?: SClientReward_GameDef_S2C }, args: EventArgs];

export enum MagicalModuleEventType {
  MagicalListUpdate = 0,
  HeroMagicalListUpdate = 1,
  MagicalItemListUpdate = 2,
  /** Stars of the handbook have been reached or claimed. */
  MagicStarHandBookPoint = 3,
  MagicalTransformUpLevel = 4,
  MagicalTransformUpSection = 5,
  MagicalTransformUpBigSection = 6,
  MagicalTransformReset = 7,
  MagicalTransformResetPreview = 8,
}

/** Storage key of `curTransformMagicalUuid`. */
const TRANSFORM_TARGET_KEY = "transformMagicalUuid";
/** Stands for no star to claim. */
const NO_STAR = 10000;

/** The player's magical treasures. */
@MVCRegister
export class MagicalModule extends BaseModule {
  static get Ins(): MagicalModule {
    return ins(MagicalModule);
  }

  declare readonly events: Carries<MagicalModuleEventType, {
    [MagicalModuleEventType.MagicalTransformUpLevel]: Reformed;
    [MagicalModuleEventType.MagicalTransformUpSection]: Reformed;
    [MagicalModuleEventType.MagicalTransformUpBigSection]: Reformed;
    [MagicalModuleEventType.MagicalTransformResetPreview]: [preview?: SClientRewardPreview_GameDef_S2C];
  }>;

  override readonly moduleId = Feature.Magical;
  readonly MinUpStarMagicalColoe = STAR_QUALITY;
  readonly MinEngraveMagicalColoe = ENGRAVE_QUALITY;
  readonly uuid2MagicalMap = new Dictionary<string, Magical>();
  readonly heroUuid2MagicalUuidMap = new Dictionary<string, string>();
  /** Materials for feeding, by code. */
  readonly magicalItem2UuidMap = new Dictionary<number, string>();
  /** Update number of the last full list, which includes all earlier rewards. */
  listUpdateNumber = 0;
  /** Events to dispatch once a change is complete. */
  private readonly pendingEvents = new Set<MagicalModuleEventType>();
  private readonly handbookList = new Map<number, Points>();
  private readonly _magicalHistory = new Map<number, History>();
  private _curTransformMagicalUuid = "";

  override askData(): void {
    MagicalProxy.Ins.GetMagicalInfoRequest();
  }

  override onEnterGame(): void {
    this._curTransformMagicalUuid = UserCacheMgr.Ins.getBaseTypeData<string>(TRANSFORM_TARGET_KEY) ?? "";
    const { MagicalTransform, IsOneMagicalCanTransform, handBookMagic } = NoticeType;
    NoticeMgr.Ins.registerCB(MagicalTransform, () => this._checkMagicalTransformRed());
    NoticeMgr.Ins.registerCB(IsOneMagicalCanTransform, () => this._checkHaveMagicalCanTransform());
    NoticeMgr.Ins.registerCB(handBookMagic, () => this.getMagicHandBookData().some(isDue), this, Feature.Magical);
    for (const key of [NoticeType.MagicalTransformMainViewArrow, NoticeType.MagicalTransformSelectViewTab])
      NoticeMgr.Ins.setChildType(key, IsOneMagicalCanTransform);
  }

  // Inventory

  /** Number of stacks held, and the maximum, which the table calls that of pets. */
  get capacity(): readonly [held: number, most: number] {
    return [this.uuid2MagicalMap.length, ConfigMgr.getConstValue("PetBagMaxSize")];
  }

  getMagical(uuid = ""): Magical | undefined {
    return this.uuid2MagicalMap.getValue(uuid);
  }

  getHeroMagical(heroUuid = ""): Magical | undefined {
    return this.getMagical(this.heroUuid2MagicalUuidMap.getValue(heroUuid));
  }

  getHeroMagicalList(heroUuid: string): List<Magical> {
    const worn = this.getHeroMagical(heroUuid);
    return List.of(worn ? [worn] : []);
  }

  get treasures(): Magical[] {
    return [...this.uuid2MagicalMap.getValues(false)];
  }

  /** The treasures that heroes can wear. */
  get wearable(): Magical[] {
    return this.treasures.filter((treasure) => isWearable(treasure, ownRows));
  }

  // Changes

  /** Adds a treasure, or replaces its record. */
  addOrUpdateMagical(treasure: Magical, dispatch = true): void {
    const { uuid = "", code = 0, heroUuid = "" } = treasure;
    const previousWearer = this.getMagical(uuid)?.heroUuid ?? "";
    this.uuid2MagicalMap.setValue(uuid, treasure);
    this.pendingEvents.add(MagicalModuleEventType.MagicalListUpdate);
    if (!isWearable(treasure, ownRows)) {
      this.magicalItem2UuidMap.setValue(code, uuid);
      this.pendingEvents.add(MagicalModuleEventType.MagicalItemListUpdate);
    }
    if (previousWearer !== heroUuid) {
      this.takeOff(previousWearer, uuid);
      if (heroUuid) this.heroUuid2MagicalUuidMap.setValue(heroUuid, uuid);
      this.pendingEvents.add(MagicalModuleEventType.HeroMagicalListUpdate);
    }
    if (dispatch) this._checkDispatch();
  }

  updateMagicalByList(treasures: Iterable<Magical> = [], replace = false): void {
    if (replace) this._clear();
    for (const treasure of treasures) this.addOrUpdateMagical(treasure, false);
    this._checkDispatch();
  }

  replaceAll(treasures: Iterable<Magical> | undefined): void {
    this.listUpdateNumber = nextUpdateNumber();
    this.updateMagicalByList(treasures, true);
  }

  /** Changes the number of a treasure; at 0 it is removed. */
  changeNum(treasure: Magical, num: number): void {
    const { uuid = "" } = treasure;
    const held = this.getMagical(uuid);
    const heldNum = held ? (held.num ?? 1) : 0;
    const remainingNum = heldNum + num;
    if (remainingNum > 0) return this.addOrUpdateMagical({ ...(held ?? treasure), num: remainingNum });
    if (!held) return;
    this.uuid2MagicalMap.remove(uuid);
    this.pendingEvents.add(MagicalModuleEventType.MagicalListUpdate);
    if (this.magicalItem2UuidMap.getValue(held.code ?? 0) === uuid) {
      this.magicalItem2UuidMap.remove(held.code ?? 0);
      this.pendingEvents.add(MagicalModuleEventType.MagicalItemListUpdate);
    }
    if (held.heroUuid) {
      this.takeOff(held.heroUuid, uuid);
      this.pendingEvents.add(MagicalModuleEventType.HeroMagicalListUpdate);
    }
    this._checkDispatch();
  }

  private takeOff(heroUuid: string, uuid: string): void {
    if (this.heroUuid2MagicalUuidMap.getValue(heroUuid) === uuid) this.heroUuid2MagicalUuidMap.remove(heroUuid);
  }

  private _clear(): void {
    for (const map of [this.uuid2MagicalMap, this.heroUuid2MagicalUuidMap, this.magicalItem2UuidMap]) map.clear();
    MagicalUtil.clearCache();
  }

  /** A change made by a listener is dispatched in another round. */
  private _checkDispatch(): void {
    const { MagicalListUpdate, HeroMagicalListUpdate, MagicalItemListUpdate } = MagicalModuleEventType;
    for (const event of [MagicalListUpdate, HeroMagicalListUpdate, MagicalItemListUpdate] as const) {
      if (this.pendingEvents.delete(event)) this.dispatchEvent(event);
    }
  }

  // Growth

  /** Whether an unworn treasure is available. */
  isHaveNoHeroMagical(): boolean {
    return UnlockMgr.Ins.checkPass(Feature.Magical).allow && this.wearable.some(({ heroUuid }) => !heroUuid);
  }

  /** Whether the hero's treasure can be upgraded. */
  isHeroMagicalHaveRed(heroUuid: string): boolean {
    const treasure = this.getHeroMagical(heroUuid);
    return !!treasure && (this.canUpLevel(treasure) || this.canUpStar(treasure));
  }

  /** Whether the hero can upgrade or put on a treasure. */
  canImproveTreasure(heroUuid: string): boolean {
    return this.getHeroMagical(heroUuid) ? this.isHeroMagicalHaveRed(heroUuid) : this.isHaveNoHeroMagical();
  }

  /** Whether the materials are enough for another level. */
  canUpLevel(treasure: Magical): boolean {
    let exp = 0;
    for (const [code, uuid] of this.magicalItem2UuidMap) {
      exp += (MagicalLO.get(code)?.exp ?? 0) * (this.getMagical(uuid)?.num ?? 1);
    }
    return addExp(treasure, exp, ownRows).level > (treasure.level || 1);
  }

  canUpStar(treasure: Magical): boolean {
    if ((MagicalLO.get(treasure.code ?? 0)?.color ?? 0) < STAR_QUALITY) return false;
    return [...(treasure.entry ?? [])].some(
      ([position, entry]) =>
        MagicalUtil.isMagicalCanUpStar(treasure, entry) && MagicalUtil.isMagicalEnoughUpStar(treasure, entry, position),
    );
  }

  // Reforming

  /** Uuid of the treasure being reformed. */
  get curTransformMagicalUuid(): string {
    return this._curTransformMagicalUuid;
  }

  set curTransformMagicalUuid(uuid: string) {
    if (uuid === this._curTransformMagicalUuid) return;
    this._curTransformMagicalUuid = uuid;
    UserCacheMgr.Ins.saveBaseTypeData(TRANSFORM_TARGET_KEY, uuid);
  }

  checkIsOpenTransform(): boolean {
    return UnlockMgr.Ins.checkPass(Feature.MagicalReform).allow;
  }

  checkHaveMagicalCanTransform(): boolean {
    return this.wearable.some(MagicalUtil.isMagicalCanTransform);
  }

  private get canReform(): boolean {
    return this.checkIsOpenTransform() && GuildModule.Ins.isJoinGuild;
  }

  private _checkMagicalTransformRed(): boolean {
    const target = this.getMagical(this.curTransformMagicalUuid);
    return this.canReform && !!target && this._checkOneMagicalRed(target);
  }

  private _checkHaveMagicalCanTransform(): boolean {
    if (!this.canReform || this.getMagical(this.curTransformMagicalUuid)) return false;
    return this.wearable.some((treasure) => MagicalUtil.isMagicalCanTransform(treasure) && this._checkOneMagicalRed(treasure));
  }

  private _checkOneMagicalRed(treasure: Magical): boolean {
    switch (reformStep(treasure, ownRows)) {
      case ReformStep.Level:
        return MagicalUtil.isMagicalCanUpTransformLevel(treasure);
      case ReformStep.Section:
        return MagicalUtil.isMagicalCanUpTransformSection(treasure);
      case ReformStep.Star:
        return MagicalUtil.isMagicalCanUpTransformStar(treasure);
      case ReformStep.Done:
        return false;
    }
  }

  // Handbook

  updateHistory(records: Iterable<History> = []): void {
    for (const record of records) this._magicalHistory.set(record.code ?? 0, record);
    this.onHandbook();
  }

  updatePoints(records: Iterable<Points> = []): void {
    for (const record of records) this.handbookList.set(record.code ?? 0, record);
    this.onHandbook();
  }

  private onHandbook(): void {
    this.dispatchEvent(MagicalModuleEventType.MagicStarHandBookPoint);
    NoticeMgr.Ins.updateNotice(NoticeType.handBookMagic);
  }

  getHandBookList(): ReadonlyMap<number, Points> {
    return this.handbookList;
  }

  /** The record, if the player has ever had it. */
  checkHasMagicByCode(code: number): History | undefined {
    return this._magicalHistory.get(code);
  }

  /** What has been claimed of a treasure; undefined before the first time. */
  checkMagicIsFirstReceive(code: number): Points | undefined {
    return this.handbookList.get(code);
  }

  /** Returns the lowest star that can be claimed, 10000 for none, and the highest claimed one. */
  checkMagicHasCanReceive(code: number): [star: number, current: number] {
    const claimedStars = [...(this.handbookList.get(code)?.points ?? [])];
    const history = this._magicalHistory.get(code);
    const reachedStar = history ? (history.starLevel ?? 0) : -1;
    let star = 0;
    while (claimedStars.includes(star)) star++;
    return [star <= reachedStar ? star : NO_STAR, Math.max(0, ...claimedStars)];
  }

  getMagicHandBookData(): HandBookEntry[] {
    const rows = MagicalLO.rows.filter(({ type }) => (type as Kind) === Kind.Normal);
    return sortEntries(rows.map(({ code, color }): HandBookEntry => {
      const get = !!this.checkHasMagicByCode(code);
      const [claimableStar] = this.checkMagicHasCanReceive(code);
      const isClaimable = claimableStar !== NO_STAR;
      const handBookState = entryState({ isOwned: get, isClaimable, isFirst: !this.checkMagicIsFirstReceive(code) });
      return { code, subType: code, get, type: Entity.EEntityTypeMagical, color, handBookState };
    }));
  }
}
