import type { Node } from "@/engine/Node";
import { ItemListAnimation, ItemListAnimationEvents } from "@/extension/list/ItemListAnimation";
import { ItemListLayout } from "@/extension/list/ItemListLayout";
import type { ScrollerListComponent } from "./ScrollerListComponent";

/** Places the items of a scroller list, and brings them in. */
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

  /** For an item that is needed elsewhere. */
  finishAnimation(item: Node): void {
    if (this.animation.finish(item)) this.myScrollComp.onAnimationDoneImmediately(item);
  }
}
