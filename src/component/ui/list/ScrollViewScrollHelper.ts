import { ScrollView } from "@/engine/components/ScrollView";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";

/** Keeps a scroll view still while all of its content shows. */
@RefClass
export class ScrollViewScrollHelper extends BaseComponent {
  override arrange(): void {
    const view = this.getComponent(ScrollView);
    if (!view) return;
    const { x, y } = view.getMaxScrollOffset();
    view.elastic = view.horizontal ? x > 0 : y > 0;
  }
}
