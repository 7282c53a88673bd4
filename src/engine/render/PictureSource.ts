import {
  type Container, ExtensionType, extensions, type GLTextureUploader, glUploadImageResource, type Texture as PixiTexture, TextureSource,
} from "pixi.js";
import { HostState } from "@/extension/basecore/state";
import { LogMgr } from "@/extension/log/LogMgr";
import { download } from "@/platform/download";
import { withRetries } from "@/platform/files";
import type { Texture } from "../assets";
import type { Size } from "../geometry";
import { Dirty } from "../Node";
import { Stage } from "../Stage";
import { isPremultiplied } from "./premultiplied";

/** Pauses between the tries to load a picture. */
const RETRY_SECONDS = [1, 2, 4, 8, 16, 32];
/** Longest wait for a picture on the web whose size isn't known. */
const MEASURE_SECONDS = 20;
/** Most bytes of unused pictures that are kept. */
const MAX_UNUSED_BYTES = 2 ** 27;
/** A picture is unused if it wasn't drawn for so long before the last frame. */
const UNUSED_MILLISECONDS = 1000;
/** Matches addresses outside the game's own files. Another picture may stand there the next time. */
const OUTSIDE = /^https?:/;

/** The pictures in memory. The graphics card keeps them over a restart. */
const loadedSources = new HostState(() => new Set<PictureSource>());

const uploader: GLTextureUploader = {
  id: "picture",
  upload(source, texture, gl, version) {
    if (source.resource) {
      glUploadImageResource.upload(source, texture, gl, version);
      (source as PictureSource).closeBitmap();
    } else {
      // It is transparent until it's loaded again.
      gl.texImage2D(texture.target, 0, texture.internalFormat, 1, 1, 0, texture.format, texture.type, null);
      void (source as PictureSource).reload();
    }
  },
};
extensions.add({ type: ExtensionType.TextureUploaderWebGL, name: uploader.id, ref: uploader });

/**
 * A picture file as a texture. Phones have no room for both a bitmap and the graphics card's copy, so the bitmap is closed once that is
 * made. The file is loaded again when the card has lost the copy, or when the picture is drawn after it was freed.
 */
export class PictureSource extends TextureSource {
  declare resource: ImageBitmap | undefined;
  override uploadMethodId = uploader.id;
  /** When it was last loaded or asked for. */
  private askTime = 0;
  private reloading: Promise<void> | undefined;

  private constructor(
    private readonly url: string,
    private readonly sharpness: number,
    resource: ImageBitmap,
    width: number,
    hasMipmaps: boolean,
    private readonly isPremultiplied: boolean,
  ) {
    super({
      resource,
      resolution: resource.width / width,
      alphaMode: isPremultiplied ? "premultiplied-alpha" : "premultiply-alpha-on-upload",
      autoGenerateMipmaps: hasMipmaps,
      // Pictures that are squeezed in one direction stay sharp in the other.
      maxAnisotropy: 8,
    });
    this.keep();
  }

  /** Loads a picture with so many pixels per unit, or as many as the file has. */
  static async load({ url, width, height, mipmaps, mayBePremultiplied }: Texture, sharpness: number): Promise<PictureSource> {
    // Models that are loaded again bring new textures of the same files.
    for (const source of OUTSIDE.test(url) ? [] : loadedSources.value) {
      if (source.url !== url || source.sharpness < sharpness || (mipmaps && !source.autoGenerateMipmaps)) continue;
      source.askTime = performance.now();
      return source;
    }
    return withRetries(async (cache) => {
      const image = await decode(url, cache);
      const fileSharpness = image.naturalWidth / width;
      const scale = Math.min(fileSharpness, sharpness);
      const makeBitmap = (isReady: boolean) => toBitmap(image, Math.round(width * scale), Math.round(height * scale), isReady);
      let bitmap = await makeBitmap(false);
      // Browsers draw SVG files, and never so. Looking at the image itself would decode it once more.
      const isReady = mayBePremultiplied && !url.endsWith(".svg") && isPremultiplied(bitmap);
      if (isReady) {
        bitmap.close();
        bitmap = await makeBitmap(true);
      }
      // Without mipmaps, pictures look ragged in a small window: those for sharp displays, and all on one that isn't sharp.
      return new PictureSource(url, sharpness, bitmap, width, mipmaps || fileSharpness > 1 || devicePixelRatio < 2, isReady);
    }, RETRY_SECONDS);
  }

