import { ImageSource, Rectangle, Texture as PixiTexture, type TextureSource } from "pixi.js";
import { HostState, State } from "@/extension/basecore/state";
import { LogMgr } from "@/extension/log/LogMgr";
import { withRetries } from "@/platform/files";
import type { SpriteFrame, Texture } from "../assets";

/** Pauses between the tries to load a picture. */
const RETRY_SECONDS = [1, 2, 4, 8, 16, 32];
/** Longest wait for a picture. */
const TIMEOUT_SECONDS = 5;
/** Most bytes of unused pictures that are kept. */
const MAX_UNUSED_BYTES = 2 ** 27;

interface Picture {
  source?: TextureSource;
  /** Resolves once it's loaded or has failed. A failed one is requested again when next drawn. */
  loading: Promise<void>;
  frames: WeakMap<SpriteFrame, PixiTexture>;
  /** The same textures by area, as a frame that is loaded again is a new object. */
  textureByArea: Map<string, PixiTexture>;
  sharpness: number;
  /** The same picture at a lower resolution, drawn until this one is loaded. */
  previous?: Picture;
}

/** Pixels per unit of the pictures that are loaded. */
const sharpest = new HostState(() => 0);
const pictureOf = new State(() => new WeakMap<Texture, Picture>());
/** Unused textures with their bytes, the longest unused first. Bundles keep their atlases, so garbage collection wouldn't free them. */
const unused = new State(() => new Map<Texture, number>());

function pictureFor(texture: Texture): Picture {
  unused.value.delete(texture);
  const existing = pictureOf.value.get(texture);
  if (existing && existing.sharpness >= sharpest.value) return existing;
  const loading = withRetries(() => load(texture), RETRY_SECONDS).then(
    (source) => {
      Object.assign(picture, { source, previous: undefined });
      source.on("unload", () => pictureOf.value.get(texture)?.source === source && keepUnused(texture, source));
    },
    (error: unknown) => {
      LogMgr.logError("picture", texture.url, error);
      if (existing) pictureOf.value.set(texture, existing);
      else pictureOf.value.delete(texture);
    },
  );
  const previous = existing?.source ? existing : existing?.previous;
  const picture: Picture = { loading, frames: new WeakMap(), textureByArea: new Map(), sharpness: sharpest.value, previous };
  pictureOf.value.set(texture, picture);
  return picture;
}

function keepUnused(texture: Texture, { pixelWidth, pixelHeight }: TextureSource): void {
  const unusedTextures = unused.value;
  unusedTextures.delete(texture);
  unusedTextures.set(texture, pixelWidth * pixelHeight * 4);
  let totalBytes = 0;
  for (const bytes of unusedTextures.values()) totalBytes += bytes;
  for (const [oldest, bytes] of unusedTextures) {
    if (totalBytes <= MAX_UNUSED_BYTES) break;
    unusedTextures.delete(oldest);
    pictureOf.value.delete(oldest);
    totalBytes -= bytes;
  }
}

/** Returns the most pixels per unit on this device, with a reserve for pictures that are drawn larger. */
function sharpness(): number {
  const shortSide = Math.min(screen.width, screen.height);
  const longSide = Math.max(screen.width, screen.height);
  const pixels = Math.min(shortSide / 720, longSide / 1280) * devicePixelRatio;
  return Math.max((Math.floor(pixels * 4) + 1) / 4, 1);
}

async function load({ url, width, height, mipmaps }: Texture): Promise<TextureSource> {
  const image = new Image();
  image.crossOrigin = "anonymous";
  image.src = url;
  await image.decode();
  const fileSharpness = image.naturalWidth / width;
  const scale = Math.min(fileSharpness, sharpest.value);
  // Some browsers apply transparency twice to an image, but not to a bitmap.
  const resource = await createImageBitmap(image, {
    resizeWidth: Math.round(width * scale), resizeHeight: Math.round(height * scale), resizeQuality: "high",
  });
  return new ImageSource({
    resource,
    resolution: resource.width / width,
    alphaMode: "premultiply-alpha-on-upload",
    // A picture for sharp displays looks ragged in a small window without mipmaps.
    autoGenerateMipmaps: mipmaps || fileSharpness > 1,
    // Pictures that are squeezed in one direction stay sharp in the other.
    maxAnisotropy: 8,
  });
}

export const pictures = {
  /** Called when the window may be on a sharper display. Pictures are then loaded again as they are drawn. */
  sharpen(): void {
    sharpest.value = Math.max(sharpest.value, sharpness());
  },

  fetch(texture: Texture): Promise<void> {
    const timeout = new Promise<void>((done) => void setTimeout(done, TIMEOUT_SECONDS * 1000));
    return Promise.race([pictureFor(texture).loading, timeout]);
  },

  /** Returns the texture of a frame. It is empty until the file is loaded, when `ready` is called. */
  texture(frame: SpriteFrame, ready: () => void): PixiTexture {
    const { texture, x, y, width, height } = frame;
    const picture = pictureFor(texture);
    if (!picture.source) void picture.loading.then(() => picture.source && ready());
    const { source, frames, textureByArea } = picture.source ? picture : (picture.previous ?? picture);
    if (!source) return PixiTexture.EMPTY;
    let frameTexture = frames.get(frame);
    if (!frameTexture) {
      const area = [x, y, width, height].join();
      frameTexture = textureByArea.get(area) ?? new PixiTexture({ source, frame: new Rectangle(x, y, width, height) });
      textureByArea.set(area, frameTexture);
      frames.set(frame, frameTexture);
    }
    return frameTexture;
  },

  /** Sets what a texture without a file shows. */
  put(texture: Texture, make: () => TextureSource): TextureSource {
    let picture = pictureOf.value.get(texture);
    if (!picture) {
      picture = { source: make(), loading: Promise.resolve(), frames: new WeakMap(), textureByArea: new Map(), sharpness: Infinity };
      pictureOf.value.set(texture, picture);
    }
    return picture.source!;
  },
};
