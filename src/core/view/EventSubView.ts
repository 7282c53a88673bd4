import { RefClass } from "@/extension/basecore/ClassUtils";
import { Listening } from "@/extension/eventListener/Listener";
import type { IPoolInstance } from "@/extension/pool/PoolMgr";
import { SubView } from "./SubView";

/** A sub-view that raises events of its own and can be pooled. */
@RefClass
export class EventSubView extends Listening(SubView) implements IPoolInstance {
  impl(): void {}

  recover(): void {
    this.clearListeners();
  }
}
