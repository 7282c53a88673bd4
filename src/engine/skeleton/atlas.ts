import { SpriteFrame, type Texture } from "../assets";
import { type Matrix, multiply } from "../geometry";

/** A picture in an atlas, trimmed and perhaps rotated. */
export interface Region {
  frame: SpriteFrame;
  /** Size before trimming. */
  width: number;
  height: number;
  /** From the centre of the trimmed picture to that of the whole one. */
  place: Matrix;
}

/** Turns a picture that lies on its side in the atlas. */
const QUARTER_TURN: Matrix = [0, -1, 1, 0, 0, 0];

/** Reads a text atlas; its pages are matched by name, whatever folder they lie in. */
export function readAtlas(text: string, names: readonly string[], textures: readonly Texture[]): Map<string, Region> {
  const regions = new Map<string, Region>();
  const pages = new Map(names.map((name, i) => [baseName(name), textures[i]!]));
  let page: Texture | undefined;
  let name = "";
  let fields: Record<string, string> = {};
  const finish = (): void => {
    if (name && page && fields.xy) regions.set(name, readRegion(page, fields));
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

function readRegion(page: Texture, { xy, size, orig = size, offset = "0,0", rotate }: Record<string, string>): Region {
  const readPair = (text: string): [number, number] => text.split(",").map(Number) as [number, number];
  const [x, y] = readPair(xy!);
  const [trimmedWidth, trimmedHeight] = readPair(size!);
  const [width, height] = readPair(orig!);
  const [left, bottom] = readPair(offset);
  const shift: Matrix = [1, 0, 0, 1, left + trimmedWidth / 2 - width / 2, bottom + trimmedHeight / 2 - height / 2];
  const isRotated = rotate === "true" || rotate === "90";
  return {
    frame: isRotated
      ? new SpriteFrame(page, x, y, trimmedHeight, trimmedWidth)
      : new SpriteFrame(page, x, y, trimmedWidth, trimmedHeight),
    width,
    height,
    place: isRotated ? multiply(shift, QUARTER_TURN) : shift,
  };
}
