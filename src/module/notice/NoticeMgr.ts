import { Alarm } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import type { Component } from "@/engine/Component";
import type { Node } from "@/engine/Node";
import { ins } from "@/extension/basecore/state";
import type { EventOf, IListener } from "@/extension/eventListener/Listener";
import { BaseLog } from "@/extension/log/BaseLog";
import { PoolMgr } from "@/extension/pool/PoolMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { NoticeImg, type NoticeOptions } from "./NoticeImg";

/** Whether something waits for the player, or how many things do. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Predicate = (...args: any[]) => boolean | number | null | undefined;

/** Deliveries of data that red dots depend on. */
export enum NoticeOrder {
  HeroHistoryData,
}

interface Binding {
  node: Node;
  options: NoticeOptions;
  img?: NoticeImg;
  /** The screen's own mark, in place of a dot. */
  mark?: Component;
}

class NoticeVo {
  /** The dot shows while it is above 0. */
  show = 0;
  /** Last result of `check`. */
  checkResult = 0;
  check: Predicate | undefined;
  /** Whether its feature was closed at the last check. */
  isLocked = false;
  readonly children = new Set<NoticeVo>();
  readonly parents = new Set<NoticeVo>();
  binding: Binding | undefined;
  readonly alarm = new Alarm();
}

/** The red dots: a key shows while its own predicate holds or one of its children shows. */
export class NoticeMgr extends BaseLog {
  static get Ins(): NoticeMgr {
    return ins(NoticeMgr);
  }

  private readonly keys = new Map<number, NoticeVo>();
  /** Keys to be checked in the next frame. */
  private readonly keysToCheck = new Set<number>();
  private readonly doneOrders = new Set<NoticeOrder>();
  /** Dots that belong to no key, by the node that they are on. */
  private readonly keylessDots = new WeakMap<Node, NoticeImg>();

  /** With `moduleId`, the key counts only while that feature is open. */
  registerCB(key: number, predicate: Predicate, owner?: object, moduleId?: number): void {
    if (!key) return;
    const vo = this.get(key);
    vo.check = (...args) => {
      vo.isLocked = !!moduleId && !UnlockMgr.Ins.checkPass(moduleId).allow;
      return !vo.isLocked && predicate.apply(owner, args);
    };
    this.checkSoon([key]);
  }

  removeCB(key: number): void {
    const vo = this.keys.get(key);
    if (!vo) return;
    for (const child of vo.children) child.parents.delete(vo);
    vo.children.clear();
    vo.check = undefined;
    vo.checkResult = 0;
    this.updateShow(vo);
  }

  setChildType(key: number, children: number | readonly number[]): void {
    if (!key) return;
    const parent = this.get(key);
    for (const child of [children].flat().filter(Boolean)) {
      parent.children.add(this.get(child));
      this.get(child).parents.add(parent);
    }
    this.updateShow(parent);
  }

  /** Checks keys now. */
  updateNotice(keys: number | readonly number[], ...args: unknown[]): void {
    for (const key of [keys].flat().filter(Boolean)) {
      const vo = this.get(key);
      vo.checkResult = Number(vo.check?.(...args) ?? 0);
      this.updateShow(vo);
    }
  }

  /** Checks keys in the next frame after each of these events. */
  updateOn<S extends IListener>(keys: number | readonly number[], source: S, ...events: EventOf<S>[]): void {
    for (const event of events) source.addListener(event, () => this.checkSoon([keys].flat()), this);
  }

  /** Checks a key at a time of the server's clock, which replaces the one set before. */
  updateAt(key: number, time: number): void {
    this.get(key).alarm.set(time, () => this.updateNotice(key));
  }

  /** Called on a new day, since some keys depend on it. */
  updateAll(): void {
    this.checkSoon([...this.keys.keys()].filter((key) => this.isNoticeRegist(key)));
  }

  /** Called when features may have opened. */
  updateLocked(): void {
    this.checkSoon([...this.keys].flatMap(([key, { isLocked }]) => (isLocked ? key : [])));
  }

