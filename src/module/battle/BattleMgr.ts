import type { Node } from "@/engine/Node";
import { ins } from "@/extension/basecore/state";
import { Listener } from "@/extension/eventListener/Listener";

/** Shows battles, one at a time. */
export class BattleMgr extends Listener {
  static get Ins(): BattleMgr {
    return ins(BattleMgr);
  }

  /** Battles stand on this node. */
  layer: Node | undefined;

  init(layer: Node): void {
    this.layer = layer;
  }
}
