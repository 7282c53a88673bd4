import { CanvasSource, Rectangle, Texture } from "pixi.js";
import { cssFont, type TextBlock, textMeasure, type TextStyle } from "../text";

/** Margin around a text for slanted letters and long descenders, as a fraction of its size. */
const ROOM = 0.4;

const hex = (color: number): string => `#${color.toString(16).padStart(6, "0")}`;
const borderOf = ({ size, outline }: TextStyle): number => Math.ceil(size * ROOM + (outline?.width ?? 0));

const roundUp = (length: number): number => Math.ceil(length / 32) * 32;

function canvas(width: number, height: number, resolution: number): CanvasSource {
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
  // The baseline: the middle of Han characters and digits is this far above it.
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
    // Sprites notice a new size of the texture only if it is dynamic.
    this.texture = new Texture({ source: this.source, dynamic: true });
  }

  /** Paints a text. `color` is for parts without one of their own. */
  paint({ width, height, runs }: TextBlock, color: number): void {
    const { source, resolution } = this;
    this.border = Math.max(0, ...runs.map(({ style }) => borderOf(style)));
    // The size grows in steps, as a new size costs more than a new text.
    const size = [width, height].map((length) => roundUp(length + this.border * 2)) as [number, number];
    // `resize` uploads the canvas before it changes the canvas's size, so that is done first.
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

/** A painted character. `x` and `y` are its upper left corner, measured from its start on the middle of the line. */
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

/** Painted characters, which all numbers that change share. */
export class Letters {
  private readonly drawn = new Map<string, Letter>();
  private page: CanvasSource | undefined;
  private pages = 0;
  private readonly at = { x: 0, y: 0, high: 0 };
  private stale = false;

  constructor(readonly resolution: number) {}

  /** Returns a character. A `bare` one has room for its outline, but doesn't show it. */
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

  /** Uploads new characters to the graphics card, once per frame. */
  flush(): void {
    if (this.stale) this.page!.update();
    this.stale = false;
  }

  private draw(char: string, style: TextStyle, color: number, bare: boolean): Letter {
    const advance = textMeasure.width(char, style);
    const border = 2 + (style.outline?.width ?? 0);
    const whole = (length: number): number => Math.ceil(length * this.resolution) / this.resolution;
    const [width, height] = [whole(advance + border * 2), whole(style.size * 1.1 + border * 2)];
    const { x, y } = this.findPlace(width, height);
    const { context2D } = this.page!;
    write(context2D, char, bare ? { ...style, outline: undefined } : style, x + border, y + height / 2, color);
    this.stale = true;
    const texture = new Texture({ source: this.page!, frame: new Rectangle(x, y, width, height) });
    return { texture, x: -border, y: -height / 2, width, height, advance };
  }

  /** Returns a free place. A page is filled line by line. */
  private findPlace(width: number, height: number): { x: number; y: number } {
    const { at } = this;
    const size = SHEET / this.resolution;
    if (at.x + width > size) Object.assign(at, { x: 0, y: at.y + at.high, high: 0 });
    if (!this.page || at.y + height > size) {
      this.flush();
      // Texts that fade through many colours would fill pages without end. Visible texts keep their letters.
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
