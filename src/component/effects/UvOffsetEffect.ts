import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Component } from "@/engine/Component";
import { Drawable } from "@/engine/components/Drawable";
import { Material } from "@/engine/Material";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ResourceManager } from "@/extension/resources/ResourceManager";

/** Scrolls the picture of its node sideways, round and round. */
@RefClass
export class UvOffsetEffect extends Component {
  /** Pixels a second, to the right. */
  speed = 0;
  private loadId = 0;
  private base: Material | null = null;
  private material: Material | null = null;
  private valid = true;
  private offset = 0;

  /** While false the picture stands as it is. */
  get isValidity(): boolean {
    return this.valid;
  }

  set isValidity(value: boolean) {
    this.valid = value;
    this.apply();
  }

  override onEnable(): void {
    if (this.base || this.loadId) return;
    this.loadId = ResourceManager.sInstance.load(ResPathUtils.getMaterialPath("uv_offset"), Material, this._matLoadComplete.bind(this));
  }

  override onDisable(): void {
    ResourceManager.sInstance.stopLoad(this.loadId);
    this.loadId = 0;
  }

  override onDestroy(): void {
    if (this.base) ResourceManager.sInstance.uncacheAsset(this.base);
  }

  override update(dt: number): void {
    if (!this.material || !this.valid || !this.speed) return;
    this.offset = (this.offset - (this.speed * dt) / this.node.width) % 1;
    this.material.set("uvOffset", [this.offset, 0]);
  }

  _matLoadComplete(error: Error | null, material: Material | null): void {
    this.loadId = 0;
    if (error || !material) return this.logError("uv偏移材质加载失败：", error);
    if (this.base) return;
    this.base = material;
    ResourceManager.sInstance.cacheAsset(material);
    this.material = material.variant();
    this.material.set("uvOffset", [0, 0]);
    this.apply();
  }

  private apply(): void {
    const drawable = this.getComponent(Drawable);
    if (drawable && this.material) drawable.material = this.valid ? this.material : null;
  }
}
