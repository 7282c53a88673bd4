import { Component } from "@/engine/Component";
import { Drawable } from "@/engine/components/Drawable";
import { Skeleton } from "@/engine/components/Skeleton";
import { Material, type MaterialValue } from "@/engine/Material";
import { NodeEvent } from "@/engine/Node";
import { ResourceManager } from "../resources/ResourceManager";

/** Draws its node with a material while enabled. */
export abstract class MaterialEffect extends Component {
  /** Paths of the material and, if it differs, of the one for skeletons. */
  protected abstract readonly paths: readonly [string, string?];
  /** Start of the log message when loading fails; empty logs nothing. */
  protected readonly loadErrorText: string = "";
  /** Covers all descendants of the node too, also those added later. */
  protected readonly coversChildren: boolean = false;
  #loadId = 0;
  #materials: readonly Material[] = [];
  private readonly appliedMaterials = new Map<Drawable, Material>();

  override onEnable(): void {
    this.node.on(NodeEvent.SizeChanged, this.changed, this);
    if (this.coversChildren) this.node.on(NodeEvent.DrawableShown, this.cover, this);
    if (this.#materials.length) this.apply();
    else this.#loadId = ResourceManager.sInstance.loadList(this.paths as readonly string[], Material, this._matLoadComplete.bind(this));
  }

  override onDisable(): void {
    this.node.offOwner(this);
    ResourceManager.sInstance.stopLoad(this.#loadId);
    this.apply();
  }

  override onDestroy(): void {
    ResourceManager.sInstance.uncacheAsset(this.#materials);
  }

  _matLoadComplete(error: Error | null, materials: readonly Material[] | null): void {
    if (error && this.loadErrorText) this.logError(this.loadErrorText, error);
    if (!materials || this.#materials.length) return;
    this.#materials = materials;
    for (const material of materials) ResourceManager.sInstance.cacheAsset(material);
    this.apply();
  }

  /** To be called when a value that `parameters` uses has changed. */
  changed(): void {
    if (!this.isOn) return;
    const values = Object.entries(this.parameters());
    for (const material of this.appliedMaterials.values()) {
      for (const [name, value] of values) material.set(name, value);
    }
  }

  protected get isOn(): boolean {
    return this.appliedMaterials.size > 0;
  }

  /** Whether the material can be applied now. */
  protected canApply(): boolean {
    return true;
  }

  protected parameters(): Record<string, MaterialValue> {
    return {};
  }

  /** Applies or removes the material, depending on the current state. */
  protected apply(): void {
    const [material, skeletonMaterial = material] = this.#materials;
    const isWanted = material && this.enabledInHierarchy && this.canApply();
    const newDrawables = new Set(isWanted ? this.findDrawables() : []);
    for (const [drawable, appliedMaterial] of this.appliedMaterials) {
      if (newDrawables.delete(drawable)) continue;
      drawable.removeMaterial(appliedMaterial);
      this.appliedMaterials.delete(drawable);
    }
    for (const drawable of newDrawables) {
      const original = drawable instanceof Skeleton ? skeletonMaterial! : material!;
      this.appliedMaterials.set(drawable, original.variant());
    }
    this.changed();
    for (const drawable of newDrawables) drawable.addMaterial(this.appliedMaterials.get(drawable)!);
  }

  private findDrawables(): Drawable[] {
    return this.coversChildren ? this.node.getComponentsInChildren(Drawable) : this.node.getComponents(Drawable);
  }

  private cover(drawable: Drawable): void {
    if (!this.appliedMaterials.has(drawable)) this.apply();
  }
}
