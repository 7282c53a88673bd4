// Draws the number fonts, and packs the licence of the text font. A number font is a JSON file beside its pictures:
// { size, glyphs: { character: [picture, x, y, advance] } }, in units of the text size. x and y are the picture's upper left corner,
// relative to the start of the character's line.
import { copyFileSync } from "node:fs";
import type { Picture } from "../art/atlas";
import { save } from "../files";

export const inputs = ["art/letters.ts", "art/kit.ts", "tools/art", "package-lock.json"];

/** Text size at which the pictures have their original size. */
const size = 48;

export default async function fonts(folder: string): Promise<void> {
  const { drawPictures } = await import("../art/atlas");
  const { move, picture } = await import("../../art/kit");
  const { characters, outlined, widthOf, write } = await import("../../art/letters");
  const pens = {
    digits: outlined("#ffffff"),
    digits_gold: outlined("#ffd23f", 17, "#7a3a10"),
    digits_red: outlined("#ff4d4d", 17, "#5a0f24"),
    digits_green: outlined("#6ee64a", 17, "#12502c"),
  };

  const height = size * 0.76;
  const rim = Math.ceil(height * 0.12);
  const pictures = new Map<string, Picture>();
  for (const [name, pen] of Object.entries(pens)) {
    const glyphs: Record<string, [frame: string, x: number, y: number, advance: number]> = {};
    for (const character of characters) {
      const path = `fonts/bmf/${name}/${character.codePointAt(0)}`;
      const advance = (widthOf(character) * height) / 100;
      pictures.set(path, picture(Math.ceil(advance) + 2 * rim, Math.ceil(height) + 2 * rim, move(rim, rim, write(character, height, pen))));
      glyphs[character] = [path, -rim, Math.round((size - height) / 2) - rim, Math.round(advance * 10) / 10];
    }
    save(`${folder}/resources/fonts/bmf/${name}.json`, JSON.stringify({ size, glyphs }));
  }
  const index = drawPictures(`${folder}/resources`, new Map([["fonts/bmf/digits", pictures]]));
  save(`${folder}/resources/index.json`, JSON.stringify(index));
  copyFileSync("node_modules/@fontsource-variable/fredoka/LICENSE", `${folder}/resources/LICENSE-letters.txt`);
}
