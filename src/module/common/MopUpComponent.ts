import { ListView } from "@/component/ui/list/ListView";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { TimeMgr } from "@/extension/time/TimeMgr";

/** The results of several sweeps, one after the other. */
@RefClass
export class MopUpComponent extends ListView {
  /** What each sweep has brought. */
  config: readonly unknown[] = [];
  /** Seconds for scrolling to a result, and then until the next one. */
  scrollTime = 0.2;
  holdTime = 0.4;
  private timer = 0;

  get mopUpTimes(): number {
    return this.config.length;
  }

  getOneNode(): Node {
    return this.createItem();
  }

  play(): void {
    this.dataProvider = [];
    this.showNext();
  }

  override onDisable(): void {
    TimeMgr.Ins.remove(this.timer);
  }

  private showNext(): void {
    const shownCount = this.dataProvider.length;
    if (shownCount === this.mopUpTimes) return;
    this.dataProvider = this.config.slice(0, shownCount + 1);
    this.content.updateLayout();
    this.scrollView?.scrollToBottom(this.scrollTime);
    this.timer = TimeMgr.Ins.callLater(this.scrollTime + this.holdTime, this.showNext, this);
  }
}
