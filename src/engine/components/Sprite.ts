import { RefClass } from "@/extension/basecore/ClassUtils";
import { State } from "@/extension/basecore/state";
import type { SpriteFrame } from "../assets";
import { Bundle } from "../Bundle";
import { Drawable, drawn } from "./Drawable";

/** The pictures that were asked for and aren't there. */
export const missingPictures = new State(() => new Set<string>());

/** A picture. It takes the picture's size unless `fit` keeps the node's. */
@RefClass
export class Sprite extends Drawable {
  @drawn declare frame: SpriteFrame | null;
  /** The node keeps its own size and the picture fills it. */
  @drawn declare fit: boolean;
  /** Its edges keep to whole pixels, so that no line shows between neighbours. */
  @drawn declare snaps: boolean;
  @drawn declare flipX: boolean;
  @drawn declare flipY: boolean;
  /** Shows only a part of the picture: a stretch of its width or height, or a sector around its middle. */
  @drawn declare fill: "all" | "horizontal" | "vertical" | "radial";
  /** Where the part begins, from 0 to 1: at the left, at the bottom, or at the right and on counter-clockwise. */
  @drawn declare fillStart: number;
  /** How much is shown from there on; below 0 the other way. */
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

  /** Shows that a picture is missing; `missingPictures` lists it. */
  showMissing(path: string): void {
    missingPictures.value.add(path);
    this.frame = Bundle.get("resources")?.frame("ui/missing") ?? null;
  }

  private takeSize(): void {
    if (this.frame && !this.fit) this.node?.setSize(this.frame.width, this.frame.height);
  }
}
