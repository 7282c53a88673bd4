import { Rectangle, Texture as PixiTexture, type TextureSource } from "pixi.js";
import { HostState, State } from "@/extension/basecore/state";
import { LogMgr } from "@/extension/log/LogMgr";
import type { SpriteFrame, Texture } from "../assets";
import { PictureSource } from "./PictureSource";

/** Longest wait for a picture. */
const TIMEOUT_SECONDS = 5;

interface Picture {
  source?: TextureSource;
  /** Resolves once it's loaded or has failed. A failed one is requested again when next drawn. */
  loading: Promise<void>;
  frames: WeakMap<SpriteFrame, PixiTexture>;
  sharpness: number;
  /** The same picture at a lower resolution, drawn until this one is loaded. */
  previous?: Picture;
}

/** Pixels per unit of the pictures that are loaded. */
const sharpest = new HostState(() => 0);
const pictureOf = new State(() => new WeakMap<Texture, Picture>());
/** The textures of each file by area. They live as long as the file, which new frames of the same areas may share. */
const texturesOf = new HostState(() => new WeakMap<TextureSource, Map<string, PixiTexture>>());

function pictureFor(texture: Texture): Picture {
  const existing = pictureOf.value.get(texture);
  if (existing && existing.sharpness >= sharpest.value) {
    const { source } = existing;
    if (source instanceof PictureSource) existing.loading = source.ask() ?? existing.loading;
    return existing;
  }
  const loading = PictureSource.load(texture, sharpest.value).then(
    (source) => void Object.assign(picture, { source, previous: undefined }),
    (error: unknown) => {
      LogMgr.logError("picture", texture.url, error);
      if (existing) pictureOf.value.set(texture, existing);
      else pictureOf.value.delete(texture);
    },
  );
  const previous = existing?.source ? existing : existing?.previous;
  const picture: Picture = { loading, frames: new WeakMap(), sharpness: sharpest.value, previous };
  pictureOf.value.set(texture, picture);
  return picture;
}

/** Returns the most pixels per unit on this device, with a reserve for pictures that are drawn larger. */
function sharpness(): number {
  const shortSide = Math.min(screen.width, screen.height);
  const longSide = Math.max(screen.width, screen.height);
  const pixels = Math.min(shortSide / 720, longSide / 1280) * devicePixelRatio;
  return Math.max((Math.floor(pixels * 4) + 1) / 4, 1);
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
    const { source, frames } = picture.source ? picture : (picture.previous ?? picture);
    if (!source) return PixiTexture.EMPTY;
    let frameTexture = frames.get(frame);
    if (!frameTexture) {
      const textures = texturesOf.value.get(source) ?? new Map<string, PixiTexture>();
      const area = [x, y, width, height].join();
      frameTexture = textures.get(area) ?? new PixiTexture({ source, frame: new Rectangle(x, y, width, height) });
      texturesOf.value.set(source, textures.set(area, frameTexture));
      frames.set(frame, frameTexture);
    }
    return frameTexture;
  },

  /** Sets what a texture without a file shows. */
  put(texture: Texture, make: () => TextureSource): TextureSource {
    let picture = pictureOf.value.get(texture);
    if (!picture) {
      picture = { source: make(), loading: Promise.resolve(), frames: new WeakMap(), sharpness: Infinity };
      pictureOf.value.set(texture, picture);
    }
    return picture.source!;
  },
};
