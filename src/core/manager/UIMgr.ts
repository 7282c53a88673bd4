import { Widget } from "@/engine/components/Widget";
import { Node, NodeEvent } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { type AnyClass, ClassUtils } from "@/extension/basecore/ClassUtils";
import { ins } from "@/extension/basecore/state";
import { BaseProfiler } from "@/extension/profiler/BaseProfiler";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { UIAnimationScale, ViewAnimation } from "@/extension/view/animation/ViewAnimation";
import { type ExclusiveGroup, UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { BasePanel } from "../view/BasePanel";
import { type BaseView, useCloser } from "../view/BaseView";
import { ViewDarkMask } from "../view/ViewDarkMask";

export type ViewClass<V extends BaseView = BaseView> = new () => V;
/** A view class or its registered name. */
export type ViewRef<V extends BaseView = BaseView> = ViewClass<V> | AnyClass<V> | string;

enum State {
  Waiting,
  Loading,
  Open,
  Shown,
  Closing,
}

/** An open view with its place on screen. */
export interface ViewCache {
  readonly view: BaseView;
  readonly layer: UILayerType;
  data: unknown;
  /** What came for `updateView` before the view stood. */
  readonly updates: unknown[];
  state: State;
  /** Holds the view's root and, for a panel, its backdrop. */
  box?: Node;
}

const LAYERS = Object.values(UILayerType).filter((layer): layer is UILayerType => typeof layer === "number");

/** Opens and closes the screens: one instance a class, each on the layer its opener names. */
export class UIMgr extends BaseProfiler {
  static get Ins(): UIMgr {
    return ins(UIMgr);
  }

  canvasSize = { x: 0, y: 0 };
  private prefabRoot = "";
  private keep = 0;
  private readonly layers = new Map<UILayerType, Node>();
  /** In the order opened. */
  private readonly views = new Map<string, ViewCache>();
  private readonly kept = new Map<string, BaseView>();
  private readonly excluded = new Set<string>();
  private readonly exclusive = new Map<string, { group: ExclusiveGroup; order: number }>();
  private focused: ViewCache | undefined;

  constructor() {
    super();
    useCloser((view, flag) => this.close(view.name, flag));
  }

  /** Creates the layers under the root; `keep` closed views that ask for it are held ready for reuse. */
  init(root: Node, prefabRoot: string, width: number, height: number, keep: number): void {
    this.prefabRoot = prefabRoot;
    this.canvasSize = { x: width, y: height };
    this.keep = keep;
    for (const layer of LAYERS) {
      const node = new Node(UILayerType[layer]);
      fill(node);
      root.addChild(node);
      this.layers.set(layer, node);
    }
  }

  dispose(): void {
    for (const cache of this.views.values()) this.drop(cache);
    this.views.clear();
    this.clearInstanceCacheStore();
    for (const layer of this.layers.values()) layer.destroy();
    this.layers.clear();
  }

  /** Opens a view and returns it at once; its prefab may still be loading. An open one takes the new data. */
  open<V extends BaseView>(of: ViewRef<V>, layer: UILayerType, data?: unknown): V {
    const name = ClassUtils.getClassName(of);
    const open = this.views.get(name);
    if (open?.state === State.Closing) this.finishClose(open);
    else if (open) return this.reopen(open, data) as V;

    const view = this.kept.get(name) ?? this.create(of);
    this.kept.delete(name);
    const cache: ViewCache = { view, layer, data, updates: [], state: State.Waiting };
    const busy = this.isGroupBusy(name);
    this.views.set(name, cache);
    if (!busy) this.load(cache);
    return view as V;
  }

  /** Closes an open view; with the flag at once, without its close animation. */
  close(of: ViewRef, flag = false): void {
    const cache = this.views.get(ClassUtils.getClassName(of));
    if (!cache || cache.state === State.Closing) return;
    const { view, state } = cache;
    cache.state = State.Closing;
    if (state < State.Open) {
      ResourceManager.sInstance.stopLoad(view.loadId);
      return this.finishClose(cache);
    }
    this.dispatchEvent(UIEventType.StartCloseAnimation, view.name);
    if (flag) return this.finishClose(cache);
    this.animate(cache, "playClose", () => {
      if (this.views.get(view.name) === cache) this.finishClose(cache);
    });
  }

  isOpen(of: ViewRef): boolean {
    return this.views.has(ClassUtils.getClassName(of));
  }

  /** Open, its open animation done, and not hidden. */
  isOpenAndShowed(of: ViewRef): boolean {
    const cache = this.views.get(ClassUtils.getClassName(of));
    return cache?.state === State.Shown && cache.view.root.activeInHierarchy && cache.view.root.opacity > 0;
  }

  /** The names of the views in front of the player. */
  get shownNames(): string[] {
    return [...this.views.keys()].filter((name) => this.isOpenAndShowed(name));
  }

  getView<V extends BaseView>(of: ViewRef<V>): V | undefined {
    return this.views.get(ClassUtils.getClassName(of))?.view as V | undefined;
  }

  getTopView(layer: UILayerType): BaseView | undefined {
    return this.onLayer(layer).at(-1)?.view;
  }

  updateView(of: ViewRef, data?: unknown): void {
    const cache = this.views.get(ClassUtils.getClassName(of));
    if (!cache) return;
    if (cache.state >= State.Open) cache.view.updateView(data);
    else cache.updates.push(data);
  }

  closeByLayerType(layer: UILayerType): void {
    for (const { view } of this.onLayer(layer)) if (!this.excluded.has(view.name)) view.close();
  }

  closeAllViewAndPanel(): void {
    this.clearAwaitOpenList();
    for (const { view } of [...this.views.values()]) if (!this.excluded.has(view.name)) view.close();
  }

  addCloseExclude(of: ViewRef): void {
    this.excluded.add(ClassUtils.getClassName(of));
  }

  removeCloseExcude(of: ViewRef): void {
    this.excluded.delete(ClassUtils.getClassName(of));
  }

  /** Views of one group show one at a time; of those waiting, the lowest order opens first. */
  addMutuallyExclusive(group: ExclusiveGroup, views: readonly ViewRef[], order: number): void {
    for (const view of views) this.exclusive.set(ClassUtils.getClassName(view), { group, order });
  }

  removeMutuallyExclusive(group: ExclusiveGroup, views: readonly ViewRef[]): void {
    for (const name of views.map((view) => ClassUtils.getClassName(view))) if (this.exclusive.get(name)?.group === group) this.exclusive.delete(name);
  }

  clearAwaitOpenList(): void {
    for (const [name, { state }] of this.views) if (state === State.Waiting) this.views.delete(name);
  }

  getLayer(layer: UILayerType): Node {
    return this.layers.get(layer)!;
  }

  getResPath(name: string): string {
    return this.prefabRoot + name;
  }

  addFocus(cache: ViewCache): void {
    cache.view.isFocus = true;
  }

  removeFocus(cache: ViewCache): void {
    cache.view.isFocus = false;
  }

  clearInstanceCacheStore(): void {
    for (const view of this.kept.values()) this.destroyView(view);
    this.kept.clear();
  }

  /** The topmost view of the ordinary screens has the focus. */
  onViewStackUpdate(): void {
    const top = this.onLayer(UILayerType.View).at(-1) ?? this.onLayer(UILayerType.FullScreen).at(-1);
    if (top === this.focused) return;
    if (this.focused) this.removeFocus(this.focused);
    this.focused = top;
    if (top) this.addFocus(top);
  }

  private create(of: ViewRef): BaseView {
    const cls = typeof of === "string" ? ClassUtils.getClass<BaseView>(of) : (of as ViewClass);
    if (!cls) throw new Error(`no view is named ${of as string}`);
    return new cls();
  }

  private reopen(cache: ViewCache, data: unknown): BaseView {
    cache.data = data;
    if (cache.state >= State.Open) {
      cache.box?.parent?.addChild(cache.box);
      cache.view.initRunData(data);
      cache.view.updateView(data);
    }
    return cache.view;
  }

  private onLayer(layer: UILayerType): ViewCache[] {
    const open = [...this.views.values()].filter((c) => c.layer === layer && c.box);
    return open.sort((a, b) => a.box!.siblingIndex - b.box!.siblingIndex);
  }

  private isGroupBusy(name: string): boolean {
    const group = this.exclusive.get(name)?.group;
    return group !== undefined && [...this.views.values()].some((c) => c.state !== State.Waiting && this.exclusive.get(c.view.name)?.group === group);
  }

  private load(cache: ViewCache): void {
    const { view } = cache;
    cache.state = State.Loading;
    if (view.isInit) return this.tryShow(cache);
    view.loadId = ResourceManager.sInstance.load(view.skinName, Prefab, (error, prefab) => {
      view.loadId = error ? -1 : 0;
      if (error) this.giveUp(cache, error);
      else this.tryShow(cache, prefab!);
    });
  }

  private tryShow(cache: ViewCache, prefab?: Prefab): void {
    try {
      this.show(cache, prefab);
    } catch (error) {
      this.giveUp(cache, error);
    }
  }

  /** A screen that can't show goes, rather than leave the player before its backdrop. */
  private giveUp(cache: ViewCache, error: unknown): void {
    this.logError(`${cache.view.name}: ${cache.view.skinName}`, error);
    if (this.views.get(cache.view.name) !== cache) return;
    cache.state = State.Closing;
    this.finishClose(cache);
  }

  private show(cache: ViewCache, prefab?: Prefab): void {
    const { view, layer } = cache;
    const box = (cache.box = new Node(view.name));
    box.isWindow = true;
    fill(box);
    this.getLayer(layer).addChild(box);
    if (view instanceof BasePanel) {
      const mask = ViewDarkMask.create(view.maskDuration, () => view.isClickMaskerToClose && view.close());
      box.addChild(mask.node);
    }
    const root = prefab?.instantiate() ?? view.root;
    this.fit(view, root);
    box.addChild(root);
    if (prefab) {
      ResourceManager.sInstance.cacheAsset(prefab);
      view.prefab = prefab;
      view.setRoot(root);
      if (view.isBlockInputEvents) root.on(NodeEvent.TouchStart, () => {});
      view.init(root);
    }
    cache.state = State.Open;
    const steps = [
      () => view.initRunData(cache.data),
      () => view.addEvents(),
      () => view.updateView(cache.data),
      () => cache.updates.splice(0).forEach((update) => view.updateView(update)),
      () => this.dispatchEvent(UIEventType.Open, view.name),
      () => this.onViewStackUpdate(),
    ];
    for (const step of steps) {
      step();
      // A screen may close itself, or be closed, in any of them.
      if (cache.state !== State.Open) return;
    }
    this.animate(cache, "playOpen", () => {
      if (cache.state !== State.Open) return;
      cache.state = State.Shown;
      view.onOpenAnimationCompleted();
      this.dispatchEvent(UIEventType.OpenAnimationDone, view.name);
    });
  }

  /** Full-canvas roots follow the canvas and keep clear of what the device covers. */
  private fit(view: BaseView, root: Node): void {
    if (root.height < 1280 || root.getComponent(Widget)) return;
    fill(root, { safeTop: !view.ignoreWidgetTopAdjust, safeBottom: !view.ignoreWidgetBottomAdjust });
  }

  private animate({ view }: ViewCache, step: "playOpen" | "playClose", done: () => void): void {
    const own = view.root.getComponentsInChildren(ViewAnimation).filter((a) => a.effectByView);
    if (!own.length && view instanceof BasePanel && view.useDefaultAnimation) own.push(view.root.addComponent(UIAnimationScale));
    if (!own.length) return done();
    let left = own.length;
    view.isPlayAnimation = true;
    for (const animation of own) {
      animation[step](() => {
        if (--left) return;
        view.isPlayAnimation = false;
        done();
      });
    }
  }

  private finishClose(cache: ViewCache): void {
    const { view } = cache;
    this.views.delete(view.name);
    if (cache.box) this.drop(cache);
    this.dispatchEvent(UIEventType.Close, view.name);
    this.onViewStackUpdate();
    this.openNext(view.name);
  }

  /** Takes a view off the screen, for reuse or for good. */
  private drop({ view, box }: ViewCache): void {
    if (!box) return;
    if (!view.isInit) return box.destroy();
    view.unbind();
    view.onClose();
    view.hide();
    if (view.alwaysCache) {
      view.root.removeFromParent();
      this.kept.set(view.name, view);
      for (const [name, old] of this.kept) {
        if (this.kept.size <= this.keep) break;
        this.kept.delete(name);
        this.destroyView(old);
      }
    } else this.destroyView(view);
    box.destroy();
  }

  private destroyView(view: BaseView): void {
    view.destroy();
    view.onDestroy();
    view.root.destroy();
    if (view.prefab) ResourceManager.sInstance.uncacheAsset(view.prefab);
  }

  private openNext(closed: string): void {
    const group = this.exclusive.get(closed)?.group;
    if (group === undefined || this.isGroupBusy(closed)) return;
    const order = (c: ViewCache): number => this.exclusive.get(c.view.name)?.order ?? 0;
    const waiting = [...this.views.values()].filter((c) => c.state === State.Waiting && this.exclusive.get(c.view.name)?.group === group);
    const [next] = waiting.sort((a, b) => order(a) - order(b));
    if (next) this.load(next);
  }
}

/** Stretches a node over its parent. */
function fill(node: Node, more: Partial<Widget> = {}): void {
  const widget = new Widget();
  Object.assign(widget, { left: 0, right: 0, top: 0, bottom: 0 }, more);
  node.attach(widget);
}
