import { BlockInput } from "@/engine/components/BlockInput";
import { Widget } from "@/engine/components/Widget";
import { Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { TouchDispatcher } from "@/engine/Touch";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UIAnimationScale, ViewAnimation } from "@/extension/view/animation/ViewAnimation";
import { fillParent } from "@/extension/view/BaseUIMgr";
import { type ExclusiveGroup, UILayerType } from "@/extension/view/ViewEnums";
import { BasePanel } from "../view/BasePanel";
import type { BaseView } from "../view/BaseView";
import { ViewDarkMask } from "../view/ViewDarkMask";
import { waitSign } from "../view/waitSign";
import { whenWhole } from "../view/whenWhole";
import type { OpenRequest } from "./OpenRequests";

/** Height in pixels that screens are designed for. */
const FULL_HEIGHT = 1280;
/** Longest wait for a screen's pictures before it appears. */
const PICTURES_TIMEOUT_SECONDS = 1;
/** Milliseconds after a touch in which a screen that opens or closes counts as its effect. */
const TOUCH_EFFECT_MILLISECONDS = 1000;
export const isTouchEffect = (): boolean => Date.now() - TouchDispatcher.Ins.touchedAt <= TOUCH_EFFECT_MILLISECONDS;

export enum ViewState {
  /** Another view of its group is shown. */
  Waiting,
  // From here on the view has its place on the layer.
  Loading,
  Open,
  /** Its open animation is done. */
  Shown,
  Closing,
}

/** Views of one group show one at a time. */
export interface Turn {
  group: ExclusiveGroup;
  /** Of the waiting views, the one with the highest order opens first. */
  order: number;
}

/** An open view with its place on screen. */
export class ViewCache {
  state = ViewState.Waiting;
  /** Data for `updateView` that came before the view was built. */
  readonly updates: unknown[] = [];
  /** Holds the view's root and, for a panel, its backdrop. */
  readonly box: Node;
  mask: ViewDarkMask | undefined;
  /** Whether the view is built, but invisible until its pictures are loaded. */
  isHidden = false;
  private stopWaiting = (): void => {};
  /** Shown while the view loads. */
  private sign: Node | undefined;
  /** Blocks touches on the view and all beneath it until it appears. */
  private cover: Node | undefined;
  /** When its open animation ended, or a tap was last ignored as too early. */
  private waitStartedAt = Infinity;

  /** `request` is what opened the view, if it opened by itself. */
  constructor(public view: BaseView, public layer: UILayerType, public data: unknown, public request?: OpenRequest, readonly turn?: Turn) {
    this.box = new Node(view.name);
    this.box.isRenderGroup = true;
    fillParent(this.box);
  }

  /** Whether the prefab is instantiated. */
  get isBuilt(): boolean {
    return this.state >= ViewState.Open;
  }

  get isComing(): boolean {
    return this.state === ViewState.Loading || this.isHidden;
  }

  /** Whether the view is visible and its open animation done. */
  get isVisible(): boolean {
    return this.state === ViewState.Shown && this.view.root.activeInHierarchy && this.view.root.opacity > 0;
  }

  /** The view's place among all views, from back to front. */
  get drawingOrder(): number {
    return this.layer + this.box.siblingIndex / 1000;
  }

  /** Reserves the view's place at the front of a layer, while it loads. */
  takePlace(layerNode: Node): void {
    const { view, box, layer, request } = this;
    layerNode.addChild(box);
    // A view that opens by itself must not block taps on what is still visible.
    if (layer === UILayerType.View && (request || !isTouchEffect())) box.ignoresTouches = true;
    else if (view.isBlockInputEvents || (view instanceof BasePanel && view.hasBackdrop)) this.cover = this.addCover();
  }

  showSign(layerNode: Node): void {
    this.sign = waitSign();
    layerNode.addChild(this.sign);
  }

  /** Adds the view's nodes, and a backdrop behind a panel. Without a prefab, the view has been built before. */
  build(prefab: Prefab | undefined, dismiss: (panel: BasePanel) => void): void {
    const { view, box } = this;
    if (view instanceof BasePanel && view.hasBackdrop) {
      this.mask = ViewDarkMask.create(view.darkAlpha, view.maskDuration, () => {
        if (view.isClickMaskerToClose) dismiss(view);
      });
      this.mask.node.letsThrough = (at) => view.reachesBeneath(at);
      box.addChild(this.mask.node);
    }
    if (prefab) view._build(prefab, box, (root) => fit(view, root));
    else box.addChild(view.root);
    this.state = ViewState.Open;
  }

  /** Hides the view until its pictures are loaded. */
  hideUntilWhole(onWhole: () => void): void {
    const { view, box, cover } = this;
    // In front of the view's new nodes.
    if (cover) box.addChild(cover);
    view.root.culled = true;
    this.isHidden = true;
    this.stopWaiting = whenWhole([view.root], onWhole, PICTURES_TIMEOUT_SECONDS);
  }

  /** Shows the view in place of all that stood for it while it loaded. */
  reveal(): void {
    this.stopWaiting();
    this.sign?.destroy();
    this.cover?.destroy();
    this.box.ignoresTouches = false;
    if (!this.isHidden) return;
    this.isHidden = false;
    this.view.root.culled = false;
  }

  /** Plays the view's own animations, or the default one of panels. */
  animate(step: "playOpen" | "playClose", done: () => void): void {
    const { view } = this;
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

  /** Called when the open animation has ended. */
  onShown(): void {
    this.state = ViewState.Shown;
    this.waitStartedAt = TimeMgr.Ins.timestamp;
  }

  /** Blocks early taps on a view that has opened by itself: they may be meant for what was there before. */
  shield(delaySeconds: number): void {
    const shield = this.addCover();
    shield.letsThrough = () => this.waitedSeconds >= delaySeconds;
    shield.on(NodeEvent.TouchStart, () => this.acceptsTap(delaySeconds));
  }

  /** Whether a tap comes late enough to be meant for this view. One that doesn't restarts the wait. */
  acceptsTap(delaySeconds: number): boolean {
    if (this.waitedSeconds >= delaySeconds) return true;
    this.waitStartedAt = Math.max(TimeMgr.Ins.timestamp, this.waitStartedAt);
    return false;
  }

  private get waitedSeconds(): number {
    return TimeMgr.Ins.timestamp - this.waitStartedAt;
  }

  /** Adds a node that keeps touches from all that is in the box. */
  addCover(): Node {
    const cover = new Node();
    fillParent(cover);
    cover.attach(new BlockInput());
    this.box.addChild(cover);
    return cover;
  }
}

/** Stretches full-height roots to the canvas, clear of the areas that the device covers. */
function fit(view: BaseView, root: Node): void {
  const widget = root.getComponent(Widget) ?? (root.height >= FULL_HEIGHT ? fillParent(root) : null);
  if (widget) Object.assign(widget, { safeTop: !view.ignoreWidgetTopAdjust, safeBottom: !view.ignoreWidgetBottomAdjust });
}
