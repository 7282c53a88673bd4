import type { Node } from "@/engine/Node";
import { ItemListAnimation, ItemListAnimationEvents } from "@/extension/list/ItemListAnimation";
import { ItemListLayout } from "@/extension/list/ItemListLayout";
import type { ScrollerListComponent } from "./ScrollerListComponent";

/** Places and animates the items of a scroller list. */
export class ScroLayoutTool extends ItemListLayout {
  private myScrollComp!: ScrollerListComponent;
  private readonly animation = new ItemListAnimation();

  init(list: ScrollerListComponent): void {
    this.myScrollComp = list;
    this.updateLayout(list);
    this.animation.addListener(ItemListAnimationEvents.PlayStart, (_, [item]) => list.openAniStart?.(item));
    this.animation.addListener(ItemListAnimationEvents.PlayEnd, (_, [item]) => list.openAniComplete?.(item));
  }

  setNodeAnimation(item: Node, delay = 0): void {
    this.animation.play(item, delay);
  }

  /** Ends an item's animation early. */
  finishAnimation(item: Node): void {
    if (this.animation.finish(item)) this.myScrollComp.onAnimationDoneImmediately(item);
  }
}
