import { ImageSource, Rectangle, Texture as PixiTexture, type TextureSource } from "pixi.js";
import { State } from "@/extension/basecore/state";
import { LogMgr } from "@/extension/log/LogMgr";
import { patiently } from "@/platform/files";
import type { SpriteFrame, Texture } from "../assets";

/** Seconds between the tries of a picture. */
const PAUSES = [1, 2, 4, 8, 16, 32];
/** Seconds that a screen waits for its pictures at most. */
const PATIENCE = 5;

interface Picture {
  source?: TextureSource;
  /** Ends when it has come or won't; whoever draws it later has it asked for anew. */
  loading: Promise<void>;
  frames: WeakMap<SpriteFrame, PixiTexture>;
}

/** The pictures in use; one goes with the last holder of its texture. */
const pictureOf = new State(() => new WeakMap<Texture, Picture>());

function find(texture: Texture): Picture {
  const known = pictureOf.value.get(texture);
  if (known) return known;
  const loading = patiently(() => load(texture), PAUSES).then(
    (source) => void (picture.source = source),
    (error: unknown) => {
      LogMgr.logError("picture", texture.url, error);
      pictureOf.value.delete(texture);
    },
  );
  const picture: Picture = { loading, frames: new WeakMap() };
  pictureOf.value.set(texture, picture);
  return picture;
}

async function load({ url, width, mipmaps }: Texture): Promise<TextureSource> {
  const image = new Image();
  image.crossOrigin = "anonymous";
  image.src = url;
  await image.decode();
  // Made for phones with many pixels, it looks ragged on a small window.
  const resolution = image.naturalWidth / width;
  return new ImageSource({
    // Some browsers apply the transparency of an image twice.
    resource: await createImageBitmap(image),
    resolution,
    alphaMode: "premultiply-alpha-on-upload",
    autoGenerateMipmaps: mipmaps || resolution > 1,
    // Frames that are squeezed one way stay sharp the other.
    maxAnisotropy: 8,
  });
}

export const pictures = {
  fetch(texture: Texture): Promise<void> {
    const patience = new Promise<void>((done) => void setTimeout(done, PATIENCE * 1000));
    return Promise.race([find(texture).loading, patience]);
  },

  /** The texture of a frame; an empty one until its file has arrived, when `ready` is called. */
  texture(frame: SpriteFrame, ready: () => void): PixiTexture {
    const { texture, x, y, width, height } = frame;
    const picture = find(texture);
    const { source, frames } = picture;
    if (!source) {
      void picture.loading.then(() => picture.source && ready());
      return PixiTexture.EMPTY;
    }
    let found = frames.get(frame);
    if (!found) frames.set(frame, (found = new PixiTexture({ source, frame: new Rectangle(x, y, width, height) })));
    return found;
  },

  /** Gives a texture without a file what it shows. */
  put(texture: Texture, make: () => TextureSource): TextureSource {
    let picture = pictureOf.value.get(texture);
    if (!picture) pictureOf.value.set(texture, (picture = { source: make(), loading: Promise.resolve(), frames: new WeakMap() }));
    return picture.source!;
  },
};
