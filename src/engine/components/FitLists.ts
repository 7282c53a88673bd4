import { RefClass } from "@/extension/basecore/ClassUtils";
import { Component } from "../Component";
import { type Node, NodeEvent } from "../Node";
import { ScrollView } from "./ScrollView";
import { Widget } from "./Widget";

/** Makes its node, a dialog, no higher than the lists in it need. While it's open, it only grows. */
@RefClass
export class FitLists extends Component {
  /** Least height of a list in pixels, also for the text of an empty one. */
  least = 200;
  /** The node's height with lists of full height. */
  private fullHeight = 0;
  private lists: { content: Node; fullHeight: number }[] = [];

  override start(): void {
    const lists = this.node.getComponentsInChildren(ScrollView).filter(({ node, vertical }) => vertical && this.stretches(node));
    this.fullHeight = this.node.height;
    this.lists = lists.flatMap(({ content, node }) => (content ? { content, fullHeight: node.height } : []));
    this.follow();
  }

  override onEnable(): void {
    this.follow();
  }

  private follow(): void {
    const { node, lists } = this;
    if (!lists.length) return;
    node.height = this.neededHeight();
    const grow = (): void => {
      node.height = Math.max(node.height, this.neededHeight());
    };
    for (const { content } of lists) this.listen(content, NodeEvent.SizeChanged, grow);
  }

  private neededHeight(): number {
    const unusedHeights = this.lists.map(({ content, fullHeight }) => fullHeight - Math.max(content.height, this.least));
    return this.fullHeight - Math.max(Math.min(...unusedHeights), 0);
  }

  /** Whether a list's height follows that of this node. */
  private stretches(list: Node): boolean {
    for (let node: Node | null = list; node && node !== this.node; node = node.parent) {
      const { top = null, bottom = null } = node.getComponent(Widget) ?? {};
      if (top === null || bottom === null) return false;
    }
    return true;
  }
}
