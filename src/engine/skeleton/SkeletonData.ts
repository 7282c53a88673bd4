import { LogMgr } from "@/extension/log/LogMgr";
import { Asset, type Texture } from "../assets";
import { readBinary } from "./binary/readBinary";
import { placeholderRig, readRig } from "./readRig";
import type { Rig } from "./Rig";
import type { SkeletonJson } from "./SkeletonJson";

/** A skeleton's files: its JSON text or binary form, the text of its atlas, and the atlas' pages by name. */
export class SkeletonData extends Asset {
  text = "";
  bytes: Uint8Array | undefined;
  atlasText = "";
  textureNames: string[] = [];
  textures: Texture[] = [];
  #rig: Rig | undefined;

  /** The parsed files, or a placeholder when there are none or they can't be read. */
  get rig(): Rig {
    this.#rig ??= this.read();
    return this.#rig;
  }

  addPage(name: string, texture: Texture): void {
    texture.mayBePremultiplied = true;
    this.textureNames.push(name);
    this.textures.push(texture);
  }

  private read(): Rig {
    const { bytes, text, atlasText, textureNames, textures } = this;
    if (!bytes && !text) return placeholderRig();
    try {
      const json = bytes ? readBinary(bytes) : (JSON.parse(text) as SkeletonJson);
      return readRig(json, atlasText, textureNames, textures);
    } catch (error) {
      LogMgr.logError("model", this._uuid, error);
      return placeholderRig();
    }
  }
}
