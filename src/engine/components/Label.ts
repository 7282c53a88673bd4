import { RefClass } from "@/extension/basecore/ClassUtils";
import { type TextStyle, textMeasure, wrap } from "../text";
import { Drawable, drawn } from "./Drawable";

/** How a text and its node's size get along. */
export type Overflow = "none" | "shrink" | "height";

const SHRINK_TO = 8;

/** A text in one style. `overflow`: "none" sizes the node to the text, "shrink" the text to the node, "height" wraps it. */
@RefClass
export class Label extends Drawable {
  @drawn declare string: string;
  @drawn declare fontFamily: string;
  @drawn declare fontSize: number;
  /** The height of a line; 0 takes the font's. */
  @drawn declare lineHeight: number;
  @drawn declare bold: boolean;
  @drawn declare italic: boolean;
  @drawn declare align: "left" | "center" | "right";
  @drawn declare vertical: "top" | "center" | "bottom";
  @drawn declare overflow: Overflow;
  @drawn declare outlineColor: number;
  /** 0 for none. */
  @drawn declare outlineWidth: number;

  /** The lines as drawn, and the font size that they fit with. */
  lines: string[] = [];
  drawnSize = 0;

  constructor() {
    super();
    this.string = "";
    this.fontFamily = "";
    this.fontSize = 24;
    this.lineHeight = 0;
    this.bold = this.italic = false;
    this.align = "center";
    this.vertical = "center";
    this.overflow = "none";
    this.outlineColor = 0;
    this.outlineWidth = 0;
  }

  get style(): TextStyle {
    return { fontFamily: this.fontFamily, fontSize: this.fontSize, bold: this.bold, italic: this.italic };
  }

  override onLoad(): void {
    this.layout();
  }

  override changed(property: string): void {
    super.changed(property);
    this.layout();
  }

  private layout(): void {
    if (!this.node) return;
    const text = String(this.string ?? "");
    const style = this.style;
    const high = (size: number): number => (this.lineHeight * size) / this.fontSize || size * 1.25;
    this.drawnSize = this.fontSize;
    if (this.overflow === "none") {
      this.lines = text.split("\n");
      this.node.setSize(Math.max(...this.lines.map((line) => textMeasure.width(line, style))), this.lines.length * high(this.fontSize));
      return;
    }
    this.lines = wrap(text, style, this.node.width);
    if (this.overflow === "height") {
      this.node.height = this.lines.length * high(this.fontSize);
      return;
    }
    const fits = (size: number): boolean =>
      this.lines.length * high(size) <= this.node.height &&
      this.lines.every((line) => textMeasure.width(line, { ...style, fontSize: size }) <= this.node.width);
    while (!fits(this.drawnSize) && this.drawnSize > SHRINK_TO) {
      this.drawnSize--;
      this.lines = wrap(text, { ...style, fontSize: this.drawnSize }, this.node.width);
    }
  }
}
