import type { Component } from "../Component";
import { IDENTITY, type Matrix } from "../geometry";
import { Node } from "../Node";
import { placeBelow } from "./places";
import type { Pose } from "./Pose";

/** Nodes that follow a skeleton's bones, nested as the bones are. */
export class AttachUtil {
  private readonly nodes = new Map<number, Node>();

  constructor(private readonly skeleton: Component & { readonly pose: Pose | null; readonly worldMatrices: readonly Matrix[] }) {}

  /** Returns the nodes that follow the bones of this name, creating missing ones. */
  generateAttachedNodes(bone: string): Node[] {
    const { pose } = this.skeleton;
    if (!pose) return [];
    const nodes = pose.rig.bones.flatMap(({ name }, i) => (name === bone ? [this.node(pose, i)] : []));
    this.follow(pose);
    return nodes;
  }

  generateAllAttachedNodes(): void {
    for (const { name } of this.skeleton.pose?.rig.bones ?? []) this.generateAttachedNodes(name);
  }

  getAttachedNodes(bone: string): Node[] {
    return [...this.nodes].flatMap(([i, node]) => (this.skeleton.pose?.rig.bones[i]!.name === bone ? [node] : []));
  }

  destroyAllAttachedNodes(): void {
    for (const node of this.nodes.values()) node.destroy();
    this.nodes.clear();
  }

  /** Moves the nodes to their bones. Only the skeleton calls this. */
  follow(pose: Pose): void {
    const { bones, isConstrained } = pose.rig;
    let matrices: readonly Matrix[] | undefined;
    for (const [i, node] of this.nodes) {
      const { parent, inherit } = bones[i]!;
      let place = pose.placeOf(i);
      if (isConstrained || (inherit !== "normal" && parent >= 0)) {
        matrices ??= this.skeleton.worldMatrices;
        place = placeBelow(matrices[parent] ?? IDENTITY, matrices[i]!);
      }
      const [x, y, angle, scaleX, scaleY] = place;
      Object.assign(node, { x, y, angle, scaleX, scaleY });
    }
  }

  private node(pose: Pose, index: number): Node {
    const existing = this.nodes.get(index);
    if (existing?.isValid) return existing;
    const { name, parent } = pose.rig.bones[index]!;
    const node = new Node(`ATTACHED_NODE:${name}`);
    const parentNode = parent < 0 ? this.skeleton.node : this.node(pose, parent);
    parentNode.addChild(node);
    this.nodes.set(index, node);
    return node;
  }
}
