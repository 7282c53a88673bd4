import { Component } from "@/engine/Component";
import { ScrollEvent, type ScrollView } from "@/engine/components/ScrollView";
import type { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { Listener } from "../eventListener/Listener";
import type { BaseItemRender } from "./BaseItemRender";
import { ItemListAnimation } from "./ItemListAnimation";
import { ItemListLayout } from "./ItemListLayout";
import { ItemListStore, ItemListStoreEvent } from "./ItemListStore";

export enum ItemListEvent {
  ScrollEnd = 0,
}

/** Calls an `ItemList` in each frame's layout phase, and destroys its template with the node. */
class ItemListFrame extends Component {
  pass = (): void => {};
  template: Node | undefined;

  override arrange(): void {
    this.pass();
  }

  override onDestroy(): void {
    this.template?.destroy();
  }
}

/** A list drawn by renderers: each visible entry has one, and unused ones are parked far outside the view. */
export class ItemList<R extends BaseItemRender = BaseItemRender> extends Listener {
  private readonly store: ItemListStore<R>;
  private readonly layout = new ItemListLayout();
  private readonly animation = new ItemListAnimation();
  private readonly frame: ItemListFrame;
  private entries: R["data"][] = [];
  private hasNewData = false;

  /** Takes `template` out of the scene; renderers get copies of it as their root. */
  constructor(renderClass: new () => R, template: Node, scrollerView: ScrollView) {
    super();
    const content = scrollerView.content!;
    template.removeFromParent();
    template.active = true;
    this.store = new ItemListStore(renderClass, template);
    this.store.addListener(ItemListStoreEvent.itemRootInitDone, (_event, [renderer]: R[]) => {
      renderer!.parent = content;
    });
    const { width: itemWidth, height: itemHeight, anchorX: itemAnchorX, anchorY: itemAnchorY } = template;
    this.layout.updateLayout({ scrollerView, content, itemWidth, itemHeight, itemAnchorX, itemAnchorY });
    const { node } = scrollerView;
    this.frame = node.addComponent(ItemListFrame);
    Object.assign(this.frame, { template, pass: () => this.pass() });
    node.on(ScrollEvent.Scrolling, this.requestUpdate, this);
    node.on(ScrollEvent.Ended, () => this.dispatchEvent(ItemListEvent.ScrollEnd), this);
  }

  get dataProvider(): R["data"][] {
    return this.entries;
  }

  set dataProvider(entries: R["data"][]) {
    this.entries = entries;
    this.hasNewData = true;
    this.requestUpdate();
  }

  set oneFrameCreatedCount(count: number) {
    this.store.oneFrameCreatedCount = count;
  }

  get animationInterval(): number {
    return this.animation.animationInterval;
  }

  set animationInterval(seconds: number) {
    this.animation.animationInterval = seconds;
  }

  get oncePlayCount(): number {
    return this.animation.oncePlayCount;
  }

  set oncePlayCount(count: number) {
    this.animation.oncePlayCount = count;
  }

  /** Whether the first items have appeared. Later ones aren't animated. */
  get hasPlayAnimation(): boolean {
    return this.animation.hasPlayAnimation;
  }

  set hasPlayAnimation(value: boolean) {
    this.animation.hasPlayAnimation = value;
  }

  private requestUpdate(): void {
    Stage.Ins.arrange(this.frame);
  }

  private pass(): void {
    const { store, layout, animation, entries, hasNewData } = this;
    this.hasNewData = false;
    layout.setDataCount(entries.length);
    const haveItemsMoved = layout.updateWindow();
    const { beginShowIndex: begin, endShowIndex: end } = layout;
    store.markAllUnuse();
    let index = begin;
    for (; index < end; index++) {
      const existing = store.getById(index);
      if (!existing && !store.canGetFromPool) break;
      const renderer = existing ?? store.getFromPool(index);
      if (!existing || haveItemsMoved) {
        animation.finish(renderer.root!);
        Object.assign(renderer, layout.getItemPosition(index));
      }
      if (existing && !hasNewData) continue;
      Object.assign(renderer, { index, data: entries[index] });
      Stage.Ins.guard(() => renderer.onDataChanged());
      if (!animation.hasPlayAnimation) animation.playInTurn(renderer.root!, index - begin);
    }
    store.recycleUnuse();
    // The next frame creates the missing renderers, and shows data that came during this pass.
    if (index < end || this.hasNewData) this.frame.scheduleOnce(() => this.requestUpdate());
    else animation.hasPlayAnimation ||= end > 0;
  }
}
