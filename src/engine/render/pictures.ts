import { ImageSource, Rectangle, Texture as PixiTexture, type TextureSource } from "pixi.js";
import { State } from "@/extension/basecore/state";
import { LogMgr } from "@/extension/log/LogMgr";
import type { SpriteFrame, Texture } from "../assets";

/** The pictures in use; one goes with the last holder of its texture. */
const sources = new State(() => new WeakMap<Texture, TextureSource | Promise<void>>());

export const pictures = {
  /** The texture of a frame; an empty one until its file has arrived, when `ready` is called. */
  texture(frame: SpriteFrame, ready: () => void): PixiTexture {
    const { texture } = frame;
    let source = sources.value.get(texture);
    if (source && !(source instanceof Promise)) {
      return new PixiTexture({ source, frame: new Rectangle(frame.x, frame.y, frame.width, frame.height) });
    }
    if (!source) sources.value.set(texture, (source = load(texture)));
    void source.then(ready);
    return PixiTexture.EMPTY;
  },
};

async function load(texture: Texture): Promise<void> {
  const image = new Image();
  image.crossOrigin = "anonymous";
  image.src = texture.url;
  try {
    await image.decode();
    sources.value.set(texture, new ImageSource({ resource: image, alphaMode: "premultiply-alpha-on-upload" }));
  } catch (error) {
    LogMgr.logError("picture", texture.url, error);
  }
}
