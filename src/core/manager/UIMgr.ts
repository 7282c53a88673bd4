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
import { BaseUIMgr, fill, LAYERS } from "@/extension/view/BaseUIMgr";
import { type ExclusiveGroup, UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { areScreensComing, withScreens } from "../agent/gameCode";
import { PopMgr } from "../popMessage/PopMgr";
import { BasePanel } from "../view/BasePanel";
import { type BaseView, useCloser } from "../view/BaseView";
import { ViewDarkMask } from "../view/ViewDarkMask";
import { waitSign } from "../view/waitSign";
import { whenWhole } from "../view/whenWhole";
import { ComingView, isBuilt, type Request, State, type Turn, type ViewCache } from "./ViewCache";

/** The height that screens are designed for. */
const FULL_HEIGHT = 1280;
/** Seconds before a vital screen is loaded again. */
const RETRY_DELAY = 1;
/** Seconds that a screen waits for its pictures, rather than flash up as bare texts. */
const PICTURE_TIME = 1;
/** Milliseconds after a tap in which a screen that opens or closes is its answer. */
const ASKING = 1000;
const isAnswer = (): boolean => Date.now() - TouchDispatcher.Ins.touchedAt <= ASKING;
/** Seconds from when a panel begins to go by itself in which a tap beside what lies beneath was meant for it. */
const UNSEEN = 0.5;
/** Where screens stand that the player has asked for: he is told of those that don't open. */
const ASKED_FOR: readonly UILayerType[] = [UILayerType.View, UILayerType.FullScreen];
/** Where the player goes on from one to the next: what a game opens lies below it, and takes its place. */
const TRAIL: readonly UILayerType[] = [UILayerType.FullScreen, UILayerType.Battle, UILayerType.ExtGame, UILayerType.View];

/** What was to come is about all that the player opens now. */
function hasAllOf(due: unknown, asked: unknown): boolean {
  if (!(due instanceof Object && asked instanceof Object)) return due === asked;
  return Object.entries(asked).every(([key, value]) => (due as Record<string, unknown>)[key] === value);
}

const isComing = ({ state, reveal }: ViewCache): boolean => state === State.Loading || !!reveal;

/** The place of a view among all, from the back to the front. */
const placeOf = ({ layer, box }: ViewCache): number => layer + box.siblingIndex / 1000;

const restOf = ({ touchedAt }: ViewCache): number => TimeMgr.Ins.timestamp - touchedAt;

/** A tap on a view may still belong to those for what lay there before. Each such tap begins the wait anew. */
function isHasty(cache: ViewCache, calm: number): boolean {
  const isEarly = restOf(cache) < calm;
  if (isEarly) cache.touchedAt = Math.max(TimeMgr.Ins.timestamp, cache.touchedAt);
  return isEarly;
}

export type ViewClass<V extends BaseView = BaseView> = new () => V;
/** A view class or its registered name. */
export type ViewRef<V extends BaseView = BaseView> = ViewClass<V> | AnyClass<V> | string;

/** Opens and closes the screens: one instance a class, each on the layer its opener names. */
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

  private keep = 0;
  /** In the order opened. */
  private readonly views = new Map<string, ViewCache>();
  private readonly kept = new Map<string, BaseView>();
  private readonly excluded = new Set<string>();
  private readonly turns = new Map<string, Turn>();
  private focused: ViewCache | undefined;
  /** Views that will come by themselves. */
  private readonly requests = new Set<Request>();
  /** The one that opens just now. */
  private granted: Request | undefined;
  /** When the player last left something that he had opened, in the device's milliseconds. */
  leftAt = 0;
  /** When a panel last went by itself. */
  private wentAt = -Infinity;
  private stop = (): void => {};

  constructor() {
    super();
    // A view that is gone already may still hear of a late reply: its successor stays.
    useCloser((view, flag) => {
      if (this.getView(view.name) === view) return this.close(view.name, flag);
      const request = [...this.requests].find(({ built }) => built?.view === view);
      if (!request) return;
      this.dropRequest(request);
      this.dispatchEvent(UIEventType.Close, view.name);
    });
  }

  /** `keep` closed views that ask for it are held ready for reuse. */
  override init(root: Node, prefabRoot: string, width: number, height: number, keep = 0): void {
    super.init(root, prefabRoot, width, height);
    this.keep = keep;
    this.stop = Stage.Ins.on(Phase.LateUpdate, () => {
      this.grant();
      this.hideCovered();
    });
  }

  override dispose(): void {
    this.stop();
    for (const [name, cache] of this.views) {
      this.views.delete(name);
      this.drop(cache);
    }
    this.requests.forEach((request) => this.dropRequest(request));
    this.clearInstanceCacheStore();
    this.focused = undefined;
    super.dispose();
  }

  /** Opens a view and returns it at once; its prefab may still be loading. An open one comes to the front with the new data. */
  open<V extends BaseView>(of: ViewRef<V>, layer: UILayerType, data?: unknown): V {
    const name = ClassUtils.getClassName(of);
    const request = this.granted;
    // What it opens itself belongs to it.
    this.granted = undefined;
    const open = this.views.get(name);
    if (open?.state === State.Closing) {
      this.finishClose(open);
      // Whoever heard of that may have opened it anew.
      return this.open(of, layer, data);
    }
    if (open) return this.reopen(open, layer, data, request) as V;
    const view = this.kept.get(name) ?? this.create(of);
    // One that stands already needs no second one about the same thing.
    const joins = ({ built }: Request): boolean => view.showsAll || (!!built && hasAllOf(built.data, data));
    const due = request ? [] : this.requestsOf(name).filter(joins);
    if (due.length) {
      // What was to come by itself comes along, each once.
      for (const one of due) this.requests.delete(one);
      for (const one of due) this.fulfil(one);
      return this.open(of, layer, data);
    }

    view.asked(data);
    this.kept.delete(name);
    const turn = this.turns.get(name);
    const cache: ViewCache = {
      view, layer, data, updates: [], state: State.Waiting, turn, box: new Node(name), touchedAt: Infinity, request,
    };
    this.views.set(name, cache);
    if (turn) this.openNext();
    else this.load(cache);
    return view as V;
  }

  /**
   * Has `open` open a view that comes by itself as soon as it may. Before that there is no such view, only what it's made of is
   * fetched. Where it's open already, `open` adds to it. Of several the one of the lowest rank comes first.
   */
  openUnasked(of: ViewRef, open: () => void, mayOpen: () => boolean, rank = 0): void {
    const name = ClassUtils.getClassName(of);
    const { state = State.Closing, request: before } = this.views.get(name) ?? {};
    const request: Request = { name, open, mayOpen, rank, isReady: false };
    if (state !== State.Closing) return this.fulfil(request, before);
    if (this.requestsOf(name).some((one) => one.open === open)) return;
    this.requests.add(request);
    this.ready(of, () => (request.isReady = true));
  }

  /** It will open by itself, and isn't there yet. */
  isDue(of: ViewRef): boolean {
    return this.requestsOf(ClassUtils.getClassName(of)).length > 0;
  }

  /** One that stands already comes first: the others join it. */
  private requestsOf(view: string): Request[] {
    const own = [...this.requests].filter(({ name }) => name === view);
    return own.sort((a, b) => Number(!!b.built) - Number(!!a.built));
  }

  /** The player is free for what comes by itself: one view at a time, with all that it has to tell. */
  private grant(): void {
    if (!this.requests.size) return;
    const orderOf = ({ name }: Request): number => this.turns.get(name)?.order ?? 0;
    const isFree = ({ name, isReady, mayOpen }: Request): boolean => {
      const turn = this.turns.get(name);
      return isReady && !this.isOpen(name) && !(turn && this.isBusy(turn)) && mayOpen();
    };
    const [next] = [...this.requests].filter(isFree).sort((a, b) => a.rank - b.rank || orderOf(b) - orderOf(a));
    if (!next) return;
    for (const request of this.requestsOf(next.name).filter(isFree)) this.fulfil(request, request);
  }

  private fulfil(request: Request, granted?: Request): void {
    this.requests.delete(request);
    this.granted = request.built ? undefined : granted;
    Stage.Ins.guard(request.open);
    this.granted = undefined;
  }

  private dropRequest(request: Request): void {
    this.requests.delete(request);
    if (request.built) this.drop(request.built);
  }

  /** Loads what a view is made of ahead of need, its code as well; calls back when that is done, loaded or not. */
  ready(of: ViewRef, done?: () => void): void {
    const view = this.isOpen(of) ? undefined : this.create(of);
    if (view instanceof ComingView) withScreens(() => this.ready(of, done));
    else ResourceManager.sInstance.preload(view ? [view.skinName] : [], Prefab, done);
  }

  /** Closes an open view; with the flag at once, without its close animation. */
  close(of: ViewRef, flag = false): void {
    const cache = this.views.get(ClassUtils.getClassName(of));
    if (!cache || cache.state === State.Closing) return;
    const { view, box, mask } = cache;
    const wasBuilt = isBuilt(cache);
    cache.state = State.Closing;
    const isGame = cache.layer === UILayerType.ExtGame && view.name !== "GuideView";
    if (!cache.request && (isGame || ASKED_FOR.includes(cache.layer))) this.leftAt = Date.now();
    // Beneath a story's button stands the shop.
    if (ASKED_FOR.includes(cache.layer) || cache.layer === UILayerType.Tooltip) TouchDispatcher.Ins.closed();
    if (!wasBuilt) return this.finishClose(cache);
    if (mask) TouchDispatcher.Ins.uncovered();
    Stage.Ins.guard(() => view.perClose());
    this.dispatchEvent(UIEventType.StartCloseAnimation, view.name);
    // Whoever heard of it may have opened the view anew.
    if (flag || !box.isValid || cache.reveal) return this.finishClose(cache);
    // Nothing can be tapped twice on its way out, but what lies beneath can be seen already. A tap may still be meant for what goes
    // by itself.
    if (mask && !isAnswer()) {
      this.cover(box).letsThrough = mask.node.letsThrough;
      this.wentAt = TimeMgr.Ins.timestamp;
    } else box.deaf = true;
    mask?.fade.playClose();
    this.animate(cache, "playClose", () => this.finishClose(cache));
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

  /** From the back to the front. */
  viewsOn(layer: UILayerType): BaseView[] {
    return this.onLayer(layer).map(({ view }) => view);
  }

  getTopView(layer: UILayerType, but?: BaseView): BaseView | undefined {
    return this.viewsOn(layer).findLast((view) => view !== but);
  }

  /** What the player has asked for last, while it's still on its way. */
  get awaited(): BaseView | undefined {
    const last = this.onLayer(UILayerType.View).at(-1);
    return last && isComing(last) ? last.view : undefined;
  }

  /** The views that have led the player to where he is, and on to what is still on its way; not what has come by itself. */
  get trail(): BaseView[] {
    const isPart = ({ state, request }: ViewCache): boolean => state !== State.Closing && !request;
    return TRAIL.flatMap((layer) => this.onLayer(layer)).filter(isPart).map(({ view }) => view);
  }

  /** The panel that lies over all else, as the wait for a lost link does; notes there don't count. */
  get coverPanel(): BasePanel | undefined {
    return this.viewsOn(UILayerType.Post).findLast((view) => view instanceof BasePanel);
  }

  /** What a game on a layer of its own shows, unless it has made way; the tutorial's finger doesn't count. */
  get gameView(): BaseView | undefined {
    const isShown = ({ isInit, root }: BaseView): boolean => !isInit || root.activeInHierarchy;
    return this.viewsOn(UILayerType.ExtGame).findLast((view) => view.name !== "GuideView" && isShown(view));
  }

  /** One of those lies in front, or is about to, that show one at a time; offers don't count. */
  get isTurnTaken(): boolean {
    return !!this.onLayer(UILayerType.View).at(-1)?.turn?.order;
  }

  /** Whether a panel, a dialog or an opaque screen lies over what a node belongs to, of whatever layer. */
  isCovered(node: Node): boolean {
    const placed = [...this.views.values()].filter(({ state }) => state >= State.Loading);
    const own = placed.find(({ box }) => node.isUnder(box));
    const covers = ({ view, mask }: ViewCache): boolean => !!mask || (view.isOpaque && view.isInit && view.root.activeInHierarchy);
    const isOver = (one: ViewCache): boolean => one.layer === UILayerType.View || (one.layer > UILayerType.View && covers(one));
    return placed.some((one) => one !== own && isOver(one) && !(own && placeOf(one) < placeOf(own)));
  }

  updateView(of: ViewRef, data?: unknown): void {
    const cache = this.views.get(ClassUtils.getClassName(of));
    if (!cache) return;
    if (isBuilt(cache)) cache.view.updateView(data);
    else cache.updates.push(data);
  }

  closeByLayerType(layer: UILayerType): void {
    this.closeAll(this.onLayer(layer));
  }

  /** Pop-ups that wait for their turn still come. */
  closeAllViewAndPanel(): void {
    this.closeAll([...this.views.values()].filter(({ state }) => state >= State.Loading));
  }

  addCloseExclude(of: ViewRef): void {
    this.excluded.add(ClassUtils.getClassName(of));
  }

  removeCloseExcude(of: ViewRef): void {
    this.excluded.delete(ClassUtils.getClassName(of));
  }

  /** Has views of a group show one at a time; of those waiting, the highest order opens first. */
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
      if (cache.state !== State.Waiting) continue;
      this.views.delete(name);
      this.drop(cache);
    }
  }

  addFocus(cache: ViewCache): void {
    cache.view.isFocus = true;
  }

  removeFocus(cache: ViewCache): void {
    cache.view.isFocus = false;
  }

  clearInstanceCacheStore(): void {
    for (const view of this.kept.values()) view._free();
    this.kept.clear();
  }

  /** The topmost of the ordinary screens has the focus. */
  private stackChanged(): void {
    const top = this.onLayer(UILayerType.View).at(-1) ?? this.onLayer(UILayerType.FullScreen).at(-1);
    if (top !== this.focused) {
      if (this.focused) this.removeFocus(this.focused);
      this.focused = top;
      if (top) this.addFocus(top);
    }
    this.onViewStackUpdate();
  }

  private create(of: ViewRef): BaseView {
    const cls = typeof of === "string" ? ClassUtils.getClass<BaseView>(of) : (of as ViewClass);
    if (cls) return new cls();
    if (areScreensComing()) return new ComingView(of as string);
    throw new Error(`no view is named ${of as string}`);
  }

  /** Calls back once, as soon as a view has closed, or failed to open. */
  whenClosed(view: string, done: (hasFailed?: boolean) => void): void {
    const onClose = (_event: number, [name, hasFailed]: [string, boolean?]): void => {
      if (name !== view) return;
      this.removeListener(UIEventType.Close, onClose);
      done(hasFailed);
    };
    this.addListener(UIEventType.Close, onClose);
  }

  /** A tap beside all that can be pressed closes a view, unless it still belongs to those for what lay there before. */
  dismiss(view: Pick<BasePanel, "name" | "calm" | "quit">): void {
    const cache = this.views.get(view.name);
    if (TimeMgr.Ins.timestamp - this.wentAt < UNSEEN) return;
    if (cache && !isHasty(cache, view.calm)) view.quit();
  }

  /** The back key leaves a view as its close button does. One still to come just goes, and one on its way out isn't asked again. */
  goBack(view: BaseView): void {
    const { state, request } = this.views.get(view.name) ?? {};
    // What comes in by itself just now isn't what the player leaves.
    if (state !== State.Shown && request) return;
    if (state === State.Open || state === State.Shown) view.quit();
    else view.close();
  }

  private reopen(cache: ViewCache, layer: UILayerType, data: unknown, request?: Request): BaseView {
    const { view, state, box } = cache;
    view.asked(data);
    // What the player has asked for doesn't wait for what joins it.
    Object.assign(cache, { layer, data, request: cache.request && request });
    if (state !== State.Waiting) this.getLayer(layer).addChild(box);
    if (isBuilt(cache)) {
      view.initRunData(data);
      view.updateView(data);
      this.dispatchEvent(UIEventType.Open, view.name);
      this.stackChanged();
    }
    return view;
  }

  /** What lies behind an opaque screen isn't drawn. The full-screen layer, whose screens slide, sees to its own. */
  private hideCovered(): void {
    const placed = [...this.views.values()].filter(({ layer, state }) => layer !== UILayerType.FullScreen && state >= State.Loading);
    const top = Math.max(0, ...placed.filter(({ view }) => view.isOpaque && this.isOpenAndShowed(view.name)).map(placeOf));
    for (const layer of LAYERS) this.getLayer(layer).culled = layer < Math.floor(top);
    for (const cache of placed) cache.box.culled = placeOf(cache) < top;
    ViewDarkMask.share(placed.sort((a, b) => placeOf(b) - placeOf(a)).flatMap(({ mask }) => mask ?? []));
  }

  /** What holds the whole view that a node stands in. */
  boxOf(node: Node): Node {
    let box = node;
    while (box.parent && !LAYERS.some((layer) => this.getLayer(layer) === box.parent)) box = box.parent;
    return box;
  }

  private onLayer(layer: UILayerType): ViewCache[] {
    const open = [...this.views.values()].filter((cache) => cache.layer === layer && cache.state >= State.Loading);
    return open.sort((a, b) => a.box.siblingIndex - b.box.siblingIndex);
  }

  /** By the views' own `close`, with which some refuse. What comes by itself, and hasn't been seen, still comes. */
  private closeAll(caches: readonly ViewCache[]): void {
    for (const cache of caches) {
      const { view, request } = cache;
      if (!this.excluded.has(view.name) && !(request && isComing(cache))) view.close();
    }
  }

  /** Views without an order, such as offers, hold back only their like: what is won on one shows above it. */
  private isBusy({ group, order }: Turn): boolean {
    const isBefore = ({ state, turn }: ViewCache): boolean =>
      turn?.group === group && (state === State.Waiting ? turn.order > order : !!turn.order || !order);
    return [...this.views.values()].some(isBefore);
  }

  private load(cache: ViewCache): void {
    const { view, box, layer, request } = cache;
    cache.state = State.Loading;
    if (ASKED_FOR.includes(layer) && !request) TouchDispatcher.Ins.opened();
    // It has its place among the others from now on, however long its prefab takes.
    box.isWindow = true;
    fill(box);
    this.getLayer(layer).addChild(box);
    // What comes by itself takes no tap from what the player still sees.
    if (layer === UILayerType.View && (request || !isAnswer())) box.deaf = true;
    else if (view.isBlockInputEvents || (view instanceof BasePanel && view.hasBackdrop)) cache.cover = this.cover(box);
    if (view.isInit) return this.tryShow(cache);
    // Before the first screen stands the page has its own sign, and before the hub the login. Nobody waits for what comes by itself.
    const before = this.focused?.layer;
    const isHere = !!ResourceManager.sInstance.getAsset(view.skinName, Prefab);
    if (!isHere && !request && (before === layer || (before !== undefined && layer === UILayerType.View))) {
      this.getLayer(UILayerType.Post).addChild((cache.sign = waitSign()));
    }
    if (view instanceof ComingView) withScreens(() => this.views.get(view.name) === cache && this.arrive(cache));
    else this.loadPrefab(cache);
  }

  /** The code of a view has come. */
  private arrive(cache: ViewCache): void {
    try {
      cache.view = this.create(cache.view.name);
    } catch (error) {
      return this.giveUp(cache, error, "敬请期待");
    }
    if (cache === this.focused) this.addFocus(cache);
    cache.view.asked(cache.data);
    this.loadPrefab(cache);
  }

  private loadPrefab(cache: ViewCache): void {
    const { view } = cache;
    view.loadId = ResourceManager.sInstance.load(view.skinName, Prefab, (error, prefab) => {
      view.loadId = error ? -1 : 0;
      if (prefab) return this.tryShow(cache, prefab);
      if (!view.isVital) return this.giveUp(cache, error);
      this.logWarning(`${view.name}: ${view.skinName}`, error);
      TimeMgr.Ins.callLater(RETRY_DELAY, () => this.views.get(view.name) === cache && this.loadPrefab(cache));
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
  private giveUp(cache: ViewCache, error: unknown, told = "界面打开失败，请检查网络后重试"): void {
    const { view, layer } = cache;
    this.logError(`${view.name}: ${view.skinName}`, error);
    if (this.views.get(view.name) !== cache) return;
    cache.state = State.Closing;
    this.finishClose(cache, true);
    if (ASKED_FOR.includes(layer)) PopMgr.Ins.show(i18n(told));
  }

  private show(cache: ViewCache, prefab?: Prefab): void {
    const { view, box } = cache;
    if (view instanceof BasePanel && view.hasBackdrop) {
      cache.mask = ViewDarkMask.create(view.darkAlpha, view.maskDuration, () => view.isClickMaskerToClose && this.dismiss(view));
      cache.mask.node.letsThrough = (at) => view.reachesBeneath(at);
      box.addChild(cache.mask.node);
    }
    if (prefab) view._build(prefab, box, (root) => this.fit(view, root));
    else box.addChild(view.root);
    cache.state = State.Open;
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
      // A screen may close itself, or be closed, in any of them.
      if (cache.state !== State.Open) return;
    }
    this.whenWhole(cache);
  }

  /** Screens come in with their pictures. The full-screen layer, whose screens slide, sees to its own. */
  private whenWhole(cache: ViewCache): void {
    const { view, box, layer } = cache;
    if (layer !== UILayerType.View) {
      cache.sign?.destroy();
      cache.cover?.destroy();
      return this.comeIn(cache);
    }
    if (cache.cover) box.addChild(cache.cover);
    view.root.culled = true;
    let stop = (): void => {};
    cache.reveal = () => {
      stop();
      box.deaf = false;
      cache.reveal = undefined;
      cache.sign?.destroy();
      cache.cover?.destroy();
      view.root.culled = false;
    };
    stop = whenWhole([view.root], () => (cache.request ? this.askAgain(cache, cache.request) : this.comeIn(cache)), PICTURE_TIME);
  }

  /** The player may have begun something else by the time that a view can be seen: then it's a request again. */
  private askAgain(cache: ViewCache, request: Request): void {
    const { view, box } = cache;
    // It isn't in its own way.
    this.views.delete(view.name);
    if (request.mayOpen()) {
      this.views.set(view.name, cache);
      return this.comeIn(cache);
    }
    box.removeFromParent();
    const again: Request = { ...request, open: () => this.bringBack(cache, again), built: cache };
    this.requests.add(again);
    this.stackChanged();
    this.openNext();
  }

  private bringBack(cache: ViewCache, request: Request): void {
    const { view, box, layer } = cache;
    // Another one that was held back, too, has just come.
    if (this.isOpen(view.name)) return void this.requests.add(request);
    this.views.set(view.name, cache);
    this.getLayer(layer).addChild(box);
    this.stackChanged();
    this.comeIn(cache);
  }

  private comeIn(cache: ViewCache): void {
    const { view, box, layer, request } = cache;
    cache.reveal?.();
    if (ASKED_FOR.includes(layer) && !request) TouchDispatcher.Ins.came(box);
    if (request) {
      TouchDispatcher.Ins.opened();
      if (view instanceof BasePanel && view.calm) this.shield(cache, view.calm);
    }
    Stage.Ins.guard(() => view.appear());
    if (cache.state !== State.Open) return;
    this.animate(cache, "playOpen", () => {
      if (cache.state !== State.Open) return;
      cache.state = State.Shown;
      cache.touchedAt = TimeMgr.Ins.timestamp;
      view.onOpenAnimationCompleted();
      // Notes look for a free place then: what it hides takes none.
      this.hideCovered();
      this.dispatchEvent(UIEventType.OpenAnimationDone, view.name);
    });
  }

  /** Keeps taps from a view that has come by itself, as long as they may belong to those for what lay there before. */
  private shield(cache: ViewCache, calm: number): void {
    const shield = this.cover(cache.box);
    shield.letsThrough = () => restOf(cache) >= calm;
    shield.on(NodeEvent.TouchStart, () => isHasty(cache, calm));
  }

  /** Keeps touches from all that stands in a box. */
  private cover(box: Node): Node {
    const cover = new Node();
    fill(cover);
    cover.attach(new BlockInput());
    box.addChild(cover);
    return cover;
  }

  /** Full-canvas roots follow the canvas and keep clear of what the device covers. */
  private fit(view: BaseView, root: Node): void {
    const widget = root.getComponent(Widget) ?? (root.height >= FULL_HEIGHT ? fill(root) : null);
    if (widget) Object.assign(widget, { safeTop: !view.ignoreWidgetTopAdjust, safeBottom: !view.ignoreWidgetBottomAdjust });
  }

  private animate({ view }: ViewCache, step: "playOpen" | "playClose", done: () => void): void {
    const own = view.root.getComponentsInChildren(ViewAnimation).filter((one) => one.effectByView);
    if (!own.length && view instanceof BasePanel && view.useDefaultAnimation) {
      own.push(Object.assign(view.root.addComponent(UIAnimationScale), { playCloseAnimation: true }));
    }
    if (!own.length) return done();
    let left = own.length;
    view.isPlayAnimation = true;
    for (const one of own) {
      one[step](() => {
        if (--left) return;
        view.isPlayAnimation = false;
        done();
      });
    }
  }

  private finishClose(cache: ViewCache, failed = false): void {
    const { view, box } = cache;
    if (this.views.get(view.name) !== cache) return;
    const stood = view.isInit && view.root.parent === box;
    this.views.delete(view.name);
    this.drop(cache);
    if (stood && view.isPlayDefaultCloseSound) AudioMgr.Ins.playSound(AudioConfig.Close_View);
    this.dispatchEvent(UIEventType.Close, view.name, failed);
    this.stackChanged();
    this.openNext();
  }

  /** Takes a view off the screen, for reuse or for good. */
  private drop({ view, box, sign, reveal }: ViewCache): void {
    reveal?.();
    sign?.destroy();
    ResourceManager.sInstance.stopLoad(view.loadId);
    if (view.isInit) {
      if (view.root.parent === box) {
        // One that fails in its last steps must not stay before the player.
        for (const step of [() => view.unbind(), () => view.onClose(), () => view.hide()]) Stage.Ins.guard(step);
        view.isPlayAnimation = false;
      }
      if (view.alwaysCache) this.store(view);
      else Stage.Ins.guard(() => view._free());
    }
    box.destroy();
  }

  private store(view: BaseView): void {
    view.root.removeFromParent();
    this.kept.set(view.name, view);
    for (const [name, old] of this.kept) {
      if (this.kept.size <= this.keep) break;
      this.kept.delete(name);
      old._free();
    }
  }

  /** Those whose turn has come. */
  private openNext(): void {
    for (const cache of this.views.values()) if (cache.state === State.Waiting && !this.isBusy(cache.turn!)) this.load(cache);
  }
}
