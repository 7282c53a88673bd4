import { copy } from "@/engine/copy";
import type { Point } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { ins } from "@/extension/basecore/state";
import { LogMgr } from "@/extension/log/LogMgr";

/** Pieces that have left the board wait here for the next level. */
export class PoolManager {
  static get ins(): PoolManager {
    return ins(PoolManager);
  }

  private readonly pools = new Map<string, Node[]>();
  private readonly prefabs = new Map<string, Prefab>();

  copyNode(template: Node, parent?: Node): Node {
    return place(this.pools.get(template.name)?.pop() ?? copy(template), parent);
  }

  /** Returns undefined for a name with neither a prefab nor a pooled node. */
  getNode(prefab: Prefab | string, parent?: Node, position?: Point): Node | undefined {
    const name = typeof prefab === "string" ? prefab : prefab.name;
    const template = typeof prefab === "string" ? this.prefabs.get(prefab) : prefab;
    const node = this.pools.get(name)?.pop() ?? template?.instantiate(name);
    if (node) return place(node, parent, position);
    LogMgr.log(`Pool invalid prefab name = ${name}`);
    return undefined;
  }

  putNode(node?: Node): void {
    if (!node) return;
    node.removeFromParent();
    const pool = this.pools.get(node.name);
    if (pool) pool.push(node);
    else this.pools.set(node.name, [node]);
  }

  clearPool(name: string): void {
    for (const node of this.pools.get(name)?.splice(0) ?? []) node.destroy();
  }

  setPrefab(name: string, prefab: Prefab): void {
    this.prefabs.set(name, prefab);
  }

  getPrefab(name: string): Prefab | undefined {
    return this.prefabs.get(name);
  }
}

function place(node: Node, parent?: Node, position?: Point): Node {
  if (!parent) return node;
  if (position) node.setPosition(position.x, position.y);
  parent.addChild(node);
  node.active = true;
  return node;
}
