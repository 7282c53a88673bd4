import { type Node, NodeEvent } from "@/engine/Node";
import { TAP_DISTANCE, type TouchEvent } from "@/engine/Touch";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";

const HOLD_SECONDS = 0.5;

/** Calls `onLongClick` when a finger stays on its node. A sign grows meanwhile. */
@RefClass
export class LongClickTipsComponent extends BaseComponent {
  /** Grows while the finger stays. */
  tips: Node | null = null;
  onLongClick: (() => void) | null = null;

  override onEnable(): void {
    if (this.tips) this.tips.active = false;
    this.listen(this.node, NodeEvent.TouchStart, this.onStart);
    this.listen(this.node, NodeEvent.TouchMove, this.onMove);
    this.listen(this.node, [NodeEvent.TouchEnd, NodeEvent.TouchCancel], this.touchStop);
  }

  override onDisable(): void {
    this.touchStop();
  }

  /** Cancels the touch under way. */
  touchStop(): void {
    this.unschedule(this.onHeld);
    if (!this.tips) return;
    stopTweens(this.tips);
    this.tips.active = false;
  }

  private onStart(): void {
    this.touchStop();
    this.scheduleOnce(this.onHeld, HOLD_SECONDS);
    if (!this.tips) return;
    Object.assign(this.tips, { active: true, scaleX: 0, scaleY: 0 });
    tween(this.tips).to(HOLD_SECONDS, { scaleX: 1, scaleY: 1 }).start();
  }

  private onMove({ x, y, startX, startY }: TouchEvent): void {
    if (Math.hypot(x - startX, y - startY) > TAP_DISTANCE) this.touchStop();
  }

  private onHeld(): void {
    this.touchStop();
    this.onLongClick?.();
  }
}
