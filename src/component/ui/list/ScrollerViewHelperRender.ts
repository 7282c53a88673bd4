import { ScrollEvent, ScrollView } from "@/engine/components/ScrollView";
import { type Node, NodeEvent } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";

/** Hides children of a plain scroll view from the renderer while they are outside its area. */
@RefClass
export class ScrollerViewHelperRender extends BaseComponent {
  scrollView: ScrollView | null = null;
  content: Node | null = null;
  /** Also checks each child's own children, for few large ones. */
  traverseAllChild = false;
  dirty = false;

  override onEnable(): void {
    this.scrollView ??= this.getComponent(ScrollView)!;
    this.content ??= this.scrollView.content!;
    this.listen(this.scrollView.node, ScrollEvent.Scrolling, this.setDirtyTrue);
    this.listen(this.content, [NodeEvent.ChildrenChanged, NodeEvent.SizeChanged], this.onContentChange);
    this.onContentChange();
  }

  /** Waits a frame, until the children have their places. */
  onContentChange(): void {
    this.scheduleOnce(this.setDirtyTrue);
  }

  setDirtyTrue(): void {
    this.dirty = true;
    Stage.Ins.arrange(this);
  }

  override arrange(): void {
    if (this.dirty) this.checkAll();
  }

  checkAll(): void {
    this.dirty = false;
    const view = this.scrollView!.node.worldRect;
    const check = (node: Node): void => {
      const { x, y, width, height } = node.worldRect;
      node.culled = x > view.x + view.width || x + width < view.x || y > view.y + view.height || y + height < view.y;
    };
    for (const child of this.content!.children) {
      check(child);
      if (this.traverseAllChild && !child.culled) child.children.forEach(check);
    }
  }
}
