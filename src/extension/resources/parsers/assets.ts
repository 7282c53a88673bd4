import { Asset, BytesAsset, type TextAsset, type Texture } from "@/engine/assets";
import { SkeletonData } from "@/engine/skeleton/SkeletonData";

/** The bytes of a picture file, not yet a texture. */
export class RawImage extends BytesAsset {
  constructor(
    bytes: Uint8Array,
    /** URL for the browser. */
    readonly address: string,
  ) {
    super(bytes);
  }
}

export class DragonBonesAsset extends Asset {
  json: unknown;
  text = "";
  bytes: Uint8Array | undefined;
  address = "";
}

export class DragonBonesAtlasAsset extends Asset {
  constructor(
    readonly json: unknown,
    readonly text: string,
    readonly texture: Texture,
  ) {
    super();
  }
}

export class SpineAsset extends SkeletonData {
  address = "";
}

export class TiledMapAsset extends Asset {
  readonly textureNames: string[] = [];
  readonly textures: Texture[] = [];
  readonly layerTextureNames: string[] = [];
  /** One per name; undefined where the picture is missing. */
  readonly layerTextures: (Texture | undefined)[] = [];
  readonly tilesetNames: string[] = [];
  readonly tilesets: TextAsset[] = [];

  constructor(readonly xml: string) {
    super();
  }
}

export class PlistAsset extends Asset {
  constructor(readonly data: unknown) {
    super();
  }
}