  /** Tries only once, and not for long: the game's own files wait meanwhile. */
  static async measure(url: string): Promise<Size> {
    const silence = new Promise<never>((_, fail) => void setTimeout(fail, MEASURE_SECONDS * 1000, new Error(`${url}: no answer`)));
    const { naturalWidth: width, naturalHeight: height } = await Promise.race([decode(url), silence]);
    return { width, height };
  }

  /** Forgets the copies of a graphics card that was away. */
  static forgetCopies(): void {
    for (const source of loadedSources.value) if (!source.resource) loadedSources.value.delete(source);
  }

  /** Says that it will be drawn. Returns a promise if it has to be loaded again first. */
  ask(): Promise<void> | undefined {
    this.askTime = performance.now();
    return loadedSources.value.has(this) ? undefined : this.reload();
  }

  reload(): Promise<void> {
    const { url, pixelWidth, pixelHeight, isPremultiplied } = this;
    const load = async (cache?: RequestCache): Promise<ImageBitmap> =>
      toBitmap(await decode(url, cache), pixelWidth, pixelHeight, isPremultiplied);
    this.reloading ??= withRetries(load, RETRY_SECONDS).then(
      (bitmap) => {
        this.resource = bitmap;
        this.keep();
        this.update();
        Stage.Ins.scene?.markDirty(Dirty.Place);
      },
      (error: unknown) => {
        LogMgr.logError("picture", url, error);
        // Asks for it again when it's next drawn.
        this.unload();
      },
    ).finally(() => {
      this.reloading = undefined;
    });
    return this.reloading;
  }

  closeBitmap(): void {
    this.resource?.close();
    this.resource = undefined;
  }

  /** Notes that it's in memory now, and frees unused pictures if there are too many: large ones first, and those unused for long. */
  private keep(): void {
    const sources = loadedSources.value;
    this.askTime = performance.now();
    sources.add(this);
    const lastFrame = Math.max(...[...sources].map((source) => source._gcLastUsed));
    const unused = [...sources].flatMap((source) => {
      const time = lastFrame - Math.max(source.askTime, source._gcLastUsed);
      const bytes = source.pixelWidth * source.pixelHeight * 4;
      return time > UNUSED_MILLISECONDS ? { source, bytes, cost: bytes * time } : [];
    });
    if (unused.reduce((sum, { bytes }) => sum + bytes, 0) <= MAX_UNUSED_BYTES) return;
    // Screens behind others appear again without a wait.
    const behind = new Set<TextureSource>();
    const scene = Stage.Ins.scene?.view as Container | undefined;
    if (scene) addSources(scene, behind);
    let totalBytes = 0;
    for (const { source, bytes } of unused.sort((a, b) => a.cost - b.cost)) {
      if (behind.has(source)) continue;
      totalBytes += bytes;
      if (totalBytes > MAX_UNUSED_BYTES) source.free();
    }
  }

  private free(): void {
    loadedSources.value.delete(this);
    this.closeBitmap();
    this.unload();
  }
}

/** Collects what a container and those in it show, visible or not. */
function addSources(container: Container, sources: Set<TextureSource>): void {
  const { texture } = container as Container & { texture?: PixiTexture };
  if (texture) sources.add(texture.source);
  for (const child of container.children) addSources(child, sources);
}

async function decode(url: string, cache?: RequestCache): Promise<HTMLImageElement> {
  // An image takes what the browser has kept.
  if (cache && !OUTSIDE.test(url)) {
    await download(url, { cache }).catch((error: unknown) => {
      // No refusal, so it's asked for again: while a release spreads, only some servers have it.
      throw new Error(String(error));
    });
  }
  const image = new Image();
  image.crossOrigin = "anonymous";
  image.src = url;
  await image.decode();
  return image;
}

/** Some browsers apply transparency twice to an image, but not to a bitmap. */
const toBitmap = (image: HTMLImageElement, resizeWidth: number, resizeHeight: number, isPremultiplied: boolean): Promise<ImageBitmap> =>
  createImageBitmap(image, { resizeWidth, resizeHeight, resizeQuality: "high", premultiplyAlpha: isPremultiplied ? "none" : "default" });
