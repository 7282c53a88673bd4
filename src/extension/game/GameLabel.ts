import { Label } from "@/engine/components/Label";
import type { Node } from "@/engine/Node";
import { RefClass } from "../basecore/ClassUtils";
import { HostState } from "../basecore/state";
import { GameText } from "./GameText";

const empty = new HostState(() => false);

/** A label whose prefab text is translated into the player's language. */
@RefClass
export class GameLabel extends GameText(Label) {
  /** When set, every label shows nothing, to inspect layouts. */
  static get __empty(): boolean {
    return empty.value;
  }

  static set __empty(value: boolean) {
    empty.value = value;
  }

  protected override layout(node: Node): void {
    if (empty.value) this.string = "";
    super.layout(node);
  }
}
