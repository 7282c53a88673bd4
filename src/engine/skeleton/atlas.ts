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

const LYING: Matrix = [0, -1, 1, 0, 0, 0];

/** Reads a text atlas; its pages are matched by name, whatever folder they lie in. */
export function readAtlas(text: string, names: readonly string[], textures: readonly Texture[]): Map<string, Region> {
  const regions = new Map<string, Region>();
  const pages = new Map(names.map((name, i) => [baseName(name), textures[i]!]));
  let page: Texture | undefined;
  let name = "";
  let fields: Record<string, string> = {};
  const finish = (): void => {
    if (name && page && fields.xy) regions.set(name, region(page, fields));
    name = "";
    fields = {};
  };
  let fresh = true;
  for (const line of text.split(/\r?\n/)) {
    const colon = line.indexOf(":");
    if (!line.trim()) {
      finish();
      fresh = true;
    } else if (fresh) {
      page = pages.get(baseName(line.trim()));
      fresh = false;
    } else if (colon < 0) {
      finish();
      name = line.trim();
    } else if (name) fields[line.slice(0, colon).trim()] = line.slice(colon + 1).trim();
  }
  finish();
  return regions;
}

const baseName = (path: string): string => path.split("/").at(-1)!.replace(/\.\w+$/, "");

function region(page: Texture, { xy, size, orig = size, offset = "0,0", rotate }: Record<string, string>): Region {
  const pair = (text: string): [number, number] => text.split(",").map(Number) as [number, number];
  const [x, y] = pair(xy!);
  const [w, h] = pair(size!);
  const [width, height] = pair(orig!);
  const [left, bottom] = pair(offset);
  const lies = rotate === "true" || rotate === "90";
  const shift: Matrix = [1, 0, 0, 1, left + w / 2 - width / 2, bottom + h / 2 - height / 2];
  return {
    frame: new SpriteFrame(page, x, y, lies ? h : w, lies ? w : h),
    width,
    height,
    place: lies ? multiply(shift, LYING) : shift,
  };
}
