import type { Size } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";

/** A player who can stop the ball. */
export abstract class ActView3017Block extends BaseComponent {
  abstract readonly size: Size;
}

/** A player in the wall. */
@RefClass
export class ActView3017Block1 extends ActView3017Block {
  readonly size = { width: 50, height: 70 };
}

/** The goalkeeper. */
@RefClass
export class ActView3017Block2 extends ActView3017Block {
  readonly size = { width: 50, height: 100 };
}
