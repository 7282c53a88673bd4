import type { Component } from "@/engine/Component";
import type { AnyClass } from "../basecore/ClassUtils";

/** Adds `isFlipX`, which mirrors the node, and a `scale` that keeps it mirrored. */
export function Flippable<B extends AnyClass<Component>>(Base: B) {
  abstract class Flippable extends Base {
    private flip = false;

    get scale(): number {
      return this.node.scaleY;
    }

    set scale(value: number) {
      this.node.scaleY = value;
      this.node.scaleX = this.flip ? -value : value;
    }

    get isFlipX(): boolean {
      return this.flip;
    }

    set isFlipX(value: boolean) {
      this.flip = value;
      if (this.node) this.scale = this.node.scaleY;
    }
  }
  return Flippable;
}
