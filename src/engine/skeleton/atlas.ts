import { SpriteFrame, type Texture } from "../assets";
import { apply, invert, type Matrix, multiply } from "../geometry";

/** A picture in an atlas, trimmed and perhaps rotated. */
export interface Region {
  frame: SpriteFrame;
  /** Size before trimming. */
  width: number;
  height: number;
  /** From the centre of the trimmed picture to that of the whole one. */
  place: Matrix;
}

/** Turn pictures back that were turned for the atlas, by their angle there. */
const TURNS: Readonly<Record<string, Matrix>> = { 90: [0, -1, 1, 0, 0, 0], 180: [-1, 0, 0, -1, 0, 0], 270: [0, 1, -1, 0, 0, 0] };

/** Reads a text atlas; its pages are matched by name, whatever folder they lie in. */
export function readAtlas(text: string, names: readonly string[], textures: readonly Texture[]): Map<string, Region> {
  const regions = new Map<string, Region>();
  const pages = new Map(names.map((name, i) => [baseName(name), textures[i]!]));
  let page: Texture | undefined;
  let name = "";
  let fields: Record<string, string> = {};
  const finish = (): void => {
    // Several pictures of a sequence may share a name.
    if (name && page && (fields.xy || fields.bounds) && !regions.has(name)) regions.set(name, readRegion(page, fields));
    name = "";
    fields = {};
  };
  // The first line, and the first one after each empty line.
  let isPageName = true;
  for (const line of text.split(/\r?\n/)) {
    const colon = line.indexOf(":");
    if (!line.trim()) {
      finish();
      isPageName = true;
    } else if (isPageName) {
      page = pages.get(baseName(line.trim()));
      isPageName = false;
    } else if (colon < 0) {
      finish();
      name = line.trim();
    } else if (name) fields[line.slice(0, colon).trim()] = line.slice(colon + 1).trim();
  }
  finish();
  return regions;
}

const baseName = (path: string): string => path.split("/").at(-1)!.replace(/\.\w+$/, "");

function readRegion(page: Texture, { bounds, xy, size, offsets, orig, offset = "0,0", rotate }: Record<string, string>): Region {
  const readNumbers = (text: string): [number, number, number, number] => text.split(",").map(Number) as [number, number, number, number];
  // Newer atlases have four numbers in a line.
  const [x, y, trimmedWidth, trimmedHeight] = readNumbers(bounds ?? `${xy},${size}`);
  const [left, bottom, width, height] = readNumbers(offsets ?? `${offset},${orig ?? `${trimmedWidth},${trimmedHeight}`}`);
  const shift: Matrix = [1, 0, 0, 1, left + trimmedWidth / 2 - width / 2, bottom + trimmedHeight / 2 - height / 2];
  const turn = TURNS[rotate === "true" ? 90 : Number(rotate)];
  const isLying = !!turn?.[1];
  return {
    frame: isLying
      ? new SpriteFrame(page, x, y, trimmedHeight, trimmedWidth)
      : new SpriteFrame(page, x, y, trimmedWidth, trimmedHeight),
    width,
    height,
    place: turn ? multiply(shift, turn) : shift,
  };
}

/** Turns a mesh's places in the whole picture, from 0 to 1, into those in its part of the atlas. */
export function uvsIn({ frame, width, height, place }: Region, uvs: readonly number[]): Float32Array {
  const toFrame = invert(place);
  return Float32Array.from(
    uvs.flatMap((u, i) => {
      if (i % 2) return [];
      const { x, y } = apply(toFrame, { x: (u - 0.5) * width, y: (0.5 - uvs[i + 1]!) * height });
      return [x / frame.width + 0.5, 0.5 - y / frame.height];
    }),
  );
}
