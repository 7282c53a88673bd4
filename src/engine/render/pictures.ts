import { ImageSource, Rectangle, Texture as PixiTexture, type TextureSource } from "pixi.js";
import { State } from "@/extension/basecore/state";
import { LogMgr } from "@/extension/log/LogMgr";
import { patiently } from "@/platform/files";
import type { SpriteFrame, Texture } from "../assets";

/** Seconds between the tries of a picture: it is asked for once and stays away for good when it doesn't come. */
const PAUSES = [1, 2, 4, 8, 16, 32];

interface Picture {
  source?: TextureSource;
  loading: Promise<void>;
  frames: Map<string, PixiTexture>;
}

/** The pictures in use; one goes with the last holder of its texture. */
const pictureOf = new State(() => new WeakMap<Texture, Picture>());

function find(texture: Texture): Picture {
  let picture = pictureOf.value.get(texture);
  if (!picture) pictureOf.value.set(texture, (picture = load(texture)));
  return picture;
}

export const pictures = {
  fetch: (texture: Texture): Promise<void> => find(texture).loading,

  /** The texture of a frame; an empty one until its file has arrived, when `ready` is called. */
  texture({ texture, x, y, width, height }: SpriteFrame, ready: () => void): PixiTexture {
    const picture = find(texture);
    const { source, frames } = picture;
    if (!source) {
      void picture.loading.then(() => picture.source && ready());
      return PixiTexture.EMPTY;
    }
    const key = `${x},${y},${width},${height}`;
    let found = frames.get(key);
    if (!found) frames.set(key, (found = new PixiTexture({ source, frame: new Rectangle(x, y, width, height) })));
    return found;
  },

  /** Gives a texture without a file what it shows. */
  put(texture: Texture, make: () => TextureSource): TextureSource {
    let picture = pictureOf.value.get(texture);
    if (!picture) pictureOf.value.set(texture, (picture = { source: make(), loading: Promise.resolve(), frames: new Map() }));
    return picture.source!;
  },
};

function load(texture: Texture): Picture {
  const { url } = texture;
  const picture: Picture = {
    frames: new Map(),
    loading: patiently(() => decode(url), PAUSES).then(
      (resource) => void (picture.source = new ImageSource({ resource, alphaMode: "premultiply-alpha-on-upload", autoGenerateMipmaps: texture.mipmaps })),
      (error: unknown) => LogMgr.logError("picture", url, error),
    ),
  };
  return picture;
}

async function decode(url: string): Promise<HTMLImageElement> {
  const image = new Image();
  image.crossOrigin = "anonymous";
  image.src = url;
  await image.decode();
  return image;
}
