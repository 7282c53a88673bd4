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
    let shownIndex = 0;
    this.showOnly(shownIndex);
    this.timer = TimeMgr.Ins.callInterval(this.switchTime / 1000, () => {
      shownIndex = (shownIndex + 1) % this.scrollImgs.length;
      this.showOnly(shownIndex);
    });
  }

  override onDisable(): void {
    TimeMgr.Ins.remove(this.timer);
  }

  private showOnly(index: number): void {
    for (const [i, image] of this.scrollImgs.entries()) image.active = i === index;
  }
}