  private checkSoon(keys: readonly number[]): void {
    if (!this.keysToCheck.size) TimeMgr.Ins.callFew(() => this.checkNow());
    for (const key of keys) this.keysToCheck.add(key);
  }

  /** A failing predicate is reported, and the others still run. */
  private checkNow(): void {
    const keys = [...this.keysToCheck];
    this.keysToCheck.clear();
    for (const key of keys) {
      try {
        this.updateNotice(key);
      } catch (error) {
        this.logError(error);
      }
    }
  }

  /** Shows a key's dot on a node. Returns a function that removes it: `this.undo(…)`. */
  addNoticeListener(key: number | undefined, node: Node, options: NoticeOptions = {}): () => void {
    if (key) this.bind(key, { node, options });
    return () => this.removeNoticeListener(key, node);
  }

  addNoticeListenerFromCustom(key: number, mark: Component): () => void {
    if (key) this.bind(key, { node: mark.node, options: {}, mark });
    return () => this.removeNoticeListener(key, mark.node);
  }

  /** Removes a key's dot. With a node, only if the dot is still on that one. */
  removeNoticeListener(key: number | undefined, node?: Node): void {
    const vo = this.keys.get(key ?? 0);
    if (vo?.binding && (!node || vo.binding.node === node)) unbind(vo);
  }

  /** Shows a dot on a node, independent of any key. */
  addNoticeImg(node: Node, position: { x?: number; y?: number } = {}, scale?: number): void {
    const img = this.keylessDots.get(node) ?? PoolMgr.Ins.impl(NoticeImg);
    this.keylessDots.set(node, img);
    img.show(node, 1, { ...position, scale });
  }

  removeNoticeImg(node: Node): void {
    const img = this.keylessDots.get(node);
    if (img) PoolMgr.Ins.recover(img);
    this.keylessDots.delete(node);
  }

  setNoticeImg(node: Node, on: boolean, position?: { x?: number; y?: number }, scale?: number): void {
    if (on) this.addNoticeImg(node, position, scale);
    else this.removeNoticeImg(node);
  }

  isNoticeShow(key: number | undefined): boolean {
    return !!this.keys.get(key ?? 0)?.show;
  }

  isNoticeRegist(key: number): boolean {
    return !!this.keys.get(key)?.check;
  }

  /** Whether the key's dot is on any node. Without `node` it returns false. */
  hasNotice(key: number | undefined, node?: Node): boolean {
    return !!node && !!this.keys.get(key ?? 0)?.binding;
  }

  /** Notes that data has arrived. Dots don't wait for it, but are checked again afterwards. */
  orderDone(order: NoticeOrder): void {
    this.doneOrders.add(order);
  }

  private get(key: number): NoticeVo {
    const existingVo = this.keys.get(key);
    if (existingVo) return existingVo;
    const vo = new NoticeVo();
    this.keys.set(key, vo);
    return vo;
  }

  private bind(key: number, binding: Binding): void {
    const vo = this.get(key);
    unbind(vo);
    vo.binding = binding;
    draw(vo);
  }

  /** Updates a key, and those above it if it has changed. */
  private updateShow(vo: NoticeVo): void {
    const show = vo.checkResult || Number([...vo.children].some((child) => child.show));
    if (show === vo.show) return;
    vo.show = show;
    draw(vo);
    for (const parent of vo.parents) this.updateShow(parent);
  }
}

function unbind(vo: NoticeVo): void {
  if (vo.binding?.img) PoolMgr.Ins.recover(vo.binding.img);
  vo.binding = undefined;
}

function draw(vo: NoticeVo): void {
  const { show, binding } = vo;
  if (!binding) return;
  if (!binding.node.isValid) {
    unbind(vo);
  } else if (binding.mark) {
    binding.mark.node.active = show > 0;
  } else if (show) {
    binding.img ??= PoolMgr.Ins.impl(NoticeImg);
    binding.img.show(binding.node, show, binding.options);
  } else if (binding.img) {
    PoolMgr.Ins.recover(binding.img);
    binding.img = undefined;
  }
}
