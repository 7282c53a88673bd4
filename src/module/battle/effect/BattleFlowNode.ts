import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameSpine } from "@/extension/game/GameSpine";

/** Keeps a node on a bone of a model. */
@RefClass
export class BattleFlowNode extends BaseComponent {
  flowNode: Node | null = null;
  model: GameSpine | null = null;
  /** The bone's name. */
  node_name = "";
  private attached: Node | undefined;
  private searched = false;
  private lastPlace = "";

  /** Searches for the bone again, after a change of the model. */
  forceCheck(): void {
    this.attached = undefined;
    this.searched = false;
  }

  override onEnable(): void {
    this.forceCheck();
  }

  override onDisable(): void {
    this.forceCheck();
  }

  override lateUpdate(): void {
    const { model, flowNode } = this;
    // Nothing is attached.
    if (!flowNode?.children.length) return;
    if (!this.attached && !this.searched && model?.source && model.isLoaded) {
      [this.attached] = model.attachUtil.generateAttachedNodes(this.node_name);
      this.searched = true;
    }
    const { attached } = this;
    if (!attached) return;
    if (!attached.activeInHierarchy) return this.forceCheck();
    // Ignores movements below a hundredth of a pixel.
    const { x, y } = attached.toWorld();
    const newX = Math.floor(x * 100);
    const newY = Math.floor(y * 100);
    const place = `${newX} ${newY}`;
    if (place === this.lastPlace) return;
    this.lastPlace = place;
    const position = this.node.toLocal({ x: newX / 100, y: newY / 100 });
    flowNode.setPosition(position.x, position.y);
  }
}
