import type { Component } from "@/engine/Component";
import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { ClassUtils } from "../basecore/ClassUtils";
import { type EventIn, type HandlerOf, type Picked, type Source, Undo } from "../basecore/Undo";
import { BtnEventType } from "../components/BtnEventType";
import { GameButton } from "../game/GameButton";
import { BaseLog } from "../log/BaseLog";
import { TimeMgr } from "../time/TimeMgr";
import { bindElements, ResBase } from "./ResBase";

/** What every screen has: its prefab, its root, its flags and the steps that the view manager runs. */
export class View extends BaseLog {
  static readonly Bit16 = 255;

  /** Prefab path: the asset bundle first, then the path inside it. */
  skinName = "";
  /** The player can't go on without it: it is loaded until it comes. */
  isVital = false;
  /** Keep the instance for reuse after closing. */
  alwaysCache = false;
  ignoreWidgetTopAdjust = false;
  /** The view's own background covers the whole screen: what lies behind needn't be drawn. */
  isOpaque = false;
  isPlayDefaultCloseSound = true;
  /** An open or close animation is playing. */
  isPlayAnimation = false;
  /** The load of the prefab: its id, 0 for none, below 0 when it failed. */
  loadId = 0;

  /** What the root was made from, held until the view is destroyed. */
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

  // The data is what the opener passed; each screen knows the fields it reads.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  initRunData(_data?: any): void {}
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  updateView(_data?: any): void {}
  onVisibleChange(): void {}
  addEvents(): void {}
  removeEvents(): void {}
  onFocusUpdate(): void {}
  /** It comes before the player, with its pictures. */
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

  /** The same for a tap on a button, or on a part of the screen that is one. */
  protected onPress(button: Component, act: () => void): void {
    this.listen(button.getComponent(GameButton)!, BtnEventType.OnTouchTap, () => act.call(this));
  }

  /** The same for a tap on an item of a list. */
  protected onPick<Entry>(list: Picked, act: (entry: Entry, index: number) => void): void {
    this.undo(list.hearPicks(act.bind(this)));
  }

  /** Does something so many seconds from now, unless the screen has closed by then. Gives the way to call it off. */
  protected after(seconds: number, act: () => void): () => void {
    return this.time(TimeMgr.Ins.callLater(seconds, () => act()));
  }

  /** Does something every so many seconds for as long as the screen is open. Gives the way to end it earlier. */
  protected every(seconds: number, act: () => void): () => void {
    return this.time(TimeMgr.Ins.callInterval(seconds, () => act()));
  }

  private time(timer: number): () => void {
    const stop = (): void => TimeMgr.Ins.remove(timer);
    this.undo(stop);
    return stop;
  }

  /** For anything else that must not outlive this opening. */
  undo(undo: () => void): void {
    this.#undo.add(undo);
  }

  /** Runs `removeEvents`, then undoes what is left of this opening. */
  unbind(): void {
    try {
      this.removeEvents();
    } finally {
      this.#undo.run();
    }
  }
}
