import type { Node } from "@/engine/Node";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { ins } from "@/extension/basecore/state";
import { BaseProfiler } from "@/extension/profiler/BaseProfiler";

export enum NodeObjectType {
  BattleHeroObj,
}

/** Pool of scene nodes, by kind. */
export class NodeObjectFactory extends BaseProfiler {
  static get Ins(): NodeObjectFactory {
    return ins(NodeObjectFactory);
  }

  private readonly store = new Dictionary<NodeObjectType, Node[]>();

  get(type: NodeObjectType): Node | undefined {
    return this.store.getValue(type)?.pop();
  }

  put(type: NodeObjectType, node: Node): void {
    const nodes = this.store.getValue(type) ?? [];
    if (!node.isValid || nodes.includes(node)) return;
    node.removeFromParent();
    nodes.push(node);
    this.store.add(type, nodes);
  }

  dispose(): void {
    this.store.foreach((_, nodes) => nodes.forEach((node) => node.destroy()));
  }
}
