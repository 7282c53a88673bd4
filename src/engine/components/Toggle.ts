import { RefClass } from "@/extension/basecore/ClassUtils";
import { Component, watched } from "../Component";
import { type Node, NodeEvent } from "../Node";

/** Emitted by the node, with the toggle, when the player flips it. */
export const TOGGLE = "toggle";

/** A switch that a tap flips. */
@RefClass
export class Toggle extends Component {
  @watched declare isChecked: boolean;
  /** Shown while checked. By default the child named "checkmark". */
  @watched declare checkMark: Node | null;

  constructor() {
    super();
    this.checkMark = null;
    this.isChecked = false;
  }

  override onLoad(): void {
    this.checkMark ??= this.node.find("checkmark");
    this.changed();
  }

  override onEnable(): void {
    this.node.cursor = "pointer";
    this.listen(this.node, NodeEvent.TouchEnd, this.flip);
  }

  override onDisable(): void {
    this.node.cursor = "";
  }

  changed(): void {
    if (this.checkMark) this.checkMark.active = this.isChecked;
  }

  private flip(): void {
    this.isChecked = !this.isChecked;
    this.node.emit(TOGGLE, this);
  }
}
