import { BaseTooltipView, type TooltipData } from "@/core/tooltip/TooltipMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import type { Rect } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { Mathf } from "@/extension/utils/Mathf";
import { UIAnimationScale } from "@/extension/view/animation/ViewAnimation";
import { bind } from "@/extension/view/ResBase";

/** Pixels between a tip and the edge of the screen. */
const MARGIN = 16;

/** A speech bubble that points at its target; the next touch closes it. */
@RefClass
export class TooltipView extends bind(BaseTooltipView, {
  tip: UIAnimationScale,
  bubble: Node,
  arrow: Node,
  lb_title: GameLabel,
  lb_text: GameLabel,
}) {
  static override readonly demo = (): TooltipData => ({ title: i18n("肉骨头"), text: i18n("狗狗最爱的点心，吃了会长经验。") });
  override skinName = "resources/prefabs/view/tooltip/tooltipView";
  private data: TooltipData | undefined;

  override init(root: Node): void {
    super.init(root);
    root.letsThrough = () => true;
    root.on(NodeEvent.TouchStart, this.hideTip, this);
  }

  override updateView(data = this.data): void {
    this.data = data;
    this.root.active = !!data;
    if (data) this.draw(data);
  }

  showTip(data: TooltipData): void {
    this.data = data;
    if (this.isInit) this.updateView();
  }

  hideTip(): void {
    this.data = undefined;
    if (this.isInit) this.updateView();
  }

  private draw({ title, text, target }: TooltipData): void {
    const { tip, bubble, arrow, lb_title, lb_text } = this.ui;
    UIUtils.showText(lb_title, title);
    lb_text.string = text;
    arrow.active = !!target;
    bubble.setPosition(0, 0);
    tip.node.setPosition(0, 0);
    if (target) this.pointAt(target);
    tip.playOpen();
  }

  /** Above the target, or below it if there's no room. */
  private pointAt(target: Node | Rect): void {
    const { tip, bubble, arrow } = this.ui;
    const { x, y, width, height } = target instanceof Node ? target.worldRect : target;
    const targetTop = this.root.toLocal({ x: x + width / 2, y: y + height });
    const isAbove = targetTop.y + arrow.height + bubble.height + MARGIN < this.root.height / 2;
    tip.node.setPosition(targetTop.x, isAbove ? targetTop.y : targetTop.y - height);
    // The bubble stays within the screen, while the arrow keeps pointing at the target.
    const maxX = this.root.width / 2 - MARGIN - bubble.width / 2;
    const bubbleX = Mathf.clamp(targetTop.x, -maxX, maxX);
    const direction = isAbove ? 1 : -1;
    bubble.setPosition(bubbleX - targetTop.x, direction * (arrow.height + bubble.height / 2 - 4));
    arrow.y = (direction * arrow.height) / 2;
    arrow.scaleY = direction;
  }
}
