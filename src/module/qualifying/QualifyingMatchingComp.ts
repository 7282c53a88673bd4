import type { Node } from "@/engine/Node";
import { Component } from "@/engine/Component";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { TimeMgr } from "@/extension/time/TimeMgr";

/** Shows one picture after the other while a rival is looked for. */
@RefClass
export class QualifyingMatchingComp extends Component {
  scrollImgs: Node[] = [];
  /** Milliseconds. */
  switchTime = 500;
  private timer = 0;

  override onEnable(): void {
    let shown = 0;
    const show = (): void => this.scrollImgs.forEach((image, i) => (image.active = i === shown));
    show();
    this.timer = TimeMgr.Ins.callInterval(this.switchTime / 1000, () => {
      shown = (shown + 1) % this.scrollImgs.length;
      show();
    });
  }

  override onDisable(): void {
    TimeMgr.Ins.remove(this.timer);
  }
}
