import { EventSubView } from "@/core/view/EventSubView";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";

export enum PopViewEventType {
  Start = 0,
  Complete = 1,
}

/** One floating line. */
@RefClass
export class PopMsgSubView extends bind(EventSubView, { scaleRoot: Node, icon: GameSprite, lb_text: GameLabel }) {
  static readonly ScaleTo = 1;
  static readonly ScaleTime = 0.2;
  static readonly ScaleStayTime = 2;
  static readonly MoveTime = 0.5;

  get height(): number {
    return this.ui.scaleRoot.height;
  }

  get info(): string {
    return this.ui.lb_text.string;
  }

  play(text: string, picture = ""): void {
    const { scaleRoot, icon, lb_text } = this.ui;
    const { ScaleTo, ScaleTime, ScaleStayTime, MoveTime } = PopMsgSubView;
    stopTweens(scaleRoot);
    lb_text.string = text;
    icon.node.active = !!picture;
    icon.source = picture;
    scaleRoot.scale = 0;
    scaleRoot.opacity = 255;
    this.dispatchEvent(PopViewEventType.Start, this);
    tween(scaleRoot)
      .to(ScaleTime, { scaleX: ScaleTo, scaleY: ScaleTo }, { ease: ease.outBack })
      .delay(ScaleStayTime)
      .to(MoveTime, { opacity: 0 })
      .call(() => this.dispatchEvent(PopViewEventType.Complete, this))
      .start();
  }

  /** Makes room for others; without animation while it's invisible. */
  moveTo(y: number): void {
    stopTweens(this.root);
    if (this.ui.scaleRoot.scale) tween(this.root).to(PopMsgSubView.MoveTime, { y }, { ease: ease.outCubic }).start();
    else this.root.y = y;
  }

  override recover(): void {
    super.recover();
    if (!this.isInit) return;
    stopTweens(this.root);
    stopTweens(this.ui.scaleRoot);
    this.root.removeFromParent();
  }
}
