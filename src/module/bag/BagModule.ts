import { BaseModule, type LoginData } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { Alarm, TimerManager } from "@/core/manager/TimerManager";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import { type Carries, type EventHandler, Listener } from "@/extension/eventListener/Listener";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import type { CompoundR_Bag_S2C, Item_Bag_S2C, UsePropR_Bag_S2C } from "@/proxy/proto/BagProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { SReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { EItemUseType_Prop_Enum as UseType, EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { CommonModule } from "../common/CommonModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { raiseOnce } from "../common/entites/batchEvents";
import { nextUpdateNumber } from "../common/entites/updateNumber";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import type { ItemDataLoader } from "./ItemEntity";
import { ItemVo } from "./ItemVo";
import { skinPorts } from "./skinPorts";

export enum BagModuleEventType {
  Add = 0,
  Remove = 1,
  /** The held items have changed. */
  Update = 2,
  /** The server's full list has replaced the held items. */
  Refresh = 3,
  BagItemUseCheck = 4,
  /** This event and the next carry the reply. */
  UseBagItem = 5,
  CompoundBagItem = 6,
}

/** Types of boxes. */
export const BOX_TYPES: readonly ItemType[] = [ItemType.EPropTypeRandomBox, ItemType.EPropTypeSelectBox, ItemType.EPropTypeFixedBox];

/** Whether it's a box that can be opened. */
export const isBox = ({ config }: ItemDataLoader): boolean => config?.useType === UseType.Direct && BOX_TYPES.includes(config.type);

/** Whether there are enough fragments to combine. */
export const canCombine = ({ config, compoundNum, hasNum }: ItemDataLoader): boolean =>
  config?.type === ItemType.EPropTypeChip2 && hasNum >= compoundNum;

/** The player's items. */
@MVCRegister
export class BagModule extends BaseModule {
  static get Ins(): BagModule {
    return ins(BagModule);
  }

  declare readonly events: Carries<BagModuleEventType, {
    [BagModuleEventType.UseBagItem]: [reply: UsePropR_Bag_S2C];
    [BagModuleEventType.CompoundBagItem]: [reply: CompoundR_Bag_S2C];
  }>;

  /** Number of the last full update, which includes all rewards with lower numbers. */
  updateDataDt = 0;
  /** By code, sorted by expiry; items that never expire come last. */
  private items = new Map<number, ItemVo[]>();
  /** Goes off when the next items expire. */
  private readonly alarm = new Alarm();
  private readonly itemListener = new Listener();

  /** Returns how many of an item the player holds, whatever their expiry. */
  getItemNumByID(code: number): number {
    return this.items.get(code)?.reduce((sum, { num }) => sum + num, 0) ?? 0;
  }

  /** Returns a check whether some of the item have been spent since. */
  spentSinceNow(code: number): () => boolean {
    const previousNum = this.getItemNumByID(code);
    return () => this.getItemNumByID(code) < previousNum;
  }

  /** All held items. Those that expire at different times have separate entries. */
  get allItems(): List<ItemDataLoader> {
    const held = [...this.items.values()].flat().filter(({ num }) => num > 0);
    return List.of(held.map((item) => EntityDataLoader.Ins.getDataLoader({ ...item, originData: item }) as ItemDataLoader));
  }

  getItemByType(type: ItemType): List<ItemDataLoader> {
    return List.of([...this.allItems].filter(({ config }) => config?.type === type));
  }

  hasBagItemByType(type: ItemType): boolean {
    return this.getItemByType(type).length > 0;
  }

  /** Whether the player has the skin that an item gives, or the item. */
  checkSkinHasGet({ effectData, hasNum }: ItemDataLoader): boolean {
    const [type, code] = (Array.isArray(effectData) ? effectData : []) as [Entity?, number?];
    if (type === Entity.EEntityTypeDerma) return hasNum > 0 || skinPorts.hasHeroSkin(code!);
    return type === Entity.EEntityTypeSummonerDerma && (hasNum > 0 || skinPorts.hasSummonerSkin(code!));
  }

