import { type Document, DOMParser, type Element } from "@xmldom/xmldom";
import { parse } from "plist";
import { type Asset, TextAsset } from "@/engine/assets";
import { PlistAsset, TiledMapAsset } from "./assets";
import { AssetParser, textureAt } from "./skeletons";

const folderOf = (path: string): string => path.slice(0, path.lastIndexOf("/") + 1);

/** Resolves a file name relative to another file's folder. */
function resolve(path: string, name: string): string {
  const parts: string[] = [];
  for (const part of (folderOf(path) + name).split("/")) {
    if (part === ".." && parts.length) parts.pop();
    else if (part !== ".") parts.push(part);
  }
  return parts.join("/");
}

export class TiledMapAssetParser extends AssetParser {
  readonly type = "TiledMapAsset";
  private readonly parser = new DOMParser();

  getReferences(path: string, raw: unknown): string[] {
    if (!(raw instanceof TextAsset)) return [];
    const map = this.read(raw);
    const elements = [...elementsIn(map, "tileset"), ...elementsIn(map, "image")];
    return elements.flatMap((element) => sourceOf(element) ?? []).map((name) => resolve(path, name));
  }

  parse(path: string, raw: TextAsset): Asset {
    const map = this.read(raw);
    const asset = new TiledMapAsset(raw.text);
    for (const element of elementsIn(map, "tileset")) {
      const name = sourceOf(element);
      const file = name && this.extAssetMgr.get(resolve(path, name));
      if (file instanceof TextAsset) {
        asset.tilesets.push(file);
        asset.tilesetNames.push(name!);
        this.addImages(asset, this.read(file), resolve(path, name!));
      } else if (name) this.logError(`Can not find tileset ${resolve(path, name)}`);
      this.addImages(asset, element, path);
    }
    for (const layer of elementsIn(map, "imagelayer")) {
      const image = elementsIn(layer, "image")[0];
      const name = image && sourceOf(image);
      if (!name) continue;
      asset.layerTextures.push(textureAt(this.extAssetMgr, resolve(path, name)));
      asset.layerTextureNames.push(name);
    }
    return this.keep(path, asset);
  }

  private addImages(asset: TiledMapAsset, parent: Document | Element, path: string): void {
    for (const name of elementsIn(parent, "image").flatMap((image) => sourceOf(image) ?? [])) {
      asset.textureNames.push(name);
      const texture = textureAt(this.extAssetMgr, resolve(path, name));
      if (texture) asset.textures.push(texture);
      else this.logError(`Can not find texture ${resolve(path, name)}`);
    }
  }

  private read(file: TextAsset): Document {
    return this.parser.parseFromString(file.text, "text/xml");
  }
}

const elementsIn = (parent: Document | Element, name: string): Element[] => Array.from(parent.getElementsByTagName(name));
const sourceOf = (element: Element): string | undefined => element.getAttribute("source") || undefined;

export class PlistAssetParser extends AssetParser {
  readonly type = "PlistAsset";

  parse(path: string, raw: TextAsset): Asset {
    return this.keep(path, new PlistAsset(parsePlist(raw.text)));
  }
}

/** Parses a property list into plain values. */
export const parsePlist = (text: string): unknown => parse(text);
