import { UIUtils } from "@/core/utils/UIUtils";
import type { Node } from "@/engine/Node";
import { type Tween, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";

const DAMPING = 1.6;

/** Camera of a battle or story. It moves its own node, which holds the scene. */
@RefClass
export class CameraController extends BaseComponent {
  private shaking: Tween<Node> | undefined;
  private restPosition = { x: 0, y: 0 };

  /** Shakes the view, by `strength` pixels at first. Replaces a shake that is under way. */
  shakeCamera(strength: number, seconds: number, times = 3, delay = 0): void {
    const { node } = this;
    if (this.shaking) this.shaking.stop();
    else this.restPosition = { x: node.x, y: node.y };
    node.setPosition(this.restPosition.x, this.restPosition.y);
    const shake = UIUtils.shake(node, seconds, strength, times || 3, DAMPING);
    const onEnd = (): void => {
      this.shaking = undefined;
    };
    this.shaking = tween(node).delay(delay).sequence(shake).call(onEnd).start();
  }
}
