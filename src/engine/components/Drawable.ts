import { Component, watched } from "../Component";
import type { Material } from "../Material";
import { Dirty, type Node, NodeEvent } from "../Node";

/** A component that the renderer draws on its node. A node has one at most. */
export abstract class Drawable extends Component {
  readonly #materials: Material[] = [];

  override get enabled(): boolean {
    return super.enabled;
  }

  override set enabled(value: boolean) {
    super.enabled = value;
    // On a hidden node, `onEnable` and `onDisable` don't run.
    this.redraw();
  }

  /** The current material, if any. */
  get material(): Material | null {
    return this.#materials.at(-1) ?? null;
  }

  /** Draws the component with a material. */
  addMaterial(material: Material): void {
    this.#materials.push(material);
    material.onChange = () => this.redraw();
    this.redraw();
  }

  /** Removes a material. The one before it is used again. */
  removeMaterial(material: Material): void {
    const index = this.#materials.indexOf(material);
    if (index < 0) return;
    this.#materials.splice(index, 1);
    this.redraw();
  }

  /** Tells the renderer that the component has changed. */
  redraw(): void {
    this.node?.markDirty(Dirty.Leaf);
  }

  /** Called after a drawn property has changed. */
  changed(_property: string): void {
    this.redraw();
  }

  override onEnable(): void {
    this.redraw();
    for (let node: Node | null = this.node; node; node = node.parent) node.emit(NodeEvent.DrawableShown, this);
  }

  override onDisable(): void {
    this.redraw();
  }
}

/** Field decorator: the component is drawn again when the value changes. */
export { watched as drawn };
