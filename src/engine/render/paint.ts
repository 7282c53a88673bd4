import { CanvasSource, Rectangle, Texture } from "pixi.js";
import type { TextBlock, TextStyle } from "../text";
import { cssFont, textWidth } from "../typefaces";

/** Margin around a text for slanted letters and long descenders, as a fraction of its size. */
const ROOM = 0.4;

const hex = (color: number): string => `#${color.toString(16).padStart(6, "0")}`;
const borderOf = ({ size, outline }: TextStyle): number => Math.ceil(size * ROOM + (outline?.width ?? 0));

const roundUp = (length: number): number => Math.ceil(length / 32) * 32;

function createCanvas(width: number, height: number, resolution: number): CanvasSource {
  // Keeps the canvas in main memory, from which uploads are faster.
  const resource = document.createElement("canvas");
  resource.getContext("2d", { willReadFrequently: true });
  const source = new CanvasSource({
    resource,
    width,
    height,
    resolution,
    alphaMode: "premultiply-alpha-on-upload",
    autoGarbageCollect: true,
  });
  source.context2D.scale(resolution, resolution);
  return source;
}

/** `y` is the middle of the line. */
function write(context: CanvasRenderingContext2D, text: string, style: TextStyle, x: number, y: number, color: number): void {
  context.font = cssFont(style);
  context.lineJoin = "round";
  // The middle of Han characters and digits is this far above the baseline.
  const baseline = y + style.size * 0.37;
  if (style.outline) {
    context.strokeStyle = hex(style.outline.color);
    context.lineWidth = style.outline.width * 2;
    context.strokeText(text, x, baseline);
  }
  context.fillStyle = hex(style.color ?? color);
  context.fillText(text, x, baseline);
}

/** A text on a canvas of its own. */
export class Painting {
  /** The empty border around the text. */
  border = 0;
  private readonly source: CanvasSource;
  readonly texture: Texture;

  constructor(private readonly resolution: number) {
    this.source = createCanvas(1, 1, resolution);
    // Sprites notice a new size of the texture only if it is dynamic.
    this.texture = new Texture({ source: this.source, dynamic: true });
  }

  /** Paints a text. `color` is for parts without one of their own. */
  paint({ width, height, runs }: TextBlock, color: number): void {
    const { source, resolution } = this;
    this.border = Math.max(0, ...runs.map(({ style }) => borderOf(style)));
    // The size grows in steps, as a new size costs more than a new text.
    const paintedWidth = roundUp(width + this.border * 2);
    const paintedHeight = roundUp(height + this.border * 2);
    const pixelWidth = Math.round(paintedWidth * resolution);
    const pixelHeight = Math.round(paintedHeight * resolution);
    // `resize` uploads the canvas before it changes the canvas's size, so that is done first.
    if (pixelWidth !== source.pixelWidth || pixelHeight !== source.pixelHeight) {
      Object.assign(source.resource, { width: pixelWidth, height: pixelHeight });
    }
    source.resize(paintedWidth, paintedHeight);
    const context = source.context2D;
    context.setTransform(resolution, 0, 0, resolution, this.border * resolution, this.border * resolution);
    context.clearRect(-this.border, -this.border, source.width, source.height);
    for (const run of runs) {
      const { text, style, x, y } = run;
      if (!text) continue;
      write(context, text, style, x, y, color);
      if (style.underline) context.fillRect(x, y + style.size * 0.49, run.width, Math.max(1, style.size / 16));
    }
    source.update();
  }

  destroy(): void {
    this.texture.destroy(true);
  }
}

/** A painted character. `x` and `y` are its upper left corner, measured from its start on the middle of the line. */
export interface Letter {
  texture: Texture;
  x: number;
  y: number;
  width: number;
  height: number;
  advance: number;
}

/** Width and height of a page of characters, in pixels. */
const PAGE_PIXELS = 512;
/** Pages after which all characters are painted anew. */
const MAX_PAGES = 16;

/** Painted characters, which all numbers that change share. */
export class Letters {
  private readonly paintedLetters = new Map<string, Letter>();
  private page: CanvasSource | undefined;
  private pageCount = 0;
  /** The next free place on the page, and the height of its line. */
  private readonly next = { x: 0, y: 0, lineHeight: 0 };
  private hasNewLetters = false;

  constructor(readonly resolution: number) {}

  /** Returns a character. A `bare` one has room for its outline, but doesn't show it. */
  get(char: string, style: TextStyle, color: number, bare: boolean): Letter {
    const { outline } = style;
    const key = `${char} ${cssFont(style)} ${hex(style.color ?? color)} ${outline ? `${hex(outline.color)} ${outline.width} ${bare}` : ""}`;
    let letter = this.paintedLetters.get(key);
    if (!letter) {
      letter = this.paint(char, style, color, bare);
      this.paintedLetters.set(key, letter);
    }
    return letter;
  }

  destroy(): void {
    const pages = new Set([...this.paintedLetters.values()].map(({ texture }) => texture.source));
    for (const page of pages) page.destroy();
  }

  /** Uploads new characters to the graphics card, once per frame. */
  flush(): void {
    if (this.hasNewLetters) this.page!.update();
    this.hasNewLetters = false;
  }

  private paint(char: string, style: TextStyle, color: number, bare: boolean): Letter {
    const advance = textWidth(char, style);
    const border = 2 + (style.outline?.width ?? 0);
    const toWholePixels = (length: number): number => Math.ceil(length * this.resolution) / this.resolution;
    const width = toWholePixels(advance + border * 2);
    const height = toWholePixels(style.size * 1.1 + border * 2);
    const { x, y } = this.findPlace(width, height);
    const { context2D } = this.page!;
    write(context2D, char, bare ? { ...style, outline: undefined } : style, x + border, y + height / 2, color);
    this.hasNewLetters = true;
    const texture = new Texture({ source: this.page!, frame: new Rectangle(x, y, width, height) });
    return { texture, x: -border, y: -height / 2, width, height, advance };
  }

  /** Returns a free place. A page is filled line by line. */
  private findPlace(width: number, height: number): { x: number; y: number } {
    const { next } = this;
    const pageSize = PAGE_PIXELS / this.resolution;
    if (next.x + width > pageSize) Object.assign(next, { x: 0, y: next.y + next.lineHeight, lineHeight: 0 });
    if (!this.page || next.y + height > pageSize) {
      this.flush();
      // Texts that fade through many colours would fill pages without end. Visible texts keep their letters.
      if (this.pageCount % MAX_PAGES === 0) this.paintedLetters.clear();
      this.pageCount++;
      this.page = createCanvas(pageSize, pageSize, this.resolution);
      Object.assign(next, { x: 0, y: 0, lineHeight: 0 });
    }
    const place = { x: next.x, y: next.y };
    next.x += width;
    next.lineHeight = Math.max(next.lineHeight, height);
    return place;
  }
}
