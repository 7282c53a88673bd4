import { RefClass } from "@/extension/basecore/ClassUtils";
import { Component } from "../Component";
import { type Node, NodeEvent } from "../Node";
import { ScrollView } from "./ScrollView";
import { Widget } from "./Widget";

/** Makes its node, a dialog, no higher than the lists ask for that keep to its top and bottom. While it's open, it only grows. */
@RefClass
export class FitLists extends Component {
  /** The height that stays for a short list, or for what says that it's empty. */
  least = 200;
  private most = 0;
  private lists: { content: Node; most: number }[] = [];

  override start(): void {
    const lists = this.node.getComponentsInChildren(ScrollView).filter(({ node, vertical }) => vertical && this.stretches(node));
    this.most = this.node.height;
    this.lists = lists.flatMap(({ content, node }) => (content ? { content, most: node.height } : []));
    this.follow();
  }

  override onEnable(): void {
    this.follow();
  }

  private follow(): void {
    const { node, most, lists } = this;
    if (!lists.length) return;
    const spare = (): number => Math.min(...lists.map((list) => list.most - Math.max(list.content.height, this.least)));
    node.height = most - Math.max(spare(), 0);
    const grow = (): void => void (node.height = Math.max(node.height, most - Math.max(spare(), 0)));
    for (const { content } of lists) this.listen(content, NodeEvent.SizeChanged, grow);
  }

  /** Whether a node below follows the height of this one. */
  private stretches(list: Node): boolean {
    for (let node: Node | null = list; node && node !== this.node; node = node.parent) {
      const { top = null, bottom = null } = node.getComponent(Widget) ?? {};
      if (top === null || bottom === null) return false;
    }
    return true;
  }
}
