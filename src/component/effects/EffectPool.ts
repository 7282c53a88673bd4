import { Component } from "@/engine/Component";
import type { Point } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { stopTweens } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { NodePoolForListHelper } from "@/extension/pool/NodePoolForListHelper";

/** A layer that shows copies of an effect and reuses them. */
@RefClass
export class EffectPool extends Component {
  itemPrefab: Prefab | null = null;

  private get pool(): NodePoolForListHelper {
    return this.getComponent(NodePoolForListHelper) ?? this.node.addComponent(NodePoolForListHelper);
  }

  lend(at: Point): Node {
    const node = this.pool.getNode(() => this.itemPrefab!.instantiate());
    Object.assign(node, { x: at.x, y: at.y });
    this.node.addChild(node);
    return node;
  }

  giveBack(node: Node): void {
    stopTweens(node);
    this.pool.putNode(node);
  }

  /** Plays an animation once. */
  play(at: Point, action: string, timeScale = 1): void {
    const node = this.lend(at);
    node.getComponent(RoleSpine)!.playOnceAction(action, () => this.giveBack(node), false, timeScale);
  }

  clear(): void {
    for (const node of [...this.node.children]) this.giveBack(node);
  }
}
