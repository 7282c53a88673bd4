import { type Node, NodeEvent } from "@/engine/Node";
import { TAP, type TouchEvent } from "@/engine/Touch";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";

const HOLD = 0.5;

/** On a cell: a finger that stays sees a sign grow, and then what the owner shows of the cell. */
@RefClass
export class LongClickTipsComponent extends BaseComponent {
  /** Grows while the finger stays. */
  tips: Node | null = null;
  onLongClick: (() => void) | null = null;

  override onEnable(): void {
    const { node } = this;
    if (this.tips) this.tips.active = false;
    node.on(NodeEvent.TouchStart, this.onStart, this);
    node.on(NodeEvent.TouchMove, this.onMove, this);
    for (const end of [NodeEvent.TouchEnd, NodeEvent.TouchCancel]) node.on(end, this.touchStop, this);
  }

  override onDisable(): void {
    this.node.offOwner(this);
    this.touchStop();
  }

  /** Forgets the touch under way. */
  touchStop(): void {
    this.unschedule(this.tell);
    if (!this.tips) return;
    stopTweens(this.tips);
    this.tips.active = false;
  }

  private onStart(): void {
    this.touchStop();
    this.scheduleOnce(this.tell, HOLD);
    if (!this.tips) return;
    Object.assign(this.tips, { active: true, scaleX: 0, scaleY: 0 });
    tween(this.tips).to(HOLD, { scaleX: 1, scaleY: 1 }).start();
  }

  private onMove({ x, y, startX, startY }: TouchEvent): void {
    if (Math.hypot(x - startX, y - startY) > TAP) this.touchStop();
  }

  private tell(): void {
    this.touchStop();
    this.onLongClick?.();
  }
}
