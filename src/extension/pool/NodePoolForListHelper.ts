import { Component } from "@/engine/Component";
import type { Node } from "@/engine/Node";
import { RefClass } from "../basecore/ClassUtils";
import type { IPoolInstance } from "./PoolMgr";

/** Returns a node's components, which may implement the pool's `impl` and `recover`. */
const componentsOf = (node: Node): readonly Partial<IPoolInstance>[] => node.components as readonly object[];

/** Pool of a list's unused item nodes. */
@RefClass
export class NodePoolForListHelper extends Component {
  private readonly free: Node[] = [];
  private readonly lent = new Set<Node>();

  get hasFree(): boolean {
    return this.free.length > 0;
  }

  /** A free node, or a new one from `create`. */
  getNode(create: () => Node): Node {
    const node = this.free.pop() ?? create();
    this.lent.add(node);
    for (const component of componentsOf(node)) component.impl?.();
    return node;
  }

  /** Takes a lent node back and removes it from its parent. */
  putNode(node: Node): void {
    if (!this.lent.delete(node) || !node.isValid) return;
    node.removeFromParent();
    for (const component of componentsOf(node)) component.recover?.();
    this.free.push(node);
  }

  putAllNode(): void {
    for (const node of this.lent) this.putNode(node);
  }

  override onDestroy(): void {
    for (const node of this.free) node.destroy();
    this.free.length = 0;
  }
}
