import { BlockInput } from "@/engine/components/BlockInput";
import { Widget } from "@/engine/components/Widget";
import { Node, NodeEvent } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { Phase, Stage } from "@/engine/Stage";
import { TouchDispatcher } from "@/engine/Touch";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { type AnyClass, ClassUtils } from "@/extension/basecore/ClassUtils";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UIAnimationScale, ViewAnimation } from "@/extension/view/animation/ViewAnimation";
import { BaseUIMgr, fillParent, LAYERS } from "@/extension/view/BaseUIMgr";
import { type ExclusiveGroup, UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { areScreensComing, whenScreensLoaded } from "../agent/gameCode";
import { PopMgr } from "../popMessage/PopMgr";
import { BasePanel } from "../view/BasePanel";
import { type BaseView, useCloser } from "../view/BaseView";
import { ViewDarkMask } from "../view/ViewDarkMask";
import { waitSign } from "../view/waitSign";
import { whenWhole } from "../view/whenWhole";
import { ComingView, isBuilt, type OpenRequest, type Turn, type ViewCache, ViewState } from "./ViewCache";

/** Height in pixels that screens are designed for. */
const FULL_HEIGHT = 1280;
/** Seconds before a vital screen is loaded again. */
const RETRY_SECONDS = 1;
/** Longest wait for a screen's pictures before it appears. */
const PICTURES_TIMEOUT_SECONDS = 1;
/** Milliseconds after a touch in which a screen that opens or closes counts as its effect. */
const TOUCH_EFFECT_MILLISECONDS = 1000;
const isTouchEffect = (): boolean => Date.now() - TouchDispatcher.Ins.touchedAt <= TOUCH_EFFECT_MILLISECONDS;
/** Seconds after a panel has closed by itself in which a tap doesn't close the next one: it was meant for the first. */
const CLOSED_PANEL_SECONDS = 0.5;
/** Layers of screens that the player opens. A message tells if one fails to open. */
const PLAYER_LAYERS: readonly UILayerType[] = [UILayerType.View, UILayerType.FullScreen];
/** Layers in the order in which the player moves through them. Views that a game opens come after it, though their layer lies below. */
const TRAIL: readonly UILayerType[] = [UILayerType.FullScreen, UILayerType.Battle, UILayerType.ExtGame, UILayerType.View];

/** Whether `data` has all values of `part`. */
function hasAllOf(data: unknown, part: unknown): boolean {
  if (!(data instanceof Object && part instanceof Object)) return data === part;
  return Object.entries(part).every(([key, value]) => (data as Record<string, unknown>)[key] === value);
}

const isComing = ({ state, reveal }: ViewCache): boolean => state === ViewState.Loading || !!reveal;

/** Returns a view's drawing order among all views. */
const drawingOrder = ({ layer, box }: ViewCache): number => layer + box.siblingIndex / 1000;

const waitedSeconds = ({ waitStartedAt }: ViewCache): number => TimeMgr.Ins.timestamp - waitStartedAt;

/** Whether a tap comes so early that it may be meant for what was there before. Each such tap restarts the wait. */
function isTooEarly(cache: ViewCache, delaySeconds: number): boolean {
  const isEarly = waitedSeconds(cache) < delaySeconds;
  if (isEarly) cache.waitStartedAt = Math.max(TimeMgr.Ins.timestamp, cache.waitStartedAt);
  return isEarly;
}

export type ViewClass<V extends BaseView = BaseView> = new () => V;
/** A view class or its registered name. */
export type ViewRef<V extends BaseView = BaseView> = ViewClass<V> | AnyClass<V> | string;

/** Opens and closes screens. A class has one open instance at most, on the layer that the opener chooses. */
export class UIMgr extends BaseUIMgr {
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

  /** Views in the order of their opening. */
  private readonly views = new Map<string, ViewCache>();
  /** Closed views that are kept for reuse. */
  private readonly closedViews = new Map<string, BaseView>();
  private maxClosedViews = 0;
  /** Names of the views that `closeAllViewAndPanel` and `closeByLayerType` leave open. */
  private readonly excluded = new Set<string>();
  private readonly turns = new Map<string, Turn>();
  private focused: ViewCache | undefined;
  /** Views that will open by themselves. */
  private readonly requests = new Set<OpenRequest>();
  /** The request whose view is being opened. */
  private openingRequest: OpenRequest | undefined;
  /** When the player last closed something that he had opened, in device milliseconds. */
  playerClosedAt = 0;
  /** When a panel last closed by itself. */
  private closedByItselfAt = -Infinity;
  private stopUpdates = (): void => {};

  constructor() {
    super();
    // A closed view may still react to a late reply. That must not close its successor.
    useCloser((view, flag) => {
      if (this.getView(view.name) === view) return this.close(view.name, flag);
      const request = [...this.requests].find(({ built }) => built?.view === view);
      if (!request) return;
      this.dropRequest(request);
      this.dispatchEvent(UIEventType.Close, view.name);
    });
  }

  /** `maxClosedViews` is the number of closed views with `alwaysCache` that are kept for reuse. */
  override init(root: Node, prefabRoot: string, width: number, height: number, maxClosedViews = 0): void {
    super.init(root, prefabRoot, width, height);
    this.maxClosedViews = maxClosedViews;
    this.stopUpdates = Stage.Ins.on(Phase.LateUpdate, () => {
      this.openNextRequest();
      this.hideCovered();
    });
  }

  override dispose(): void {
    this.stopUpdates();
    for (const [name, cache] of this.views) {
      this.views.delete(name);
      this.removeView(cache);
    }
    this.requests.forEach((request) => this.dropRequest(request));
    this.clearInstanceCacheStore();
    this.focused = undefined;
    super.dispose();
  }

  /** Opens a view and returns it at once, even if its prefab is still loading. An open one comes to the front with the new data. */
  open<V extends BaseView>(ref: ViewRef<V>, layer: UILayerType, data?: unknown): V {
    const name = ClassUtils.getClassName(ref);
    const request = this.openingRequest;
    // Views that it opens in turn don't belong to the request.
    this.openingRequest = undefined;
    const openCache = this.views.get(name);
    if (openCache?.state === ViewState.Closing) {
      this.finishClose(openCache);
      // A listener may have opened it again.
      return this.open(ref, layer, data);
    }
    if (openCache) return this.reopen(openCache, layer, data, request) as V;
    const view = this.closedViews.get(name) ?? this.create(ref);
    // Requests for the same content are fulfilled now, not by a second opening.
    const hasSameContent = ({ built }: OpenRequest): boolean => view.showsAll || (!!built && hasAllOf(built.data, data));
    const sameRequests = request ? [] : this.requestsOf(name).filter(hasSameContent);
    if (sameRequests.length) {
      // Removes all of them first, so that each is fulfilled once.
      for (const sameRequest of sameRequests) this.requests.delete(sameRequest);
      for (const sameRequest of sameRequests) this.fulfil(sameRequest);
      return this.open(ref, layer, data);
    }

    view.onOpening(data);
    this.closedViews.delete(name);
    const turn = this.turns.get(name);
    const cache: ViewCache = {
      view,
      layer,
      data,
      request,
      turn,
      state: ViewState.Waiting,
      updates: [],
      box: new Node(name),
      waitStartedAt: Infinity,
    };
    this.views.set(name, cache);
    if (turn) this.openWaiting();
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
    if (openCache && openCache.state !== ViewState.Closing) return this.fulfil(request, openCache.request);
    if (this.requestsOf(name).some((earlier) => earlier.open === open)) return;
    this.requests.add(request);
    this.preload(ref, () => {
      request.isReady = true;
    });
  }

  /** Whether the view still has to open by itself. */
  willOpen(ref: ViewRef): boolean {
    return this.requestsOf(ClassUtils.getClassName(ref)).length > 0;
  }

  /** Returns the requests for a view. One that is already built comes first. */
  private requestsOf(view: string): OpenRequest[] {
    const requests = [...this.requests].filter(({ name }) => name === view);
    return requests.sort((a, b) => Number(!!b.built) - Number(!!a.built));
  }

  /** Opens the next view that may open by itself, with all requests for it that are ready. */
  private openNextRequest(): void {
    if (!this.requests.size) return;
    const orderOf = ({ name }: OpenRequest): number => this.turns.get(name)?.order ?? 0;
    const isFree = ({ name, isReady, mayOpen }: OpenRequest): boolean => {
      const turn = this.turns.get(name);
      return isReady && !this.isOpen(name) && !(turn && this.isBusy(turn)) && mayOpen();
    };
    const [next] = [...this.requests].filter(isFree).sort((a, b) => a.rank - b.rank || orderOf(b) - orderOf(a));
    if (!next) return;
    for (const request of this.requestsOf(next.name).filter(isFree)) this.fulfil(request, request);
  }

  /** Opens a request's view. With `openingRequest`, it counts as opened by itself. */
  private fulfil(request: OpenRequest, openingRequest?: OpenRequest): void {
    this.requests.delete(request);
    this.openingRequest = request.built ? undefined : openingRequest;
    Stage.Ins.guard(request.open);
    this.openingRequest = undefined;
  }

  private dropRequest(request: OpenRequest): void {
    this.requests.delete(request);
    if (request.built) this.removeView(request.built);
  }

  /** Preloads a view's code and prefab. Calls back at the end, even if that failed. */
  preload(ref: ViewRef, done?: () => void): void {
    const view = this.isOpen(ref) ? undefined : this.create(ref);
    if (view instanceof ComingView) whenScreensLoaded(() => this.preload(ref, done));
    else ResourceManager.sInstance.preload(view ? [view.skinName] : [], Prefab, done);
  }

  /** Closes an open view. `flag` skips the close animation. */
  close(ref: ViewRef, flag = false): void {
    const cache = this.views.get(ClassUtils.getClassName(ref));
    if (!cache || cache.state === ViewState.Closing) return;
    const { view, box, mask } = cache;
    const wasBuilt = isBuilt(cache);
    cache.state = ViewState.Closing;
    const isGame = cache.layer === UILayerType.ExtGame && view.name !== "GuideView";
    if (!cache.request && (isGame || PLAYER_LAYERS.includes(cache.layer))) this.playerClosedAt = Date.now();
    // A second quick tap must not hit what lies beneath.
    if (PLAYER_LAYERS.includes(cache.layer) || cache.layer === UILayerType.Tooltip) TouchDispatcher.Ins.onScreenClosed();
    if (!wasBuilt) return this.finishClose(cache);
    if (mask) TouchDispatcher.Ins.onWindowGone();
    Stage.Ins.guard(() => view.perClose());
    this.dispatchEvent(UIEventType.StartCloseAnimation, view.name);
    // A listener may have opened the view again.
    if (flag || !box.isValid || cache.reveal) return this.finishClose(cache);
    // A closing view ignores taps, which then reach what lies beneath. If it closes by itself, they may still be meant for it and are
    // blocked.
    if (mask && !isTouchEffect()) {
      this.cover(box).letsThrough = mask.node.letsThrough;
      this.closedByItselfAt = TimeMgr.Ins.timestamp;
    } else box.ignoresTouches = true;
    mask?.fade.playClose();
    this.animate(cache, "playClose", () => this.finishClose(cache));
  }

  isOpen(ref: ViewRef): boolean {
    return this.views.has(ClassUtils.getClassName(ref));
  }

  /** Whether a view is visible and its open animation done. */
  isOpenAndShowed(ref: ViewRef): boolean {
    const cache = this.views.get(ClassUtils.getClassName(ref));
    return cache?.state === ViewState.Shown && cache.view.root.activeInHierarchy && cache.view.root.opacity > 0;
  }

  /** Names of all visible views. */
  get shownNames(): string[] {
    return [...this.views.keys()].filter((name) => this.isOpenAndShowed(name));
  }

  getView<V extends BaseView>(ref: ViewRef<V>): V | undefined {
    return this.views.get(ClassUtils.getClassName(ref))?.view as V | undefined;
  }

  /** Returns a layer's views from back to front. */
  viewsOn(layer: UILayerType): BaseView[] {
    return this.onLayer(layer).map(({ view }) => view);
  }

  getTopView(layer: UILayerType, but?: BaseView): BaseView | undefined {
    return this.viewsOn(layer).findLast((view) => view !== but);
  }

  /** The view that was opened last, while it's still loading. */
  get loadingView(): BaseView | undefined {
    const last = this.onLayer(UILayerType.View).at(-1);
    return last && isComing(last) ? last.view : undefined;
  }

  /** Views through which the player has come to the present one, or to one that is loading. Those that opened by themselves don't count. */
  get openedByPlayer(): BaseView[] {
    const isPart = ({ state, request }: ViewCache): boolean => state !== ViewState.Closing && !request;
    return TRAIL.flatMap((layer) => this.onLayer(layer)).filter(isPart).map(({ view }) => view);
  }

  /** The panel that covers everything, such as the one for a lost connection. Messages on its layer don't count. */
  get coverPanel(): BasePanel | undefined {
    return this.viewsOn(UILayerType.Post).findLast((view) => view instanceof BasePanel);
  }

  /** The visible view of a game on its own layer. The tutorial's finger doesn't count. */
  get gameView(): BaseView | undefined {
    const isShown = ({ isInit, root }: BaseView): boolean => !isInit || root.activeInHierarchy;
    return this.viewsOn(UILayerType.ExtGame).findLast((view) => view.name !== "GuideView" && isShown(view));
  }

  /** Whether the top view is one of those that are shown one at a time. Offers don't count. */
  get isTopExclusive(): boolean {
    return !!this.onLayer(UILayerType.View).at(-1)?.turn?.order;
  }

  /** Whether a panel, a dialog or an opaque screen of any layer covers the view of a node. */
  isCovered(node: Node): boolean {
    const placed = [...this.views.values()].filter(({ state }) => state >= ViewState.Loading);
    const viewOfNode = placed.find(({ box }) => node.isUnder(box));
    const isOpaque = ({ view, mask }: ViewCache): boolean => !!mask || (view.isOpaque && view.isInit && view.root.activeInHierarchy);
    return placed.some((cache) => {
      if (cache === viewOfNode || cache.layer < UILayerType.View) return false;
      if (viewOfNode && drawingOrder(cache) < drawingOrder(viewOfNode)) return false;
      return cache.layer === UILayerType.View || isOpaque(cache);
    });
  }

  updateView(ref: ViewRef, data?: unknown): void {
    const cache = this.views.get(ClassUtils.getClassName(ref));
    if (!cache) return;
    if (isBuilt(cache)) cache.view.updateView(data);
    else cache.updates.push(data);
  }

  closeByLayerType(layer: UILayerType): void {
    this.closeAll(this.onLayer(layer));
  }

  /** Closes all views but those that wait for their turn. */
  closeAllViewAndPanel(): void {
    this.closeAll([...this.views.values()].filter(({ state }) => state >= ViewState.Loading));
  }

  addCloseExclude(ref: ViewRef): void {
    this.excluded.add(ClassUtils.getClassName(ref));
  }

  removeCloseExcude(ref: ViewRef): void {
    this.excluded.delete(ClassUtils.getClassName(ref));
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

  clearAwaitOpenList(): void {
    this.requests.forEach((request) => this.dropRequest(request));
    for (const [name, cache] of this.views) {
      if (cache.state !== ViewState.Waiting) continue;
      this.views.delete(name);
      this.removeView(cache);
    }
  }

  addFocus(cache: ViewCache): void {
    cache.view.isFocus = true;
  }

  removeFocus(cache: ViewCache): void {
    cache.view.isFocus = false;
  }

  clearInstanceCacheStore(): void {
    for (const view of this.closedViews.values()) view._free();
    this.closedViews.clear();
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

  private create(ref: ViewRef): BaseView {
    const cls = typeof ref === "string" ? ClassUtils.getClass<BaseView>(ref) : (ref as ViewClass);
    if (cls) return new cls();
    if (areScreensComing()) return new ComingView(ref as string);
    throw new Error(`no view is named ${ref as string}`);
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

  /** Closes a view after a tap beside its buttons, unless the tap may be meant for what was there before. */
  dismiss(view: Pick<BasePanel, "name" | "tapDelaySeconds" | "quit">): void {
    const cache = this.views.get(view.name);
    if (TimeMgr.Ins.timestamp - this.closedByItselfAt < CLOSED_PANEL_SECONDS) return;
    if (cache && !isTooEarly(cache, view.tapDelaySeconds)) view.quit();
  }

  /** Handles the back key. Leaves an open view like its close button, and closes one that is still loading. */
  goBack(view: BaseView): void {
    const { state, request } = this.views.get(view.name) ?? {};
    // The key isn't meant for a view that is just opening by itself.
    if (state !== ViewState.Shown && request) return;
    if (state === ViewState.Open || state === ViewState.Shown) view.quit();
    else view.close();
  }

  private reopen(cache: ViewCache, layer: UILayerType, data: unknown, request?: OpenRequest): BaseView {
    const { view, state, box } = cache;
    view.onOpening(data);
    // A view that the player has opened never turns into one that opens by itself.
    Object.assign(cache, { layer, data, request: cache.request && request });
    if (state !== ViewState.Waiting) this.getLayer(layer).addChild(box);
    if (isBuilt(cache)) {
      view.initRunData(data);
      view.updateView(data);
      this.dispatchEvent(UIEventType.Open, view.name);
      this.stackChanged();
    }
    return view;
  }

  /** Hides all that lies behind an opaque screen. The full-screen layer, whose screens slide, handles its own. */
  private hideCovered(): void {
    const placed = [...this.views.values()].filter(({ layer, state }) => layer !== UILayerType.FullScreen && state >= ViewState.Loading);
    const opaque = placed.filter(({ view }) => view.isOpaque && this.isOpenAndShowed(view.name));
    const top = Math.max(0, ...opaque.map(drawingOrder));
    for (const layer of LAYERS) this.getLayer(layer).culled = layer < Math.floor(top);
    for (const cache of placed) cache.box.culled = drawingOrder(cache) < top;
    const frontToBack = placed.sort((a, b) => drawingOrder(b) - drawingOrder(a));
    ViewDarkMask.share(frontToBack.flatMap(({ mask }) => mask ?? []));
  }

  /** Returns the box of the view that contains a node. */
  boxOf(node: Node): Node {
    let box = node;
    while (box.parent && !LAYERS.some((layer) => this.getLayer(layer) === box.parent)) box = box.parent;
    return box;
  }

  private onLayer(layer: UILayerType): ViewCache[] {
    const open = [...this.views.values()].filter((cache) => cache.layer === layer && cache.state >= ViewState.Loading);
    return open.sort((a, b) => a.box.siblingIndex - b.box.siblingIndex);
  }

  /** Calls the views' own `close`, as some refuse to close. Views that open by themselves and aren't visible yet stay. */
  private closeAll(caches: readonly ViewCache[]): void {
    for (const cache of caches) {
      const { view, request } = cache;
      if (!this.excluded.has(view.name) && !(request && isComing(cache))) view.close();
    }
  }

  /** Views with the order 0, such as offers, only block each other: a reward won on one is shown above it. */
  private isBusy({ group, order }: Turn): boolean {
    const isBefore = ({ state, turn }: ViewCache): boolean => {
      if (turn?.group !== group) return false;
      return state === ViewState.Waiting ? turn.order > order : !!turn.order || !order;
    };
    return [...this.views.values()].some(isBefore);
  }

  private load(cache: ViewCache): void {
    const { view, box, layer, request } = cache;
    cache.state = ViewState.Loading;
    if (PLAYER_LAYERS.includes(layer) && !request) TouchDispatcher.Ins.onScreenOpened();
    // Reserves the view's place among the others while its prefab loads.
    box.isRenderGroup = true;
    fillParent(box);
    this.getLayer(layer).addChild(box);
    // A view that opens by itself must not block taps on what is still visible.
    if (layer === UILayerType.View && (request || !isTouchEffect())) box.ignoresTouches = true;
    else if (view.isBlockInputEvents || (view instanceof BasePanel && view.hasBackdrop)) cache.cover = this.cover(box);
    if (view.isInit) return this.tryShow(cache);
    // Before the first screen and before the hub, the page and the login show signs of their own. A view that opens by itself needs none.
    const focusedLayer = this.focused?.layer;
    const hasOtherSign = focusedLayer === undefined || (focusedLayer !== layer && layer !== UILayerType.View);
    const isLoaded = !!ResourceManager.sInstance.getAsset(view.skinName, Prefab);
    if (!hasOtherSign && !isLoaded && !request) {
      cache.sign = waitSign();
      this.getLayer(UILayerType.Post).addChild(cache.sign);
    }
    if (!(view instanceof ComingView)) return this.loadPrefab(cache);
    whenScreensLoaded(() => {
      if (this.views.get(view.name) === cache) this.onCodeLoaded(cache);
    });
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

  private loadPrefab(cache: ViewCache): void {
    const { view } = cache;
    view.loadId = ResourceManager.sInstance.load(view.skinName, Prefab, (error, prefab) => {
      view.loadId = error ? -1 : 0;
      if (prefab) return this.tryShow(cache, prefab);
      if (!view.isVital) return this.giveUp(cache, error);
      this.logWarning(`${view.name}: ${view.skinName}`, error);
      TimeMgr.Ins.callLater(RETRY_SECONDS, () => {
        if (this.views.get(view.name) === cache) this.loadPrefab(cache);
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
    if (this.views.get(view.name) !== cache) return;
    cache.state = ViewState.Closing;
    this.finishClose(cache, { hasFailed: true });
    if (PLAYER_LAYERS.includes(layer)) PopMgr.Ins.show(i18n(message));
  }

  private show(cache: ViewCache, prefab?: Prefab): void {
    const { view, box } = cache;
    if (view instanceof BasePanel && view.hasBackdrop) {
      cache.mask = ViewDarkMask.create(view.darkAlpha, view.maskDuration, () => {
        if (view.isClickMaskerToClose) this.dismiss(view);
      });
      cache.mask.node.letsThrough = (at) => view.reachesBeneath(at);
      box.addChild(cache.mask.node);
    }
    if (prefab) view._build(prefab, box, (root) => this.fit(view, root));
    else box.addChild(view.root);
    cache.state = ViewState.Open;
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
    this.whenWhole(cache);
  }

  /** On the layer `View`, waits for a view's pictures before it appears. The full-screen layer, whose screens slide, handles its own. */
  private whenWhole(cache: ViewCache): void {
    const { view, box, layer } = cache;
    if (layer !== UILayerType.View) {
      cache.sign?.destroy();
      cache.cover?.destroy();
      return this.playOpening(cache);
    }
    if (cache.cover) box.addChild(cache.cover);
    view.root.culled = true;
    let stop = (): void => {};
    cache.reveal = () => {
      stop();
      box.ignoresTouches = false;
      cache.reveal = undefined;
      cache.sign?.destroy();
      cache.cover?.destroy();
      view.root.culled = false;
    };
    const onWhole = (): void => {
      if (cache.request) this.recheck(cache, cache.request);
      else this.playOpening(cache);
    };
    stop = whenWhole([view.root], onWhole, PICTURES_TIMEOUT_SECONDS);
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
    cache.reveal?.();
    if (request) {
      TouchDispatcher.Ins.onScreenOpened();
      if (view instanceof BasePanel && view.tapDelaySeconds) this.shield(cache, view.tapDelaySeconds);
    } else TouchDispatcher.Ins.onScreenAppeared(box);
    Stage.Ins.guard(() => view.appear());
    if (cache.state !== ViewState.Open) return;
    this.animate(cache, "playOpen", () => {
      if (cache.state !== ViewState.Open) return;
      cache.state = ViewState.Shown;
      cache.waitStartedAt = TimeMgr.Ins.timestamp;
      view.onOpenAnimationCompleted();
      // Messages look for a free place then, and mustn't avoid what this view hides.
      this.hideCovered();
      this.dispatchEvent(UIEventType.OpenAnimationDone, view.name);
    });
  }

  /** Blocks early taps on a view that has opened by itself: they may be meant for what was there before. */
  private shield(cache: ViewCache, delaySeconds: number): void {
    const shield = this.cover(cache.box);
    shield.letsThrough = () => waitedSeconds(cache) >= delaySeconds;
    shield.on(NodeEvent.TouchStart, () => isTooEarly(cache, delaySeconds));
  }

  /** Adds a node that keeps touches from a box. */
  private cover(box: Node): Node {
    const cover = new Node();
    fillParent(cover);
    cover.attach(new BlockInput());
    box.addChild(cover);
    return cover;
  }

  /** Stretches full-height roots to the canvas, clear of the areas that the device covers. */
  private fit(view: BaseView, root: Node): void {
    const widget = root.getComponent(Widget) ?? (root.height >= FULL_HEIGHT ? fillParent(root) : null);
    if (widget) Object.assign(widget, { safeTop: !view.ignoreWidgetTopAdjust, safeBottom: !view.ignoreWidgetBottomAdjust });
  }

  private animate({ view }: ViewCache, step: "playOpen" | "playClose", done: () => void): void {
    const animations = view.root.getComponentsInChildren(ViewAnimation).filter(({ effectByView }) => effectByView);
    if (!animations.length && view instanceof BasePanel && view.useDefaultAnimation) {
      animations.push(Object.assign(view.root.addComponent(UIAnimationScale), { playCloseAnimation: true }));
    }
    if (!animations.length) return done();
    let playingCount = animations.length;
    view.isPlayAnimation = true;
    for (const animation of animations) {
      animation[step](() => {
        playingCount--;
        if (playingCount) return;
        view.isPlayAnimation = false;
        done();
      });
    }
  }

  private finishClose(cache: ViewCache, { hasFailed = false } = {}): void {
    const { view, box } = cache;
    if (this.views.get(view.name) !== cache) return;
    const wasOnScreen = view.isInit && view.root.parent === box;
    this.views.delete(view.name);
    this.removeView(cache);
    if (wasOnScreen && view.isPlayDefaultCloseSound) AudioMgr.Ins.playSound(AudioConfig.Close_View);
    this.dispatchEvent(UIEventType.Close, view.name, hasFailed);
    this.stackChanged();
    this.openWaiting();
  }

  /** Removes a view from the screen, and keeps it for reuse or frees it. */
  private removeView({ view, box, sign, reveal }: ViewCache): void {
    reveal?.();
    sign?.destroy();
    ResourceManager.sInstance.stopLoad(view.loadId);
    if (view.isInit) {
      if (view.root.parent === box) {
        // An error in these steps must not leave the view on the screen.
        for (const step of [() => view.unbind(), () => view.onClose(), () => view.hide()]) Stage.Ins.guard(step);
        view.isPlayAnimation = false;
      }
      if (view.alwaysCache) this.keepForReuse(view);
      else Stage.Ins.guard(() => view._free());
    }
    box.destroy();
  }

  private keepForReuse(view: BaseView): void {
    view.root.removeFromParent();
    this.closedViews.set(view.name, view);
    for (const [name, oldView] of this.closedViews) {
      if (this.closedViews.size <= this.maxClosedViews) break;
      this.closedViews.delete(name);
      oldView._free();
    }
  }

  /** Loads waiting views whose turn has come. */
  private openWaiting(): void {
    for (const cache of this.views.values()) {
      if (cache.state === ViewState.Waiting && !this.isBusy(cache.turn!)) this.load(cache);
    }
  }
}
