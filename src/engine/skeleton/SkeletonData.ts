import { Asset, type Texture } from "../assets";
import { placeholderRig, readRig } from "./readRig";
import type { Rig } from "./Rig";

/** A skeleton's files: its JSON text, the text of its atlas, and the atlas' pages by name. */
export class SkeletonData extends Asset {
  text = "";
  atlasText = "";
  textureNames: string[] = [];
  textures: Texture[] = [];
  #rig: Rig | undefined;

  /** The parsed files, or a placeholder when there is no text. */
  get rig(): Rig {
    this.#rig ??= this.text ? readRig(JSON.parse(this.text) as object, this.atlasText, this.textureNames, this.textures) : placeholderRig();
    return this.#rig;
  }
}
