import { CanvasSource, Rectangle, Texture } from "pixi.js";
import { cssFont, type TextBlock } from "../text";

/** Room around a text for outlines, slanted letters and long descenders, in parts of its size. */
const ROOM = 0.4;

const hex = (color: number): string => `#${color.toString(16).padStart(6, "0")}`;

export interface Painting {
  texture: Texture;
  /** The empty border around the text. */
  border: number;
}

/** Draws a text on a canvas of its own; parts without a colour take `color`. */
export function paint(block: TextBlock, color: number, resolution: number): Painting {
  const border = Math.ceil(Math.max(0, ...block.runs.map(({ style }) => style.size * ROOM + (style.outline?.width ?? 0))));
  const source = new CanvasSource({
    resource: document.createElement("canvas"),
    width: Math.ceil(block.width) + border * 2,
    height: Math.ceil(block.height) + border * 2,
    resolution,
    alphaMode: "premultiply-alpha-on-upload",
    autoGarbageCollect: true,
  });
  const context = source.context2D;
  context.scale(resolution, resolution);
  context.translate(border, border);
  context.lineJoin = "round";
  for (const { text, style, x, y, width } of block.runs) {
    if (!text) continue;
    context.font = cssFont(style);
    // The middle of Han characters and digits stands this far above the line that they are written on.
    const line = y + style.size * 0.37;
    if (style.outline) {
      context.strokeStyle = hex(style.outline.color);
      context.lineWidth = style.outline.width * 2;
      context.strokeText(text, x, line);
    }
    context.fillStyle = hex(style.color ?? color);
    context.fillText(text, x, line);
    if (style.underline) context.fillRect(x, line + style.size * 0.12, width, Math.max(1, style.size / 16));
  }
  return { texture: new Texture({ source, frame: new Rectangle(0, 0, source.width, source.height) }), border };
}
