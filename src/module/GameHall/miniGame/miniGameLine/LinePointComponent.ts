import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";

/** A star of a figure. */
@RefClass
export class LinePointComponent extends bind(BaseComponent, {
  grayNode: Node, whiteNode: Node, yellowNode: Node, yellowAnimateNode: Node, yellowSpine: GameSpine,
}) {
  /** Set for the point that follows the finger. */
  forceYellow = false;

  override onEnable(): void {
    if (this.forceYellow) this.setYellow();
    else this.setGray();
  }

  private show(shown: Node): void {
    const { grayNode, whiteNode, yellowNode, yellowAnimateNode } = this.ui;
    stopTweens(yellowAnimateNode);
    for (const node of [grayNode, whiteNode, yellowNode, yellowAnimateNode]) node.active = node === shown;
  }

  setGray(): void {
    this.show(this.ui.grayNode);
  }

  setWhite(): void {
    this.show(this.ui.whiteNode);
  }

  setYellow(): void {
    this.show(this.ui.yellowNode);
  }

  /** Marks the end of the stroke. */
  animateYellow(): void {
    const { yellowAnimateNode } = this.ui;
    this.show(yellowAnimateNode);
    yellowAnimateNode.scale = 0.8;
    tween(yellowAnimateNode).to(0.5, { scaleX: 1.2, scaleY: 1.2 }).to(0.5, { scaleX: 0.8, scaleY: 0.8 }).repeat(Infinity).start();
  }

  /** Celebrates the finished figure. */
  animateWhite(): void {
    this.setWhite();
    this.ui.yellowSpine.restart("ui_yibihuaxx");
  }
}
