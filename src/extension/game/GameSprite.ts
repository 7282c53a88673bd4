import type { Asset, SpriteFrame } from "@/engine/assets";
import { Sprite } from "@/engine/components/Sprite";
import { Stage } from "@/engine/Stage";
import { RefClass } from "../basecore/ClassUtils";
import { readPicture } from "../resources/fileAssets";
import { type LoadCallback, ResourceManager } from "../resources/ResourceManager";
import { onNextConnection } from "../socket/nextLink";
import { Flippable } from "./Flippable";

/** Pictures made by a script on the web, and data URIs. */
const UNCACHED = /https?:\/\/.*\.php|data:image\//;

/** A sprite that shows the picture at a path, a web address or a data URI. */
@RefClass
export class GameSprite extends Flippable(Sprite) {
  /** For a smoother look when drawn much smaller. */
  genMipmaps = false;
  private path = "";
  private dirty = false;
  #loadId = 0;
  #heldFrame: SpriteFrame | undefined;
  /** Stops waiting for the next connection. */
  #cancelRetry: (() => void) | undefined;

  get source(): string {
    return this.path;
  }

  set source(value: string) {
    value ??= "";
    if (value && value === this.path) return;
    this.path = value;
    this.dirty = true;
    if (this.node) Stage.Ins.arrange(this);
  }

  /** Also true before loading has begun. */
  get isLoading(): boolean {
    return this.dirty || !!this.#loadId;
  }

  override onLoad(): void {
    super.onLoad();
    // A cloned node must load its own picture.
    this.dirty ||= !!this.path;
  }

  /** Once a frame at most, so that of several sources only the last is loaded; a hidden sprite loads when shown. */
  override arrange(): void {
    if (!this.dirty) return;
    this.dirty = false;
    this.stopLoad();
    const path = this._parseSource(this.path);
    this.path = path;
    const done = (error: unknown, frame?: SpriteFrame | null): void => this.onComplete(path, error, frame);
    if (!path) this.updateSpriteFrameAndRefCount();
    else if (UNCACHED.test(path)) readPicture(path).then((frame) => done(null, frame), done);
    else if (!/https?:\/\//.test(path)) this.#loadId = ResourceManager.sInstance.loadSpriteFrame(path, done);
    else this.#loadId = ResourceManager.sInstance.loadRemote(path, { ext: ".png" }, done as LoadCallback<Asset>) ?? 0;
  }

  override onDestroy(): void {
    this.stopLoad();
    this.updateSpriteFrameAndRefCount();
  }

  /** Removes the picture at once. */
  forceClearImg(): void {
    this.source = "";
    this.updateSpriteFrameAndRefCount();
  }

  stopLoad(): void {
    ResourceManager.sInstance.stopLoad(this.#loadId);
    this.#loadId = 0;
    this.#cancelRetry?.();
  }

  /** Hook for sprites whose source names something else than a path. */
  protected _parseSource(source: string): string {
    return source;
  }

  updateSpriteFrameAndRefCount(frame?: SpriteFrame): void {
    const previous = this.#heldFrame;
    if (frame) {
      ResourceManager.sInstance.cacheAsset(frame);
      frame.texture.mipmaps ||= this.genMipmaps;
    }
    this.frame = frame ?? null;
    this.#heldFrame = frame;
    if (previous) ResourceManager.sInstance.uncacheAsset(previous);
  }

  private onComplete(path: string, error: unknown, frame?: SpriteFrame | null): void {
    // Ignores a picture that arrives after the source changed or the sprite was destroyed.
    if (path !== this.path || !this.isValid) return;
    this.#loadId = 0;
    this.updateSpriteFrameAndRefCount(frame ?? undefined);
    if (!error) return;
    this.showMissing(path);
    // The connection may have been lost: tries again with the next one.
    this.#cancelRetry = onNextConnection(() => {
      this.dirty = true;
      Stage.Ins.arrange(this);
    });
  }
}
