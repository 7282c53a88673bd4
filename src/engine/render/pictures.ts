import { Assets, Rectangle, Texture as PixiTexture, type TextureSource } from "pixi.js";
import { State } from "@/extension/basecore/state";
import { LogMgr } from "@/extension/log/LogMgr";
import type { SpriteFrame } from "../assets";

const sources = new State(() => new Map<string, TextureSource | Promise<void>>());

/** The uploaded pictures. */
export const pictures = {
  /** The texture of a frame; an empty one until its file has arrived, when `ready` is called. */
  texture(frame: SpriteFrame, ready: () => void): PixiTexture {
    const { url } = frame.texture;
    const source = sources.value.get(url);
    if (source && !(source instanceof Promise)) {
      return new PixiTexture({ source, frame: new Rectangle(frame.x, frame.y, frame.width, frame.height) });
    }
    const loading = source ?? load(url);
    sources.value.set(url, loading);
    void loading.then(ready);
    return PixiTexture.EMPTY;
  },
};

async function load(url: string): Promise<void> {
  try {
    const texture = await Assets.load<PixiTexture>(url);
    sources.value.set(url, texture.source);
  } catch (error) {
    LogMgr.logError("picture", url, error);
  }
}
