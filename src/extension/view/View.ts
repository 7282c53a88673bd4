import type { Component } from "@/engine/Component";
import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { ClassUtils } from "../basecore/ClassUtils";
import { type EventIn, type HandlerOf, type PickableList, type Source, Undo } from "../basecore/Undo";
import { BtnEventType } from "../components/BtnEventType";
import { GameButton } from "../game/GameButton";
import { BaseLog } from "../log/BaseLog";
import { TimeMgr } from "../time/TimeMgr";
import { bindElements, ResBase } from "./ResBase";

/** Base class of screens: prefab, root, flags and the methods that the view manager calls. */
export class View extends BaseLog {
  /** The highest value of a byte. */
  static readonly Bit16 = 255;

  /** Prefab path: the asset bundle first, then the path inside it. */
  skinName = "";
  /** The game can't go on without this screen: loading is repeated until it succeeds. */
  isVital = false;
  /** Keep the instance for reuse after closing. */
  alwaysCache = false;
  ignoreWidgetTopAdjust = false;
  /** The view's own background covers the whole screen, so nothing behind it is drawn. */
  isOpaque = false;
  isPlayDefaultCloseSound = true;
  /** An open or close animation is playing. */
  isPlayAnimation = false;
  /** Id of the prefab's load; 0 for none, below 0 after a failure. */
  loadId = 0;

  /** The root's prefab, held until the view is destroyed. */
  prefab: Prefab | undefined;
  declare root: Node;
  declare ResBase: ResBase;
  readonly #undo = new Undo();
  #focus = false;

  get name(): string {
    return ClassUtils.getClassName(this);
  }

  get bundleName(): string {
    return this.skinName.split("/")[0]!;
  }

  get isInit(): boolean {
    return !!this.root;
  }

  get isLoadError(): boolean {
    return this.loadId < 0;
  }

  get isFocus(): boolean {
    return this.#focus;
  }

  set isFocus(value: boolean) {
    if (this.#focus === value) return;
    this.#focus = value;
    this.onFocusUpdate();
  }

  /** Takes the prefab instance and binds the declared children. */
  setRoot(root: Node): void {
    this.root = root;
    this.ResBase = new ResBase(root);
    bindElements(this, root);
  }

  initRunData(_data?: unknown): void {}
  updateView(_data?: unknown): void {}
  onVisibleChange(): void {}
  addEvents(): void {}
  removeEvents(): void {}
  onFocusUpdate(): void {}
  /** Called when the screen becomes visible, with its pictures loaded. */
  appear(): void {}
  onOpenAnimationCompleted(): void {}
  onDestroy(): void {}

  setNodeRenderAble(node: Node, visible: boolean): void {
    node.opacity = visible ? 255 : 0;
  }

  getElm(name: string): Node | null {
    return this.ResBase?.getNode(name) ?? null;
  }

  /** For `addEvents`: binds a handler of this screen to one event or several; it is unbound when the screen closes. */
  protected listen<S extends Source, E extends EventIn<S>>(source: S, events: E | readonly E[], handler: HandlerOf<S, E>): void {
    this.#undo.listen(this, source, events, handler);
  }

  /** Like `listen`, for a tap on a button or on a component on a button's node. */
  protected onPress(button: Component, act: () => void): void {
    this.listen(button.getComponent(GameButton)!, BtnEventType.OnTouchTap, () => act.call(this));
  }

  /** Like `listen`, for a tap on an item of a list. */
  protected onPick<Entry>(list: PickableList, act: (entry: Entry, index: number) => void): void {
    this.undo(list.addPickListener(act.bind(this)));
  }

  /** Calls `act` after a number of seconds, unless the screen has closed. Returns a function that cancels. */
  protected after(seconds: number, act: () => void): () => void {
    return this.stopOnClose(TimeMgr.Ins.callLater(seconds, () => act()));
  }

  /** Calls `act` every so many seconds while the screen is open. Returns a function that stops it. */
  protected every(seconds: number, act: () => void): () => void {
    return this.stopOnClose(TimeMgr.Ins.callInterval(seconds, () => act()));
  }

  /** Returns a function that stops the timer earlier. */
  private stopOnClose(timer: number): () => void {
    const stop = (): void => TimeMgr.Ins.remove(timer);
    this.undo(stop);
    return stop;
  }

  /** Registers a function that cleans up when the screen closes. */
  undo(undo: () => void): void {
    this.#undo.add(undo);
  }

  /** Runs `removeEvents`, then undoes everything else that was bound since the screen opened. */
  unbind(): void {
    try {
      this.removeEvents();
    } finally {
      this.#undo.run();
    }
  }
}
