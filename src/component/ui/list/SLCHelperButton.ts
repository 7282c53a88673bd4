import { RefClass } from "@/extension/basecore/ClassUtils";
import { SLCHelperBase } from "./SLCHelperBase";

/** Makes the items of a list a row of buttons, and scrolls the chosen one into view. */
@RefClass
export class SLCHelperButton extends SLCHelperBase {
  /** Seconds of scrolling. */
  tweenTime = 0;
  private chosen = 0;

  get index(): number {
    return this.chosen;
  }

  override onEnable(): void {
    this.undo(this.list.addItemTouchEvent((_, index) => this.choose(index)));
  }

  /** Takes effect in the next frame. */
  setIndex(index: number): void {
    if (index !== this.chosen) this.choose(index);
  }

  private choose(index: number): void {
    this.chosen = index;
    this.scheduleOnce(this.apply);
  }

  private apply(): void {
    this.list.select(this.chosen, true, { deselectsOthers: true });
    this.list.scrollToIndex(this.chosen, this.tweenTime);
  }
}
