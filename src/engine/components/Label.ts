import { RefClass } from "@/extension/basecore/ClassUtils";
import type { Font } from "../Font";
import type { Point } from "../geometry";
import type { Node } from "../Node";
import { Stage } from "../Stage";
import { layOut, type TextBlock, type TextStyle } from "../text";
import { lateFonts } from "../typefaces";
import { Drawable, drawn } from "./Drawable";

/** How a text and its node's size are fitted to each other. */
export type Overflow = "none" | "shrink" | "height";

/** The size below which no text is shrunk. */
const SMALLEST_SIZE = 8;

/** Base of components that draw a text. */
export abstract class TextDrawable extends Drawable {
  override readonly sizesNode = true;
  @drawn declare string: string;
  /** By default the system's font. */
  @drawn declare font: Font | null;
  @drawn declare fontSize: number;
  /** Height of a line, or 0 for the font's own. */
  @drawn declare lineHeight: number;
  /** Width at which lines are broken, or 0 for no limit. */
  @drawn declare maxWidth: number;
  @drawn declare align: "left" | "center" | "right";
  @drawn declare vertical: "top" | "center" | "bottom";
  @drawn declare bold: boolean;
  @drawn declare italic: boolean;
  @drawn declare underline: boolean;
  @drawn declare outlineColor: number;
  /** 0 for none. */
  @drawn declare outlineWidth: number;

  /** The text after its layout. */
  block: TextBlock = { width: 0, height: 0, runs: [] };
  /** The room and fonts for which the text was last laid out. */
  private fitted = "";
  #isLaidOut = false;

  constructor() {
    super();
    this.string = "";
    this.font = null;
    this.fontSize = 24;
    this.lineHeight = this.maxWidth = 0;
    this.align = "center";
    this.vertical = "center";
    this.bold = this.italic = this.underline = false;
    this.outlineColor = 0;
    this.outlineWidth = 0;
  }

  override changed(property: string): void {
    super.changed(property);
    this.#isLaidOut = false;
    if (this.node) Stage.Ins.arrange(this);
  }

  /** Fits text and node to each other. */
  override arrange(): void {
    const current = `${this.room} ${lateFonts.value}`;
    if (this.#isLaidOut && this.fitted === current) return;
    this.layout(this.node);
    this.#isLaidOut = true;
    this.fitted = current;
    this.redraw();
  }

  /** The upper left corner of the text, measured from the node's anchor. */
  get corner(): Point {
    const { node, block } = this;
    const across = { left: 0, center: 0.5, right: 1 }[this.align];
    const up = { bottom: 0, center: 0.5, top: 1 }[this.vertical];
    return {
      x: node.width * (across - node.anchorX) - block.width * across,
      y: node.height * (up - node.anchorY) + block.height * (1 - up),
    };
  }

  protected styleOf(size: number): TextStyle {
    const { font, bold, italic, underline, outlineWidth, outlineColor } = this;
    return { font, size, bold, italic, underline, ...(outlineWidth && { outline: { color: outlineColor, width: outlineWidth } }) };
  }

  /** The part of the node's size that matters to the text. */
  protected get room(): string {
    return "";
  }

  protected abstract layout(node: Node): void;
}

/** A text in one style. `overflow`: "none" sizes the node to the text, "shrink" the text to the node, "height" wraps it. */
@RefClass
export class Label extends TextDrawable {
  @drawn declare overflow: Overflow;
  /** Whether a text to be shrunk may take several lines. */
  @drawn declare wrap: boolean;

  constructor() {
    super();
    this.overflow = "none";
    this.wrap = true;
  }

  protected override get room(): string {
    const { width, height } = this.node;
    return { none: "", height: `${width}`, shrink: `${width} ${height}` }[this.overflow];
  }

  protected override layout(node: Node): void {
    const { overflow, fontSize, lineHeight, align } = this;
    const layOutAt = (size: number): TextBlock => {
      let { maxWidth } = this;
      if (overflow !== "none") maxWidth = overflow === "height" || this.wrap ? node.width : 0;
      const span = { text: String(this.string ?? ""), style: this.styleOf(size) };
      return layOut([span], { maxWidth, lineHeight: (lineHeight * size) / fontSize, align });
    };
    this.block = layOutAt(fontSize);
    if (overflow === "none") node.setSize(this.block.width, this.block.height);
    else if (overflow === "height") node.height = this.block.height;
    else {
      const fits = (): boolean => this.block.width <= node.width && this.block.height <= node.height;
      let size = fontSize;
      while (!fits() && size > SMALLEST_SIZE) this.block = layOutAt(--size);
      // Smaller letters may keep all words whole.
      const largestBlock = this.block;
      while (this.block.hasSplitWord && size > fontSize / 2) this.block = layOutAt(--size);
      if (this.block.hasSplitWord) this.block = largestBlock;
    }
  }
}
