import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";

/** Keeps as many nodes on a layer as there are things in a list. */
export class Crowd {
  private readonly nodes: Node[] = [];

  constructor(
    private readonly prefab: Prefab,
    private readonly layer: Node,
  ) {}

  show<T>(things: readonly T[], place: (node: Node, thing: T, index: number) => void): void {
    while (this.nodes.length < things.length) {
      const node = this.prefab.instantiate();
      this.layer.addChild(node);
      this.nodes.push(node);
    }
    for (const [i, node] of this.nodes.entries()) {
      node.active = i < things.length;
      if (node.active) place(node, things[i]!, i);
    }
  }
}
