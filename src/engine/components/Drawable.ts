import { Component, watched } from "../Component";
import type { Material } from "../Material";
import { Dirty } from "../Node";

/** A component that the renderer draws on its node. A node has one at most. */
export abstract class Drawable extends Component {
  private look: Material | null = null;

  /** How it is drawn; none for as it is. */
  get material(): Material | null {
    return this.look;
  }

  set material(material: Material | null) {
    if (this.look === material) return;
    if (this.look) this.look.onChange = undefined;
    this.look = material;
    if (material) material.onChange = () => this.redraw();
    this.redraw();
  }

  /** Tells the renderer that this looks different now. */
  redraw(): void {
    this.node?.change(Dirty.Leaf);
  }

  /** Runs after a drawn property took a new value. */
  changed(_property: string): void {
    this.redraw();
  }

  override onEnable(): void {
    this.redraw();
  }

  override onDisable(): void {
    this.redraw();
  }
}

/** Field decorator: the component is drawn anew when the value changes. */
export { watched as drawn };
