import { imageSize } from "image-size";
import { type Asset, BytesAsset, JsonAsset, TextAsset, Texture } from "@/engine/assets";
import { BaseLog } from "@/extension/log/BaseLog";
import { DragonBonesAsset, DragonBonesAtlasAsset, RawImage, SpineAsset } from "./assets";
import type { IAssetParser, IDepRequest, IExtAssetMgr } from "./interfaces";

const withEnding = (path: string, ending: string): string => path.replace(/\.\w+$/, "") + ending;

/** Returns the texture stored under a path, created from a `RawImage` if needed. */
export function textureAt(store: IExtAssetMgr, path: string): Texture | undefined {
  const entry = store.get(path);
  if (entry instanceof Texture) return entry;
  if (!(entry instanceof RawImage)) return undefined;
  const { width, height } = imageSize(entry.bytes);
  const texture = new Texture(entry.address, width, height);
  texture._uuid = path;
  store.cache(path, texture);
  return texture;
}

export abstract class AssetParser extends BaseLog implements IAssetParser {
  abstract readonly type: string;
  declare extAssetMgr: IExtAssetMgr;

  abstract parse(path: string, raw: unknown): Asset | undefined;

  protected keep<T extends Asset>(path: string, asset: T): T {
    asset._uuid = path;
    this.extAssetMgr.cache(path, asset);
    return asset;
  }
}

export class DragonBonesAssetParser extends AssetParser {
  readonly type = "DragonBonesAsset";

  getDepReqs({ url, ext }: { url: string; ext: string }): IDepRequest[] {
    return [
      { url: `${url}_ske.${ext === ".dbbin" ? "dbbin" : "json"}`, assetType: this.type },
      { url: `${url}_tex.json`, assetType: "DragonBonesAtlasAsset" },
      { url: `${url}_tex.png` },
    ];
  }

  parse(path: string, raw: JsonAsset | BytesAsset): Asset {
    const asset = new DragonBonesAsset();
    if (raw instanceof BytesAsset) Object.assign(asset, { bytes: raw.bytes, address: raw._uuid });
    else Object.assign(asset, { json: raw.json, text: JSON.stringify(raw.json) });
    return this.keep(path, asset);
  }
}

export class DragonBonesAtlasAssetParser extends AssetParser {
  readonly type = "DragonBonesAtlasAsset";

  parse(path: string, raw: JsonAsset | object): Asset | undefined {
    const json = raw instanceof JsonAsset ? raw.json : raw;
    const texturePath = withEnding(path, ".png");
    const texture = textureAt(this.extAssetMgr, texturePath);
    if (texture) return this.keep(path, new DragonBonesAtlasAsset(json, JSON.stringify(json), texture));
    this.logError(`[DragonBonesAtlasAssetParseHandler]texPath:${texturePath},资源未加载`);
    return undefined;
  }
}

export class SpineAssetParser extends AssetParser {
  readonly type = "SpineAsset";

  getDepReqs({ url, ext }: { url: string; ext: string }): IDepRequest[] {
    return [{ url: url + (ext === ".skel" ? ext : ".json"), assetType: this.type }, { url: `${url}.atlas` }, { url: `${url}.png` }];
  }

  parse(path: string, raw: Uint8Array | JsonAsset | BytesAsset): Asset | undefined {
    const asset = new SpineAsset();
    if (raw instanceof JsonAsset) asset.text = JSON.stringify(raw.json);
    else if (raw instanceof BytesAsset) Object.assign(asset, { bytes: raw.bytes, address: raw._uuid });
    else asset.bytes = raw;

    const atlasPath = withEnding(path, ".atlas");
    const textPath = withEnding(path, ".txt");
    const atlas = this.extAssetMgr.get(atlasPath) ?? this.extAssetMgr.get(textPath);
    if (atlas instanceof TextAsset) asset.atlasText = atlas.text;
    else this.logError(`[SpineParseHandler]:path:${path}图集资源未加载=>atlasPath:${atlasPath},atlasUrl_txt:${textPath}`);

    const texturePath = withEnding(path, ".png");
    const texture = textureAt(this.extAssetMgr, texturePath);
    if (!texture) {
      this.logError(`[SpineParseHandler]texPath:${texturePath},资源未加载`);
      return undefined;
    }
    asset.addPage(texturePath.split("/").at(-1)!, texture);
    return this.keep(path, asset);
  }
}
