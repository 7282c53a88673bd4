import { UIMgr } from "@/core/manager/UIMgr";
import { waitSign } from "@/core/view/waitSign";
import { whenWhole } from "@/core/view/whenWhole";
import { Widget } from "@/engine/components/Widget";
import { EarlyTaps } from "@/engine/EarlyTaps";
import type { Node } from "@/engine/Node";
import { TouchDispatcher } from "@/engine/Touch";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";

/** Screens from left to right, in the order of the bottom menu. All other screens are to the right of them. */
const SLOTS = ["HeroMainView", "HeroEquipMainView", "CrystalTurntableMainView", "HangUpView", "BagView", "CommonEntranceView"];
const SLIDE_SECONDS = 0.25;

const slotOf = (name: string): number => (SLOTS.includes(name) ? SLOTS.indexOf(name) : SLOTS.length);

const leftOf = (node: Node): number => node.getComponent(Widget)!.left!;

function setLeft(node: Node, left: number): void {
  Object.assign(node.getComponent(Widget)!, { left, right: -left });
}

/** Slides full-screen views: the next one comes in from the side, and the previous one closes once it is out of sight. */
@RefClass
export class LayerFullScreenComponent extends BaseComponent {
  /** The view in the middle. */
  private current = "";
  private stopWaiting = (): void => {};
  /** Ends the slide. */
  private endSlide = (): void => {};

  /** Called when a view comes in, not while it still loads. */
  private notifyChange(): void {
    const { current } = this;
    CommonModule.Ins.dispatchEvent(CommonModuleEventType.FullScreenChange, !current || SLOTS.includes(current), current);
  }

  /** Offset of the layer in pixels. */
  get offset(): number {
    return leftOf(this.node);
  }

  set offset(x: number) {
    setLeft(this.node, x);
  }

  override onEnable(): void {
    this.listen(UIMgr.Ins, UIEventType.Open, this.onOpen);
    this.listen(UIMgr.Ins, UIEventType.Close, this.onClose);
    this.listen(CommonModule.Ins, CommonModuleEventType.BeforeRestart, () => this.show(""));
  }

  override onDestroy(): void {
    this.stopSlide();
  }

  private onOpen(_event: number, [name]: [string, boolean?]): void {
    const { current, offset } = this;
    const view = this.find(name);
    const previousView = this.find(current);
    if (!view || name === current) return;
    // The player has opened another view while this one was loading.
    if (previousView && previousView.siblingIndex > view.siblingIndex) return this.putAway(view);
    this.current = name;
    const direction = slotOf(name) < slotOf(current) ? -1 : 1;
    const x = previousView ? leftOf(previousView) + direction * this.node.width : -offset;
    setLeft(view, x);
    for (const loadedView of this.loadedViews) loadedView.culled = false;
    this.stopSlide();
    // The first view needs no sign, as the login's bar is still shown.
    const sign = previousView && waitSign();
    if (sign) UIMgr.Ins.getLayer(UILayerType.Post).addChild(sign);
    const stop = whenWhole([view], () => {
      sign?.destroy();
      this.notifyChange();
      EarlyTaps.Ins.onScreenAppeared(view);
      this.endSlide = () => {
        this.stopSlide();
        this.offset = -x;
        this.onArrived();
      };
      TouchDispatcher.Ins.entryAnimations.add(this.endSlide);
      tween<LayerFullScreenComponent>(this).to(SLIDE_SECONDS, { offset: -x }).call(this.endSlide).start();
    });
    this.stopWaiting = () => {
      stop();
      sign?.destroy();
    };
  }

  /** Stops the slide, or the wait before it. */
  private stopSlide(): void {
    stopTweens(this);
    TouchDispatcher.Ins.entryAnimations.delete(this.endSlide);
    this.stopWaiting();
  }

  /** Shows the view that was beneath the closed one. */
  private onClose(_event: number, [name]: [string, boolean?]): void {
    if (name !== this.current) return;
    this.show(this.loadedViews.at(-1)?.name ?? "");
    this.closeOthers();
  }

  private onArrived(): void {
    this.closeOthers();
    UIMgr.Ins.dispatchEvent(UIEventType.TweenPlayDone, this.current);
  }

  /** Closes all views except the one in the middle. */
  private closeOthers(): void {
    for (const view of this.loadedViews) if (view.name !== this.current) this.putAway(view);
  }

  /** Some views stay open, so they are hidden. */
  private putAway(view: Node): void {
    view.culled = true;
    UIMgr.Ins.getView(view.name)?.close();
  }

  private show(name: string): void {
    const view = this.find(name);
    this.stopSlide();
    this.current = name;
    this.notifyChange();
    this.offset = view ? -leftOf(view) : 0;
    if (view) view.culled = false;
  }

  /** The views that have finished loading. */
  private get loadedViews(): Node[] {
    return this.node.children.filter(({ name }) => UIMgr.Ins.getView(name)?.isInit);
  }

  private find(name: string): Node | undefined {
    return this.loadedViews.find((view) => view.name === name);
  }
}
