import type { Node } from "@/engine/Node";
import { type AnyClass, ClassUtils } from "@/extension/basecore/ClassUtils";
import { BaseUIMgr, LAYERS } from "@/extension/view/BaseUIMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BasePanel } from "../view/BasePanel";
import type { BaseView } from "../view/BaseView";
import { ViewDarkMask } from "../view/ViewDarkMask";
import { type ViewCache, ViewState } from "./ViewCache";

/** Layers in the order in which the player moves through them. Views that a game opens come after it, though their layer lies below. */
const TRAIL: readonly UILayerType[] = [UILayerType.FullScreen, UILayerType.Battle, UILayerType.ExtGame, UILayerType.View];

export type ViewClass<V extends BaseView = BaseView> = new () => V;
/** A view class or its registered name. */
export type ViewRef<V extends BaseView = BaseView> = ViewClass<V> | AnyClass<V> | string;

/** The part of the view manager that tells which views are open, and what the player sees of them. */
export abstract class OpenViews extends BaseUIMgr {
  /** In the order of their opening. */
  protected readonly views = new Map<string, ViewCache>();

  isOpen(ref: ViewRef): boolean {
    return !!this.find(ref);
  }

  /** Whether a view is visible and its open animation done. */
  isOpenAndShowed(ref: ViewRef): boolean {
    return !!this.find(ref)?.isVisible;
  }

  /** Names of all visible views. */
  get shownNames(): string[] {
    return [...this.views.keys()].filter((name) => this.isOpenAndShowed(name));
  }

  getView<V extends BaseView>(ref: ViewRef<V>): V | undefined {
    return this.find(ref)?.view as V | undefined;
  }

  /** Returns a layer's views from back to front. */
  viewsOn(layer: UILayerType): BaseView[] {
    return this.onLayer(layer).map(({ view }) => view);
  }

  getTopView(layer: UILayerType, but?: BaseView): BaseView | undefined {
    return this.viewsOn(layer).findLast((view) => view !== but);
  }

  /** The view that the back key leaves. Messages lie over panels. A game makes way for a view that it has opened, once that is loaded. */
  get frontView(): BaseView | undefined {
    const last = this.onLayer(UILayerType.View).at(-1);
    return (
      this.getView("PowerSaveDescView") ??
      this.coverPanel ??
      this.getTopView(UILayerType.Tooltip) ??
      (last?.isComing ? last.view : undefined) ??
      this.gameView ??
      last?.view
    );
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

  /** Whether the top view is one of those that are shown one at a time. Offers, which have the order 0, don't count. */
  get isTopExclusive(): boolean {
    return !!this.onLayer(UILayerType.View).at(-1)?.turn?.order;
  }

  /** Whether a panel, a dialog or an opaque screen of any layer covers the view of a node. */
  isCovered(node: Node): boolean {
    const { placed } = this;
    const viewOfNode = placed.find(({ box }) => node.isUnder(box));
    const isOpaque = ({ view, mask }: ViewCache): boolean => !!mask || (view.isOpaque && view.isInit && view.root.activeInHierarchy);
    return placed.some((cache) => {
      if (cache === viewOfNode || cache.layer < UILayerType.View) return false;
      if (viewOfNode && cache.drawingOrder < viewOfNode.drawingOrder) return false;
      return cache.layer === UILayerType.View || isOpaque(cache);
    });
  }

  /** Returns the box of the view that contains a node. */
  boxOf(node: Node): Node {
    let box = node;
    while (box.parent && !LAYERS.some((layer) => this.getLayer(layer) === box.parent)) box = box.parent;
    return box;
  }

  protected find(ref: ViewRef): ViewCache | undefined {
    return this.views.get(ClassUtils.getClassName(ref));
  }

  /** All views but those that wait for their turn. */
  protected get placed(): ViewCache[] {
    return [...this.views.values()].filter(({ state }) => state >= ViewState.Loading);
  }

  protected onLayer(layer: UILayerType): ViewCache[] {
    return this.placed.filter((cache) => cache.layer === layer).sort((a, b) => a.box.siblingIndex - b.box.siblingIndex);
  }

  /** Hides all that lies behind an opaque screen. The full-screen layer, whose screens slide, handles its own. */
  protected hideCovered(): void {
    const placed = this.placed.filter(({ layer }) => layer !== UILayerType.FullScreen);
    const opaque = placed.filter(({ view, isVisible }) => view.isOpaque && isVisible);
    const top = Math.max(0, ...opaque.map(({ drawingOrder }) => drawingOrder));
    for (const layer of LAYERS) this.getLayer(layer).culled = layer < Math.floor(top);
    for (const cache of placed) cache.box.culled = cache.drawingOrder < top;
    const frontToBack = placed.sort((a, b) => b.drawingOrder - a.drawingOrder);
    ViewDarkMask.share(frontToBack.flatMap(({ mask }) => mask ?? []));
  }
}
