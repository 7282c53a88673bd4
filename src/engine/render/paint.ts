import { CanvasSource, Rectangle, Texture } from "pixi.js";
import { cssFont, type TextBlock, textMeasure, type TextStyle } from "../text";

/** Room around a text for slanted letters and long descenders, in parts of its size. */
const ROOM = 0.4;

const hex = (color: number): string => `#${color.toString(16).padStart(6, "0")}`;
const borderOf = ({ size, outline }: TextStyle): number => Math.ceil(size * ROOM + (outline?.width ?? 0));

const step = (length: number): number => Math.ceil(length / 32) * 32;

function canvas(width: number, height: number, resolution: number): CanvasSource {
  // Kept out of the graphics card, where an upload would have to fetch it from.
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
  // The middle of Han characters and digits stands this far above the line that they are written on.
  const line = y + style.size * 0.37;
  if (style.outline) {
    context.strokeStyle = hex(style.outline.color);
    context.lineWidth = style.outline.width * 2;
    context.strokeText(text, x, line);
  }
  context.fillStyle = hex(style.color ?? color);
  context.fillText(text, x, line);
}

/** A text on a canvas of its own. */
export class Painting {
  /** The empty border around the text. */
  border = 0;
  private readonly source: CanvasSource;
  readonly texture: Texture;

  constructor(private readonly resolution: number) {
    this.source = canvas(1, 1, resolution);
    // Sprites look at the size of a texture again only if it may change.
    this.texture = new Texture({ source: this.source, dynamic: true });
  }

  /** Parts without a colour take `color`. */
  paint({ width, height, runs }: TextBlock, color: number): void {
    const { source, resolution } = this;
    this.border = Math.max(0, ...runs.map(({ style }) => borderOf(style)));
    // In steps, since a new size costs more than a new text.
    const size = [width, height].map((length) => step(length + this.border * 2)) as [number, number];
    // The card is given the canvas as the source changes, before that sees to it.
    const [wide, high] = size.map((length) => Math.round(length * resolution)) as [number, number];
    if (wide !== source.pixelWidth || high !== source.pixelHeight) Object.assign(source.resource, { width: wide, height: high });
    source.resize(...size);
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

/** A character ready to be put in line: its upper left corner from where it begins on the middle of the line. */
export interface Letter {
  texture: Texture;
  x: number;
  y: number;
  width: number;
  height: number;
  advance: number;
}

const SHEET = 512;
const SHEETS = 16;

/** Characters drawn once and used by every number that changes. */
export class Letters {
  private readonly drawn = new Map<string, Letter>();
  private page: CanvasSource | undefined;
  private pages = 0;
  private readonly at = { x: 0, y: 0, high: 0 };
  private stale = false;

  constructor(readonly resolution: number) {}

  /** A `bare` letter has the place of its outline, but not the outline. */
  get(char: string, style: TextStyle, color: number, bare: boolean): Letter {
    const { outline } = style;
    const key = `${char} ${cssFont(style)} ${hex(style.color ?? color)} ${outline ? `${hex(outline.color)} ${outline.width} ${bare}` : ""}`;
    let letter = this.drawn.get(key);
    if (!letter) this.drawn.set(key, (letter = this.draw(char, style, color, bare)));
    return letter;
  }

  destroy(): void {
    for (const page of new Set([...this.drawn.values()].map(({ texture }) => texture.source))) page.destroy();
  }

  /** Hands new characters to the graphics card, once a frame. */
  flush(): void {
    if (this.stale) this.page!.update();
    this.stale = false;
  }

  private draw(char: string, style: TextStyle, color: number, bare: boolean): Letter {
    const advance = textMeasure.width(char, style);
    const border = 2 + (style.outline?.width ?? 0);
    const whole = (length: number): number => Math.ceil(length * this.resolution) / this.resolution;
    const [width, height] = [whole(advance + border * 2), whole(style.size * 1.1 + border * 2)];
    const { x, y } = this.room(width, height);
    const { context2D } = this.page!;
    write(context2D, char, bare ? { ...style, outline: undefined } : style, x + border, y + height / 2, color);
    this.stale = true;
    const texture = new Texture({ source: this.page!, frame: new Rectangle(x, y, width, height) });
    return { texture, x: -border, y: -height / 2, width, height, advance };
  }

  /** Line after line on a page, page after page. */
  private room(width: number, height: number): { x: number; y: number } {
    const { at } = this;
    const size = SHEET / this.resolution;
    if (at.x + width > size) Object.assign(at, { x: 0, y: at.y + at.high, high: 0 });
    if (!this.page || at.y + height > size) {
      this.flush();
      // Colours that run through all shades would fill sheets for ever. What shows now keeps its letters.
      if (this.pages++ % SHEETS === 0) this.drawn.clear();
      this.page = canvas(size, size, this.resolution);
      Object.assign(at, { x: 0, y: 0, high: 0 });
    }
    const place = { x: at.x, y: at.y };
    at.x += width;
    at.high = Math.max(at.high, height);
    return place;
  }
}
