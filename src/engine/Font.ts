import { Asset, type SpriteFrame } from "./assets";
import { assetReader } from "./Bundle";

/** Picture of a character, with the offset of its upper left corner and the distance to the next character. */
export interface Glyph {
  frame: SpriteFrame;
  x: number;
  y: number;
  advance: number;
}

/** A font file, known to the browser by its family name, or a bitmap font. */
export class Font extends Asset {
  constructor(
    readonly family: string,
    readonly glyphs?: ReadonlyMap<string, Glyph>,
    /** Text size at which the pictures aren't scaled. */
    readonly glyphSize = 0,
  ) {
    super();
  }

  /** Returns the width of a text in a bitmap font, or undefined for a font file. */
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
  if (bundle.addressOf(path).endsWith(".json")) {
    const { size, glyphs } = (await bundle.readJson(path)) as FontJson;
    const glyphByChar = new Map<string, Glyph>();
    for (const [char, [frame, x, y, advance]] of Object.entries(glyphs)) {
      glyphByChar.set(char, { frame: bundle.frame(frame), x, y, advance });
    }
    return new Font(family, glyphByChar, size);
  }
  const bytes = await bundle.read(path);
  // Without a browser texts have fixed measures.
  if (typeof FontFace !== "undefined") document.fonts.add(await new FontFace(family, bytes as Uint8Array<ArrayBuffer>).load());
  return new Font(family);
});
