import { Asset, type SpriteFrame } from "./assets";
import { assetReader } from "./Bundle";

/** A character as a picture: where its upper left corner stands on the line, and how far it is to the next one. */
export interface Glyph {
  frame: SpriteFrame;
  x: number;
  y: number;
  advance: number;
}

/** A font file, known to the browser by its family name, or pictures of the characters of a text. */
export class Font extends Asset {
  constructor(
    readonly family: string,
    readonly glyphs?: ReadonlyMap<string, Glyph>,
    /** The text size at which the pictures have their own. */
    readonly glyphSize = 0,
  ) {
    super();
  }

  /** The width of a text in pictures; nothing for a font file. */
  width(text: string, size: number): number | undefined {
    if (!this.glyphs) return undefined;
    let width = 0;
    for (const char of text) width += this.glyphs.get(char)?.advance ?? 0;
    return (width * size) / this.glyphSize;
  }
}

interface FontJson {
  size: number;
  glyphs: Record<string, [frame: string, x: number, y: number, advance: number]>;
}

assetReader(Font, async (bundle, path) => {
  const family = `${bundle.name}/${path}`;
  if (bundle.file(path).endsWith(".json")) {
    const { size, glyphs } = (await bundle.readJson(path)) as FontJson;
    const read = new Map<string, Glyph>();
    for (const [char, [frame, x, y, advance]] of Object.entries(glyphs)) read.set(char, { frame: bundle.frame(frame), x, y, advance });
    return new Font(family, read, size);
  }
  const bytes = await bundle.read(path);
  // Without a browser texts have fixed measures.
  if (typeof FontFace !== "undefined") document.fonts.add(await new FontFace(family, bytes as Uint8Array<ArrayBuffer>).load());
  return new Font(family);
});
