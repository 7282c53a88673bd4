import { Component, watched } from "../Component";
import { Dirty } from "../Node";

/** A component that the renderer draws on its node. A node has one at most. */
export abstract class Drawable extends Component {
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
