import { HostState } from "@/extension/basecore/state";
import type { Sound } from "@/platform/audio";
import type { Size } from "./geometry";

/** Anything loaded by path. */
export class Asset {
  /** The asset's id: the path it was loaded from. */
  _uuid = "";
}

export class BytesAsset extends Asset {
  constructor(readonly bytes: Uint8Array) {
    super();
  }
}

export class TextAsset extends Asset {
  constructor(readonly text: string) {
    super();
  }
}

/** A texture: the address and size of a picture file; the renderer uploads it when first drawn. */
export class Texture extends Asset {
  /** Whether it looks smooth when drawn much smaller. Set it before the first drawing. */
  mipmaps = false;
  /** Whether its colours may already be multiplied by its opacity, as other programs write them. Set it before the first drawing. */
  mayBePremultiplied = false;

  constructor(
    readonly url: string,
    readonly width: number,
    readonly height: number,
  ) {
    super();
  }
}

/** Lets the renderer load a texture in advance. Undefined without a renderer. */
export const fetchTexture = new HostState<((texture: Texture) => Promise<void>) | undefined>(() => undefined);

/** Returns the size in which the browser shows the picture at a URL. Undefined without a renderer. */
export const measurePicture = new HostState<((url: string) => Promise<Size>) | undefined>(() => undefined);

/** A picture: a part of a texture, with the borders that keep their size when it is stretched. */
export class SpriteFrame extends Asset implements Size {
  constructor(
    readonly texture: Texture,
    readonly x = 0,
    readonly y = 0,
    readonly width = texture.width,
    readonly height = texture.height,
    /** Left, top, right, bottom. Without them the whole picture is stretched. */
    readonly borders?: readonly [number, number, number, number],
  ) {
    super();
  }
}

/** A sound, ready to play. */
export class AudioClip extends Asset {
  constructor(readonly sound: Sound) {
    super();
  }
}

export class JsonAsset extends Asset {
  constructor(readonly json: unknown) {
    super();
  }
}
