import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BasePanel } from "@/core/view/BasePanel";
import type { Rect } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";

/** A panel beside the tapped thing, which closes at the next tap. */
@RefClass
export class BubblePanel extends bind(BasePanel, { node_touch: Node, gp_main: Node }) {
  override useDefaultAnimation = false;
  override maskDuration = 0.1;
  override darkAlpha = 166;
  /** Bounds of the tapped thing. */
  private posInfo: Rect | undefined;

  override addEvents(): void {
    this.listen(this.ui.node_touch, NodeEvent.TouchEnd, () => this.close());
    for (const node of [this.ui.gp_main, this.root]) this.listen(node, NodeEvent.SizeChanged, () => this.place());
  }

  override onOpenAnimationCompleted(): void {
    this.place();
  }

  protected place(posInfo = this.posInfo): void {
    this.posInfo = posInfo;
    if (posInfo) GeneralConfig.setItemDetailViewPos(posInfo, this.ui.gp_main, this.root);
  }
}
