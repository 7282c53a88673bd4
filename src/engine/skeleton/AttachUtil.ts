import type { Component } from "../Component";
import { Node } from "../Node";
import type { Bones } from "./Bones";
import { placeBelow } from "./places";
import type { Pose } from "./Pose";

/** Nodes that follow a skeleton's bones, nested as the bones are. */
export class AttachUtil {
  private readonly nodes = new Map<number, Node>();

  constructor(private readonly skeleton: Component & { readonly pose: Pose | null; readonly bones: Bones }) {}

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
    if (!this.nodes.size) return;
    const { bones } = this.skeleton;
    for (const [i, node] of this.nodes) {
      // Nodes take over all of their parent's rotation and scale, unlike some bones.
      const isAlike = pose.rig.bones[i]!.inherit === "normal";
      const [x, y, angle, scaleX, scaleY] = isAlike ? bones.placeOf(i) : placeBelow(bones.parentMatrix(i), bones.matrices[i]!);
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
