import type { Size } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";

/** Whoever stands in the ball's way. */
export abstract class ActView3017Block extends BaseComponent {
  abstract readonly size: Size;
}

/** One of the wall. */
@RefClass
export class ActView3017Block1 extends ActView3017Block {
  readonly size = { width: 50, height: 70 };
}

/** The goalkeeper. */
@RefClass
export class ActView3017Block2 extends ActView3017Block {
  readonly size = { width: 50, height: 100 };
}
