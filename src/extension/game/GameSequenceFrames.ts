import { SpriteFrame } from "@/engine/assets";
import { RefClass } from "../basecore/ClassUtils";
import { BaseComponent } from "../components/BaseComponent";
import { ResourceManager } from "../resources/ResourceManager";
import { GameSprite } from "./GameSprite";

/** Shows pictures one after another on the sprite of its node. */
@RefClass
export class GameSequenceFrames extends BaseComponent {
  /** Paths of the pictures, in order. */
  frames: string[] = [];
  /** Pictures per second. */
  frameRate = 12;
  /** Without it, the last picture stays. */
  loop = true;
  #pictures: readonly SpriteFrame[] = [];
  #time = 0;

  override onEnable(): void {
    const id = ResourceManager.sInstance.loadList(this.frames, SpriteFrame, (error, pictures) => {
      if (error) this.logError(error);
      this.hold(pictures ?? []);
      this.#time = 0;
      this.show();
    });
    this.undo(() => ResourceManager.sInstance.stopLoad(id));
    this.undo(() => this.hold([]));
  }

  override update(dt: number): void {
    this.#time += dt;
    this.show();
  }

  private show(): void {
    const { length } = this.#pictures;
    if (!length) return;
    const step = Math.floor(this.#time * this.frameRate);
    const picture = this.#pictures[this.loop ? step % length : Math.min(step, length - 1)]!;
    const sprite = this.getComponent(GameSprite)!;
    if (sprite.frame !== picture) sprite.updateSpriteFrameAndRefCount(picture);
  }

  private hold(pictures: readonly SpriteFrame[]): void {
    const { sInstance: manager } = ResourceManager;
    for (const picture of pictures) manager.cacheAsset(picture);
    manager.uncacheAsset(this.#pictures);
    this.#pictures = pictures;
  }
}
