import { BaseModule, type LoginData } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import { type EventHandler, Listener } from "@/extension/eventListener/Listener";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import type { Item_Bag_S2C } from "@/proxy/proto/BagProto";
import type { SReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { nextTurn } from "../common/entites/turns";
import { ItemVo } from "./ItemVo";

export enum BagModuleEventType {
  Add = 0,
  Remove = 1,
  /** The held items have changed. */
  Update = 2,
  /** The server's whole list has replaced them. */
  Refresh = 3,
  BagItemUseCheck = 4,
  UseBagItem = 5,
  /** The reply. */
  CompoundBagItem = 6,
}

/** The player's items. */
@MVCRegister
export class BagModule extends BaseModule {
  static get Ins(): BagModule {
    return ins(BagModule);
  }

  /** The turn of the last full update. */
  updateDataDt = 0;
  /** By code; those that expire first stand first, those that never do last. */
  private items = new Map<number, ItemVo[]>();
  private readonly itemListener = new Listener();

  /** How many of an item the player holds, whenever they expire. */
  getItemNumByID(code: number): number {
    return this.items.get(code)?.reduce((sum, { num }) => sum + num, 0) ?? 0;
  }

  get allItems(): List<ItemVo> {
    return List.of([...this.items.values()].flat().filter(({ num }) => num > 0));
  }

  override onLoginData({ itemList }: LoginData): void {
    this.updateItemInfo(itemList);
  }

  /** Replaces everything by the server's list. */
  updateItemInfo(records: Iterable<Item_Bag_S2C> = []): void {
    if (SocketMgr.Ins.contained) return;
    const before = this.counts();
    this.items = new Map();
    for (const record of records) this.entry(record.code ?? 0, record.expiredDt).fixNumber(record.num ?? 0);
    this.updateDataDt = nextTurn();
    this.dispatchEvent(BagModuleEventType.Refresh);
    this.dispatchEvent(BagModuleEventType.Update);
    const after = this.counts();
    for (const code of new Set([...before.keys(), ...after.keys()])) {
      if (before.get(code) !== after.get(code)) this.itemListener.dispatchEvent(code);
    }
  }

  addItem({ code = 0, num = 0 }: SReward_GameDef_S2C): void {
    this.entry(code).fixNumber(num);
    this.announce(BagModuleEventType.Add, code);
  }

  /** Takes first what expires first. More than the player holds leaves a debt, which a reward still to be applied pays. */
  removeItem({ code = 0, num = 0 }: SReward_GameDef_S2C): void {
    let left = num;
    for (const item of [...(this.items.get(code) ?? [])]) {
      const taken = Math.min(Math.max(item.num, 0), left);
      item.fixNumber(-taken);
      left -= taken;
    }
    if (left) this.entry(code).fixNumber(-left);
    this.announce(BagModuleEventType.Remove, code);
  }

  /** Calls back whenever the count of an item has changed. */
  addItemListen(code: number, callback: EventHandler, owner?: object): void {
    this.itemListener.addListener(code, callback, owner);
  }

  removeItemListen(code: number, callback: EventHandler, owner?: object): void {
    this.itemListener.removeListener(code, callback, owner);
  }

  private announce(event: BagModuleEventType, code: number): void {
    this.dispatchEvent(event);
    this.dispatchEvent(BagModuleEventType.Update);
    this.itemListener.dispatchEvent(code);
  }

  private counts(): Map<number, number> {
    return new Map([...this.items.keys()].map((code) => [code, this.getItemNumByID(code)]));
  }

  /** The entry of a code with that expiry, made when there is none. */
  private entry(code: number, expiredDt = 0): ItemVo {
    const items = this.items.get(code) ?? [];
    let item = items.find((one) => one.expiredDt === expiredDt);
    if (item) return item;
    item = new ItemVo({ code, expiredDt });
    this.items.set(code, [...items, item].sort((a, b) => (a.expiredDt || Infinity) - (b.expiredDt || Infinity)));
    return item;
  }
}
