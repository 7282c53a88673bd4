import type { SpriteFrame } from "@/engine/assets";
import { capture } from "@/engine/capture";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameSprite } from "@/extension/game/GameSprite";

/** Draws other nodes onto a sprite, in every frame or on request. */
@RefClass
export class CopyCamera extends BaseComponent {
  /** The node whose area is captured. */
  cameraNode: Node | null = null;
  renderNode: Node | null = null;
  targetNode: GameSprite | null = null;
  isRealTime = true;
  private picture: SpriteFrame | undefined;

  override update(): void {
    if (this.isRealTime) this.renderToSpriteOnce();
  }

  renderToSpriteOnce(): void {
    if (this.renderNode) this.renderToSprite(this.renderNode);
  }

  renderToSprite(root: Node): void {
    const { cameraNode, targetNode, picture } = this;
    if (!cameraNode || !targetNode) return;
    const { x, y, width, height } = cameraNode.worldRect;
    const from = root.toLocal({ x, y });
    const to = root.toLocal({ x: x + width, y: y + height });
    const area = { x: from.x, y: from.y, width: to.x - from.x, height: to.y - from.y };
    const isSameSize = picture?.width === area.width && picture.height === area.height;
    this.picture = capture(root, area, isSameSize ? picture : undefined);
    targetNode.frame = this.picture;
  }
}
