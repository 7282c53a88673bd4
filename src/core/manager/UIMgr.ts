import { EarlyTaps } from "@/engine/EarlyTaps";
import type { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { Phase, Stage } from "@/engine/Stage";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { retryPause } from "@/extension/basecore/retryPause";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { type ExclusiveGroup, UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { Refusal } from "@/platform/download";
import { reloadIfOutdated } from "@/platform/loadWithRetry";
import { areScreensComing, whenScreensLoaded } from "../agent/gameCode";
import { PopMgr } from "../popMessage/PopMgr";
import { BasePanel } from "../view/BasePanel";
import { type BaseView, useCloser } from "../view/BaseView";
import { ComingView } from "../view/ComingView";
import { type OpenRequest, OpenRequests } from "./OpenRequests";
import { OpenViews, type ViewClass, type ViewRef } from "./OpenViews";
import { isTouchEffect, type Turn, ViewCache, ViewState } from "./ViewCache";

export type { ViewClass, ViewRef } from "./OpenViews";

/** Seconds after a panel has closed by itself in which a tap doesn't close the next one: it was meant for the first. */
const CLOSED_PANEL_SECONDS = 0.5;
/** Layers of screens that the player opens. A message tells if one fails to open. */
const PLAYER_LAYERS: readonly UILayerType[] = [UILayerType.View, UILayerType.FullScreen];

/** Opens and closes screens. A class has one open instance at most, on the layer that the opener chooses. */
export class UIMgr extends OpenViews {
  static get Ins(): UIMgr {
    return ins(UIMgr);
  }

  declare readonly events: Carries<UIEventType, {
    [UIEventType.Open]: [name: string];
    [UIEventType.OpenAnimationDone]: [name: string];
    [UIEventType.StartCloseAnimation]: [name: string];
    [UIEventType.Close]: [name: string, failed?: boolean];
    [UIEventType.TweenPlayDone]: [name: string];
  }>;

  private readonly requests = new OpenRequests((view) => this.hasRoom(view), (view) => this.turns.get(view)?.order ?? 0);
  private readonly turns = new Map<string, Turn>();
  /** Closed views that are kept for reuse. */
  private readonly closedViews = new Map<string, BaseView>();
  private maxClosedViews = 0;
  /** Names of the views that `closeAllViewAndPanel` and `closeByLayerType` leave open. */
  private readonly excluded = new Set<string>();
  private focused: ViewCache | undefined;
  /** When the player last closed something that he had opened, in device milliseconds. */
  playerClosedAt = 0;
  /** When a panel last closed by itself. */
  private closedByItselfAt = -Infinity;
  private stopUpdates = (): void => {};

  constructor() {
    super();
    useCloser((view, skipAnimation) => this.closeInstance(view, skipAnimation));
  }

  /** `maxClosedViews` is the number of closed views with `alwaysCache` that are kept for reuse. */
  override init(root: Node, prefabRoot: string, width: number, height: number, maxClosedViews = 0): void {
    super.init(root, prefabRoot, width, height);
    this.maxClosedViews = maxClosedViews;
    this.stopUpdates = Stage.Ins.on(Phase.LateUpdate, () => {
      this.requests.openNext();
      this.hideCovered();
    });
  }

  override dispose(): void {
    this.stopUpdates();
    for (const cache of this.views.values()) this.removeView(cache);
    for (const request of this.requests) this.dropRequest(request);
    this.clearInstanceCacheStore();
    this.focused = undefined;
    super.dispose();
  }

  // Opening

  /** Opens a view and returns it at once, even if its prefab is still loading. An open one comes to the front with the new data. */
  open<V extends BaseView>(ref: ViewRef<V>, layer: UILayerType, data?: unknown): V {
    const name = ClassUtils.getClassName(ref);
    const request = this.requests.takeCurrent();
    const openCache = this.views.get(name);
    if (openCache?.state === ViewState.Closing) {
      this.finishClose(openCache);
      // A listener may have opened it again.
      return this.open(ref, layer, data);
    }
    if (openCache) return this.reopen(openCache, layer, data, request) as V;
    const view = this.closedViews.get(name) ?? this.create(ref);
    // Requests for the same content are fulfilled now, not by a second opening.
    if (!request && this.requests.fulfilSame(view, data)) return this.open(ref, layer, data);
    view.onOpening(data);
    this.closedViews.delete(name);
    const cache = new ViewCache(view, layer, data, request, this.turns.get(name));
    this.views.set(name, cache);
    if (cache.turn) this.openWaiting();
    else this.load(cache);
    return view as V;
  }

  /**
   * Calls `open` for a view that opens by itself, as soon as `mayOpen` allows it. Until then only its files are loaded. If the view is
   * already open, `open` adds to it. The lowest rank opens first.
   */
  openUnasked(ref: ViewRef, open: () => void, mayOpen: () => boolean, rank = 0): void {
    const name = ClassUtils.getClassName(ref);
    const openCache = this.views.get(name);
    const request: OpenRequest = { name, open, mayOpen, rank, isReady: false };
    if (openCache && openCache.state !== ViewState.Closing) return this.requests.fulfil(request, openCache.request);
    if (this.requests.for(name).some((earlier) => earlier.open === open)) return;
    this.requests.add(request);
    this.preload(ref, () => {
      request.isReady = true;
    });
  }

  /** Whether the view still has to open by itself. */
  willOpen(ref: ViewRef): boolean {
    return this.requests.for(ClassUtils.getClassName(ref)).length > 0;
  }

  /** Preloads a view's code and prefab. Calls back at the end, even if that failed. */
  preload(ref: ViewRef, done?: () => void): void {
    const view = this.isOpen(ref) ? undefined : this.create(ref);
    if (view instanceof ComingView) whenScreensLoaded(() => this.preload(ref, done));
    else ResourceManager.sInstance.preload(view ? [view.skinName] : [], Prefab, done);
  }

  updateView(ref: ViewRef, data?: unknown): void {
    const cache = this.find(ref);
    if (cache?.isBuilt) cache.view.updateView(data);
    else cache?.updates.push(data);
  }

  /** Lets a group show one of its views at a time. Of those waiting, the highest order opens first. */
  addMutuallyExclusive(group: ExclusiveGroup, views: readonly ViewRef[], order: number): void {
    for (const view of views) this.turns.set(ClassUtils.getClassName(view), { group, order });
  }

  removeMutuallyExclusive(group: ExclusiveGroup, views: readonly ViewRef[]): void {
    for (const name of views.map((view) => ClassUtils.getClassName(view))) {
      if (this.turns.get(name)?.group === group) this.turns.delete(name);
    }
  }

  /** Forgets all views that have yet to open: by themselves, or when their turn comes. */
  clearAwaitOpenList(): void {
    for (const request of this.requests) this.dropRequest(request);
    for (const cache of this.views.values()) {
      if (cache.state === ViewState.Waiting) this.removeView(cache);
    }
  }

  // Closing

  close(ref: ViewRef, skipAnimation = false): void {
    const cache = this.find(ref);
    if (!cache || cache.state === ViewState.Closing) return;
    const { view, box, isBuilt } = cache;
    cache.state = ViewState.Closing;
    this.noteClosing(cache);
    if (!isBuilt) return this.finishClose(cache);
    if (cache.mask) EarlyTaps.Ins.onWindowGone();
    Stage.Ins.guard(() => view.perClose());
    this.dispatchEvent(UIEventType.StartCloseAnimation, view.name);
    // There is nothing to animate if the view hasn't appeared yet, or if a listener has opened it again.
    if (skipAnimation || cache.isHidden || !box.isValid) this.finishClose(cache);
    else this.playClosing(cache);
  }

  /** Closes a view after a tap beside its buttons, unless the tap may be meant for what was there before. */
  dismiss(view: Pick<BasePanel, "name" | "tapDelaySeconds" | "quit">): void {
    if (TimeMgr.Ins.timestamp - this.closedByItselfAt < CLOSED_PANEL_SECONDS) return;
    if (this.views.get(view.name)?.acceptsTap(view.tapDelaySeconds)) view.quit();
  }

  /** Handles the back key. Leaves an open view like its close button, and closes one that is still loading if the game can do without. */
  goBack(view: BaseView): void {
    const { state, request } = this.views.get(view.name) ?? {};
    // The key isn't meant for a view that is just opening by itself.
    if (state !== ViewState.Shown && request) return;
    if (state === ViewState.Open || state === ViewState.Shown) view.quit();
    else if (!view.isVital) view.close();
  }

  closeByLayerType(layer: UILayerType): void {
    this.closeAll(this.onLayer(layer));
  }

  /** Closes all views but those that wait for their turn. */
  closeAllViewAndPanel(): void {
    this.closeAll(this.placed);
  }

  addCloseExclude(ref: ViewRef): void {
    this.excluded.add(ClassUtils.getClassName(ref));
  }

  removeCloseExcude(ref: ViewRef): void {
    this.excluded.delete(ClassUtils.getClassName(ref));
  }

  /** Calls back once when a view has closed, or failed to open. */
  whenClosed(view: string, done: (hasFailed?: boolean) => void): void {
    const onClose = (_event: number, [name, hasFailed]: [string, boolean?]): void => {
      if (name !== view) return;
      this.removeListener(UIEventType.Close, onClose);
      done(hasFailed);
    };
    this.addListener(UIEventType.Close, onClose);
  }

  // How a view opens

  private create(ref: ViewRef): BaseView {
    const cls = typeof ref === "string" ? ClassUtils.getClass<BaseView>(ref) : (ref as ViewClass);
    if (cls) return new cls();
    if (areScreensComing()) return new ComingView(ref as string);
    throw new Error(`no view is named ${ref as string}`);
  }

  /** Loads a view in its place on the layer, and then shows it. */
  private load(cache: ViewCache): void {
    const { view, layer, request } = cache;
    cache.state = ViewState.Loading;
    if (PLAYER_LAYERS.includes(layer) && !request) EarlyTaps.Ins.onScreenOpened();
    cache.takePlace(this.getLayer(layer));
    if (view.isInit) return this.tryShow(cache);
    if (this.needsSign(cache)) cache.showSign(this.getLayer(UILayerType.Post));
    if (!(view instanceof ComingView)) return this.loadPrefab(cache);
    whenScreensLoaded(() => {
      if (this.isStillOpen(cache)) this.onCodeLoaded(cache);
    });
  }

  /** The page has its own sign until the first screen, the login until the main screen. A view that opens by itself needs none. */
  private needsSign({ view, layer, request }: ViewCache): boolean {
    if (!this.focused || request || ResourceManager.sInstance.getAsset(view.skinName, Prefab)) return false;
    return layer === UILayerType.View || layer === this.focused.layer;
  }

  /** Whether a view hasn't closed since it began to load. */
  private isStillOpen(cache: ViewCache): boolean {
    return this.views.get(cache.view.name) === cache;
  }

  /** Continues once a view's code is loaded. */
  private onCodeLoaded(cache: ViewCache): void {
    try {
      cache.view = this.create(cache.view.name);
    } catch (error) {
      return this.giveUp(cache, error, "敬请期待");
    }
    if (cache === this.focused) this.addFocus(cache);
    cache.view.onOpening(cache.data);
    this.loadPrefab(cache);
  }

  private loadPrefab(cache: ViewCache, failures = 0): void {
    const { view } = cache;
    view.loadId = ResourceManager.sInstance.load(view.skinName, Prefab, (error, prefab) => {
      view.loadId = error ? -1 : 0;
      if (prefab) return this.tryShow(cache, prefab);
      // The files of former releases may be gone.
      if (error instanceof Refusal) void reloadIfOutdated();
      if (!view.isVital) return this.giveUp(cache, error);
      this.logWarning(`${view.name}: ${view.skinName}`, error);
      TimeMgr.Ins.callLater(retryPause(failures + 1), () => {
        if (this.isStillOpen(cache)) this.loadPrefab(cache, failures + 1);
      });
    });
  }

  private tryShow(cache: ViewCache, prefab?: Prefab): void {
    try {
      this.show(cache, prefab);
    } catch (error) {
      this.giveUp(cache, error);
    }
  }

  /** Closes a view that can't be shown, so that its backdrop doesn't stay. */
  private giveUp(cache: ViewCache, error: unknown, message = "界面打开失败，请检查网络后重试"): void {
    const { view, layer } = cache;
    this.logError(`${view.name}: ${view.skinName}`, error);
    if (!this.isStillOpen(cache)) return;
    cache.state = ViewState.Closing;
    this.finishClose(cache, { hasFailed: true });
    if (PLAYER_LAYERS.includes(layer)) PopMgr.Ins.show(i18n(message));
  }

  private show(cache: ViewCache, prefab?: Prefab): void {
    const { view } = cache;
    cache.build(prefab, (panel) => this.dismiss(panel));
    const steps = [
      () => view.initRunData(cache.data),
      () => view.addEvents(),
      () => view.bindClose(),
      () => view.updateView(cache.data),
      () => cache.updates.splice(0).forEach((update) => view.updateView(update)),
      () => this.dispatchEvent(UIEventType.Open, view.name),
      () => this.stackChanged(),
    ];
    for (const step of steps) {
      step();
      // Any of these steps may close the view.
      if (cache.state !== ViewState.Open) return;
    }
    // Other layers show their views at once. The full-screen layer, whose screens slide, waits for the pictures by itself.
    if (cache.layer !== UILayerType.View) return this.playOpening(cache);
    cache.hideUntilWhole(() => {
      if (cache.request) this.recheck(cache, cache.request);
      else this.playOpening(cache);
    });
  }

  /** Checks again whether a view may open by itself, now that it could appear. If not, it becomes a request again. */
  private recheck(cache: ViewCache, request: OpenRequest): void {
    const { view, box } = cache;
    // `mayOpen` must not count this view.
    this.views.delete(view.name);
    if (request.mayOpen()) {
      this.views.set(view.name, cache);
      return this.playOpening(cache);
    }
    box.removeFromParent();
    const newRequest: OpenRequest = { ...request, open: () => this.showBuilt(cache, newRequest), built: cache };
    this.requests.add(newRequest);
    this.stackChanged();
    this.openWaiting();
  }

  /** Shows a finished view that had become a request again. */
  private showBuilt(cache: ViewCache, request: OpenRequest): void {
    const { view, box, layer } = cache;
    // Another request has just opened the same view.
    if (this.isOpen(view.name)) {
      this.requests.add(request);
      return;
    }
    this.views.set(view.name, cache);
    this.getLayer(layer).addChild(box);
    this.stackChanged();
    this.playOpening(cache);
  }

  private playOpening(cache: ViewCache): void {
    const { view, box, request } = cache;
    cache.reveal();
    if (request) {
      EarlyTaps.Ins.onScreenOpened();
      if (view instanceof BasePanel && view.tapDelaySeconds) cache.shield(view.tapDelaySeconds);
    } else EarlyTaps.Ins.onScreenAppeared(box);
    Stage.Ins.guard(() => view.appear());
    if (cache.state !== ViewState.Open) return;
    cache.animate("playOpen", () => {
      if (cache.state !== ViewState.Open) return;
      cache.onShown();
      view.onOpenAnimationCompleted();
      // Messages look for a free place then, and mustn't avoid what this view hides.
      this.hideCovered();
      this.dispatchEvent(UIEventType.OpenAnimationDone, view.name);
    });
  }

  /** Gives an open view new data, and brings it to the front of a layer. */
  private reopen(cache: ViewCache, layer: UILayerType, data: unknown, request?: OpenRequest): BaseView {
    const { view, state, box } = cache;
    view.onOpening(data);
    // A view that the player has opened never turns into one that opens by itself.
    Object.assign(cache, { layer, data, request: cache.request && request });
    if (state !== ViewState.Waiting) this.getLayer(layer).addChild(box);
    if (cache.isBuilt) {
      view.initRunData(data);
      view.updateView(data);
      this.dispatchEvent(UIEventType.Open, view.name);
      this.stackChanged();
    }
    return view;
  }

  // How a view closes

  /** Closes a view that asks for it. One that has closed already, but still reacts to a late reply, must not close its successor. */
  private closeInstance(view: BaseView, skipAnimation: boolean): void {
    if (this.getView(view.name) === view) return this.close(view.name, skipAnimation);
    const request = [...this.requests].find(({ built }) => built?.view === view);
    if (!request) return;
    this.dropRequest(request);
    this.dispatchEvent(UIEventType.Close, view.name);
  }

  /** Calls the views' own `close`, as some refuse to close. Views that open by themselves and aren't visible yet stay. */
  private closeAll(caches: readonly ViewCache[]): void {
    for (const { view, request, isComing } of caches) {
      if (!this.excluded.has(view.name) && !(request && isComing)) view.close();
    }
  }

  /** Notes a closing for pop-ups and taps, which have to wait for a moment after it. */
  private noteClosing({ view, layer, request }: ViewCache): void {
    const isPlayers = PLAYER_LAYERS.includes(layer);
    const isGame = layer === UILayerType.ExtGame && view.name !== "GuideView";
    if (!request && (isGame || isPlayers)) this.playerClosedAt = Date.now();
    // A second quick tap must not hit what lies beneath.
    if (isPlayers || layer === UILayerType.Tooltip) EarlyTaps.Ins.onScreenClosed();
  }

  /** Plays the close animation. Taps then reach what lies beneath, unless a panel closes by itself: they may still be meant for it. */
  private playClosing(cache: ViewCache): void {
    const { box, mask } = cache;
    if (mask && !isTouchEffect()) {
      cache.addCover().letsThrough = mask.node.letsThrough;
      this.closedByItselfAt = TimeMgr.Ins.timestamp;
    } else box.ignoresTouches = true;
    mask?.fade.playClose();
    cache.animate("playClose", () => this.finishClose(cache));
  }

  private finishClose(cache: ViewCache, { hasFailed = false } = {}): void {
    const { view, box } = cache;
    if (!this.isStillOpen(cache)) return;
    const wasOnScreen = view.isInit && view.root.parent === box;
    this.removeView(cache);
    if (wasOnScreen && view.isPlayDefaultCloseSound) AudioMgr.Ins.playSound(AudioConfig.Close_View);
    this.dispatchEvent(UIEventType.Close, view.name, hasFailed);
    this.stackChanged();
    this.openWaiting();
  }

  /** Removes a view from the screen, and keeps it for reuse or frees it. */
  private removeView(cache: ViewCache): void {
    const { view, box } = cache;
    if (this.isStillOpen(cache)) this.views.delete(view.name);
    cache.reveal();
    ResourceManager.sInstance.stopLoad(view.loadId);
    if (view.isInit) {
      if (view.root.parent === box) {
        // An error in these steps must not leave the view on the screen.
        for (const step of [() => view.unbind(), () => view.onClose(), () => view.hide()]) Stage.Ins.guard(step);
        view.isPlayAnimation = false;
      }
      if (view.alwaysCache) this.keepForReuse(view);
      else this.free(view);
    }
    box.destroy();
  }

  private keepForReuse(view: BaseView): void {
    view.root.removeFromParent();
    this.closedViews.set(view.name, view);
    for (const [name, oldView] of this.closedViews) {
      if (this.closedViews.size <= this.maxClosedViews) break;
      this.closedViews.delete(name);
      this.free(oldView);
    }
  }

  clearInstanceCacheStore(): void {
    for (const view of this.closedViews.values()) this.free(view);
    this.closedViews.clear();
  }

  /** Destroys a view. An error in that stops nothing else. */
  private free(view: BaseView): void {
    Stage.Ins.guard(() => view._free());
  }

  private dropRequest(request: OpenRequest): void {
    this.requests.delete(request);
    if (request.built) this.removeView(request.built);
  }

  // What follows when one has opened or closed

  /** Loads waiting views whose turn has come. */
  private openWaiting(): void {
    for (const cache of this.views.values()) {
      if (cache.state === ViewState.Waiting && !this.isBusy(cache.turn!)) this.load(cache);
    }
  }

  /** Whether a view can open at once. */
  private hasRoom(name: string): boolean {
    const turn = this.turns.get(name);
    return !this.isOpen(name) && !(turn && this.isBusy(turn));
  }

  /** Views with the order 0, such as offers, only block each other: a reward won on one is shown above it. */
  private isBusy({ group, order }: Turn): boolean {
    const isBefore = ({ state, turn }: ViewCache): boolean => {
      if (turn?.group !== group) return false;
      return state === ViewState.Waiting ? turn.order > order : !!turn.order || !order;
    };
    return [...this.views.values()].some(isBefore);
  }

  /** Gives the focus to the topmost ordinary screen. */
  private stackChanged(): void {
    const top = this.onLayer(UILayerType.View).at(-1) ?? this.onLayer(UILayerType.FullScreen).at(-1);
    if (top !== this.focused) {
      if (this.focused) this.removeFocus(this.focused);
      this.focused = top;
      if (top) this.addFocus(top);
    }
    this.onViewStackUpdate();
  }

  addFocus(cache: ViewCache): void {
    cache.view.isFocus = true;
  }

  removeFocus(cache: ViewCache): void {
    cache.view.isFocus = false;
  }
}
