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
    // On a hidden node no step tells of it.
    this.redraw();
  }

  /** How it is drawn; none for as it is. */
  get material(): Material | null {
    return this.#materials.at(-1) ?? null;
  }

  /** Draws it with a material from now on. */
  putOn(material: Material): void {
    this.#materials.push(material);
    material.onChange = () => this.redraw();
    this.redraw();
  }

  /** The material that was put on before shows again. */
  takeOff(material: Material): void {
    const index = this.#materials.indexOf(material);
    if (index < 0) return;
    this.#materials.splice(index, 1);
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
    for (let node: Node | null = this.node; node; node = node.parent) node.emit(NodeEvent.DrawableShown, this);
  }

  override onDisable(): void {
    this.redraw();
  }
}

/** Field decorator: the component is drawn anew when the value changes. */
export { watched as drawn };
