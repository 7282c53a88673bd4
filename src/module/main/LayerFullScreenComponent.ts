import { UIMgr } from "@/core/manager/UIMgr";
import { waitSign } from "@/core/view/waitSign";
import { whenWhole } from "@/core/view/whenWhole";
import { Widget } from "@/engine/components/Widget";
import type { Node } from "@/engine/Node";
import { TouchDispatcher } from "@/engine/Touch";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";

/** From left to right, as the bottom menu has them; the screens that these lead to stand at the right of all. */
const SLOTS = ["HeroMainView", "HeroEquipMainView", "CrystalTurntableMainView", "HangUpView", "BagView", "CommonEntranceView"];
const SLIDE_TIME = 0.25;

const slotOf = (name: string): number => (SLOTS.includes(name) ? SLOTS.indexOf(name) : SLOTS.length);
const placeOf = (node: Node): number => node.getComponent(Widget)!.left!;
const place = (node: Node, x: number): void => void Object.assign(node.getComponent(Widget)!, { left: x, right: -x });

/** Has the full-screen views slide past each other: each comes in beside the one before, which closes once it is out of sight. */
@RefClass
export class LayerFullScreenComponent extends BaseComponent {
  /** The view in the middle. */
  private current = "";
  private stopWaiting = (): void => {};
  /** Ends the slide. */
  private arrive = (): void => {};

  /** The menu goes as the view comes in, not while that still loads. */
  private announce(): void {
    const { current } = this;
    CommonModule.Ins.dispatchEvent(CommonModuleEventType.FullScreenChange, !current || SLOTS.includes(current), current);
  }

  /** How far the layer has moved. */
  get offset(): number {
    return placeOf(this.node);
  }

  set offset(x: number) {
    place(this.node, x);
  }

  override onEnable(): void {
    this.listen(UIMgr.Ins, UIEventType.Open, this.onOpen);
    this.listen(UIMgr.Ins, UIEventType.Close, this.onClose);
    this.listen(CommonModule.Ins, CommonModuleEventType.BeforeRestart, () => this.show(""));
  }

  override onDestroy(): void {
    this.halt();
  }

  private onOpen(_event: number, [name]: [string, boolean?]): void {
    const { current, offset } = this;
    const [view, before] = [this.find(name), this.find(current)];
    if (!view || name === current) return;
    // The player has gone on to another one while it was loading.
    if (before && before.siblingIndex > view.siblingIndex) return this.putAway(view);
    this.current = name;
    const x = before ? placeOf(before) + this.node.width * (slotOf(name) < slotOf(current) ? -1 : 1) : -offset;
    place(view, x);
    for (const one of this.placed) one.culled = false;
    this.halt();
    // Before the first one the login has its bar.
    const sign = before && waitSign();
    if (sign) UIMgr.Ins.getLayer(UILayerType.Post).addChild(sign);
    const stop = whenWhole([view], () => {
      sign?.destroy();
      this.announce();
      this.arrive = () => {
        this.halt();
        this.offset = -x;
        this.onArrived();
      };
      TouchDispatcher.Ins.moving.add(this.arrive);
      tween<LayerFullScreenComponent>(this).to(SLIDE_TIME, { offset: -x }).call(this.arrive).start();
    });
    this.stopWaiting = () => {
      stop();
      sign?.destroy();
    };
  }

  /** Stays where it is, whatever was to come. */
  private halt(): void {
    stopTweens(this);
    TouchDispatcher.Ins.moving.delete(this.arrive);
    this.stopWaiting();
  }

  /** What was beneath the closed view takes its place. */
  private onClose(_event: number, [name]: [string, boolean?]): void {
    if (name !== this.current) return;
    this.show(this.placed.at(-1)?.name ?? "");
    this.tidy();
  }

  private onArrived(): void {
    this.tidy();
    UIMgr.Ins.dispatchEvent(UIEventType.TweenPlayDone, this.current);
  }

  /** All but the view in the middle are beside the screen, or beneath that view after quick changes. */
  private tidy(): void {
    for (const view of this.placed) if (view.name !== this.current) this.putAway(view);
  }

  /** Some refuse to close, and go on unseen. */
  private putAway(view: Node): void {
    view.culled = true;
    UIMgr.Ins.getView(view.name)?.close();
  }

  private show(name: string): void {
    const view = this.find(name);
    this.halt();
    this.current = name;
    this.announce();
    this.offset = view ? -placeOf(view) : 0;
    if (view) view.culled = false;
  }

  /** The screens that stand already; others still load. */
  private get placed(): Node[] {
    return this.node.children.filter(({ name }) => UIMgr.Ins.getView(name)?.isInit);
  }

  private find(name: string): Node | undefined {
    return this.placed.find((view) => view.name === name);
  }
}
