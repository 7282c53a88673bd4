import { RefClass } from "@/extension/basecore/ClassUtils";
import type { SpriteFrame } from "../assets";
import { Drawable, drawn } from "./Drawable";

/** A picture. It takes the picture's size unless `fit` keeps the node's. */
@RefClass
export class Sprite extends Drawable {
  @drawn declare frame: SpriteFrame | null;
  /** The node keeps its own size and the picture fills it. */
  @drawn declare fit: boolean;

  constructor() {
    super();
    this.frame = null;
    this.fit = false;
  }

  override changed(property: string): void {
    super.changed(property);
    this.takeSize();
  }

  override onLoad(): void {
    this.takeSize();
  }

  private takeSize(): void {
    if (this.frame && !this.fit) this.node?.setSize(this.frame.width, this.frame.height);
  }
}
