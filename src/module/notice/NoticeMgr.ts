import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import type { Component } from "@/engine/Component";
import type { Node } from "@/engine/Node";
import { ins } from "@/extension/basecore/state";
import { BaseLog } from "@/extension/log/BaseLog";
import { PoolMgr } from "@/extension/pool/PoolMgr";
import { SocketEventType } from "@/extension/socket/SocketEventType";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { type IUpdate, UpdateMgr } from "@/extension/update/UpdateMgr";
import { UIEventType } from "@/extension/view/ViewEnums";
import { PingR_LoginGame_S2C as Ping } from "@/proxy/proto/LoginGameProto";
import { NoticeImg, type NoticeOptions } from "./NoticeImg";

/** Whether something waits for the player, or how many things do. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Predicate = (...args: any[]) => boolean | number | null | undefined;

/** Frames over which a round of checks is spread: some 0.15 seconds. */
const ROUND_FRAMES = 9;
/** Least seconds from one round of all keys to the next. In a war, messages come all the time. */
const PAUSE_SECONDS = 0.5;
/** While only time passes, keys whose dot is on no open screen are checked in each fifth round. */
const SLOW_ROUNDS = 5;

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
  /** Rounds since the last check. */
  missedRounds = 0;
  readonly children = new Set<NoticeVo>();
  readonly parents = new Set<NoticeVo>();
  binding: Binding | undefined;
}

/**
 * The red dots: a key shows while its own predicate holds or one of its children shows. A round of checks follows each message of the
 * server, and each screen that opens or closes. Others begin every second, for what time alone changes.
 */
export class NoticeMgr extends BaseLog implements IUpdate {
  static get Ins(): NoticeMgr {
    return ins(NoticeMgr);
  }

  private readonly keys = new Map<number, NoticeVo>();
  /** The keys that come next. */
  private queue = this.keys.values();
  /** Number of keys left in the current round. */
  private leftKeys = 0;
  /** Seconds since the last round began. */
  private roundSeconds = 0;
  /** Whether the last round only followed the clock. */
  private isSlow = true;
  /** Whether something has changed since the last round of all keys began. */
  private hasChanged = false;
  private readonly doneOrders = new Set<NoticeOrder>();
  /** Dots that belong to no key, by the node that they are on. */
  private readonly keylessDots = new WeakMap<Node, NoticeImg>();

  constructor() {
    super();
    UpdateMgr.Ins.addUpdateHandler(this);
    SocketMgr.Ins.addListener(SocketEventType.Handled, (_event, [message]) => message instanceof Ping || this.checkSoon(), this);
    for (const event of [UIEventType.Open, UIEventType.Close] as const) UIMgr.Ins.addListener(event, this.checkSoon, this);
  }

  /** Checks as many keys as the frame's part of the round. A failing predicate is reported, and the others still run. */
  onUpdate(seconds: number): void {
    this.roundSeconds += seconds;
    if (this.hasChanged && (this.isSlow || this.roundSeconds >= PAUSE_SECONDS)) {
      this.hasChanged = false;
      this.startRound({ isSlow: false });
    } else if (!this.leftKeys) {
      if (this.roundSeconds < 1) return;
      this.startRound({ isSlow: true });
    }
    const part = Math.max(1 / ROUND_FRAMES, Math.min(seconds, 1));
    const count = Math.min(Math.ceil(this.keys.size * part), this.leftKeys);
    this.leftKeys -= count;
    for (let i = 0; i < count; i++) {
      let next = this.queue.next();
      if (next.done) {
        this.queue = this.keys.values();
        next = this.queue.next();
      }
      const vo = next.value!;
      if (this.isSlow && !vo.binding && ++vo.missedRounds < SLOW_ROUNDS) continue;
      try {
        this.check(vo);
      } catch (error) {
        this.logErrorOnce(error);
      }
    }
  }

  /** To be called when something has changed, without a message or a screen that opens or closes. */
  checkSoon(): void {
    this.hasChanged = true;
  }

  private startRound({ isSlow }: { isSlow: boolean }): void {
    this.isSlow = isSlow;
    this.leftKeys = this.keys.size;
    this.roundSeconds = 0;
  }

  /** With `moduleId`, the key counts only while that feature is open. */
  registerCB(key: number, predicate: Predicate, owner?: object, moduleId?: number): void {
    if (!key) return;
    const isOpen = (): boolean => !moduleId || UnlockMgr.Ins.checkPass(moduleId).allow;
    this.get(key).check = (...args) => isOpen() && predicate.apply(owner, args);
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

  /** Checks keys at once. */
  updateNotice(keys: number | readonly number[], ...args: unknown[]): void {
    for (const key of [keys].flat().filter(Boolean)) this.check(this.get(key), ...args);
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

  private check(vo: NoticeVo, ...args: unknown[]): void {
    vo.missedRounds = 0;
    vo.checkResult = Number(vo.check?.(...args) ?? 0);
    this.updateShow(vo);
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
