import { RefClass } from "@/extension/basecore/ClassUtils";
import { State } from "@/extension/basecore/state";
import type { SpriteFrame } from "../assets";
import { Bundle } from "../Bundle";
import { Drawable, drawn } from "./Drawable";

/** Paths of requested pictures that don't exist. */
export const missingPictures = new State(() => new Set<string>());

/** Draws a picture. The node takes the picture's size unless `fit` is set. */
@RefClass
export class Sprite extends Drawable {
  @drawn declare frame: SpriteFrame | null;
  /** Whether the node keeps its own size and the picture fills it. */
  @drawn declare fit: boolean;
  /** Whether its edges are moved to whole pixels, so that no line shows between neighbours. */
  @drawn declare snaps: boolean;
  @drawn declare flipX: boolean;
  @drawn declare flipY: boolean;
  /** Shows only a part of the picture: a stretch of its width or height, or a sector around its middle. */
  @drawn declare fill: "all" | "horizontal" | "vertical" | "radial";
  /** Start of that part, from 0 to 1: from the left, from the bottom, or counter-clockwise from the right. */
  @drawn declare fillStart: number;
  /** Size of that part, from 0 to 1. Below 0 it extends the other way. */
  @drawn declare fillRange: number;

  constructor() {
    super();
    this.frame = null;
    this.fit = this.snaps = this.flipX = this.flipY = false;
    this.fill = "all";
    this.fillStart = 0;
    this.fillRange = 1;
  }

  override changed(property: string): void {
    super.changed(property);
    if (property === "frame" || property === "fit") this.takeSize();
  }

  override onLoad(): void {
    this.takeSize();
  }

  /** Shows a sign for a missing picture, and adds it to `missingPictures`. */
  showMissing(path: string): void {
    missingPictures.value.add(path);
    this.frame = Bundle.get("resources")?.frame("ui/missing") ?? null;
  }

  private takeSize(): void {
    if (this.frame && !this.fit) this.node?.setSize(this.frame.width, this.frame.height);
  }
}