  override onEnterGame(): void {
    const { bagEntryRedpoint, bagItemRedpoint } = NoticeType;
    NoticeMgr.Ins.registerCB(bagEntryRedpoint, () => [...this.allItems].some(canCombine));
    NoticeMgr.Ins.registerCB(bagItemRedpoint, () => [...this.allItems].some(isBox));
    NoticeMgr.Ins.setChildType(bagEntryRedpoint, bagItemRedpoint);
    JumpMgr.Ins.addModuleJumpConfig(Feature.Bag, () => CommonModule.Ins.jumpToMenu(Feature.Bag));
  }

  override onLoginData({ itemList }: LoginData): void {
    this.updateItemInfo(itemList);
  }

  /** Replaces all items with the server's list. */
  updateItemInfo(records: Iterable<Item_Bag_S2C> = []): void {
    if (SocketMgr.Ins.isAlreadyApplied) return;
    const previousCounts = this.counts();
    this.items = new Map();
    for (const record of records) this.entry(record.code ?? 0, record.expiredDt).fixNumber(record.num ?? 0);
    this.updateDataDt = nextUpdateNumber();
    this.expire();
    this.dispatchEvent(BagModuleEventType.Refresh);
    this.dispatchEvent(BagModuleEventType.Update);
    const newCounts = this.counts();
    for (const code of new Set([...previousCounts.keys(), ...newCounts.keys()])) {
      if (previousCounts.get(code) !== newCounts.get(code)) this.itemListener.dispatchEvent(code);
    }
  }

  /** Removes expired items, and sets the alarm for the next. */
  private expire(): void {
    const now = TimerManager.Ins.getServerTime();
    for (const [code, items] of [...this.items]) {
      const validItems = items.filter(({ expiredDt }) => !expiredDt || expiredDt > now);
      if (validItems.length === items.length) continue;
      this.items.set(code, validItems);
      this.announce(BagModuleEventType.Remove, code);
    }
    const next = Math.min(...[...this.items.values()].flat().map(({ expiredDt }) => expiredDt || Infinity));
    this.alarm.set(next, () => this.expire());
  }

  addItem({ code = 0, num = 0 }: SReward_GameDef_S2C): void {
    this.entry(code).fixNumber(num);
    this.announce(BagModuleEventType.Add, code);
  }

  /** Takes the items that expire first. A missing amount leaves a negative count, which a reward still to be applied covers. */
  removeItem({ code = 0, num = 0 }: SReward_GameDef_S2C): void {
    let remainingNum = num;
    for (const item of [...(this.items.get(code) ?? [])]) {
      const takenNum = Math.min(Math.max(item.num, 0), remainingNum);
      item.fixNumber(-takenNum);
      remainingNum -= takenNum;
    }
    if (remainingNum) this.entry(code).fixNumber(-remainingNum);
    this.announce(BagModuleEventType.Remove, code);
  }

  /** Calls back whenever the count of an item has changed. */
  addItemListen(code: number, callback: EventHandler, owner?: object): void {
    this.itemListener.addListener(code, callback, owner);
  }

  removeItemListen(code: number, callback: EventHandler, owner?: object): void {
    this.itemListener.removeListener(code, callback, owner);
  }

  private announce(event: BagModuleEventType.Add | BagModuleEventType.Remove, code: number): void {
    this.dispatchEvent(event);
    raiseOnce(this, BagModuleEventType.Update);
    this.itemListener.dispatchEvent(code);
  }

  private counts(): Map<number, number> {
    return new Map([...this.items.keys()].map((code) => [code, this.getItemNumByID(code)]));
  }

  /** Returns the entry with this code and expiry, and creates it if needed. */
  private entry(code: number, expiredDt = 0): ItemVo {
    const items = this.items.get(code) ?? [];
    const entry = items.find((item) => item.expiredDt === expiredDt);
    if (entry) return entry;
    const newEntry = new ItemVo({ code, expiredDt });
    this.items.set(code, [...items, newEntry].sort((a, b) => (a.expiredDt || Infinity) - (b.expiredDt || Infinity)));
    return newEntry;
  }
}
