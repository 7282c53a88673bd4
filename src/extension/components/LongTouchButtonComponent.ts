import { NodeEvent } from "@/engine/Node";
import { RefClass } from "../basecore/ClassUtils";
import { ComponentListener } from "../eventListener/ComponentListener";
import { GameButton } from "../game/GameButton";
import { TimeMgr } from "../time/TimeMgr";
import { BtnEventType } from "./BtnEventType";

export enum LongTouchEventType {
  /** Raised once the button has been held for `DELAY_SECONDS`. */
  OnLongTouchStart = 0,
  /** Raised repeatedly while it's still held. */
  OnTouching = 1,
}

const DELAY_SECONDS = 0.4;
const INTERVAL_SECONDS = 0.1;

/** Raises events while the button on its node is held. */
@RefClass
export class LongTouchButtonComponent extends ComponentListener {
  /** The last touch was a long one. The button still raises its tap afterwards. */
  isLongTouch = false;
  private timer = 0;

  override onEnable(): void {
    this.listen(this.getComponent(GameButton)!, BtnEventType.OnTouchStart, this.onStart);
    // Node events, not the button's: a list that takes over the touch must end it too.
    this.listen(this.node, [NodeEvent.TouchEnd, NodeEvent.TouchCancel], this.stop);
  }

  override onDisable(): void {
    this.stop();
  }

  private onStart(): void {
    this.stop();
    this.isLongTouch = false;
    this.timer = TimeMgr.Ins.callLater(DELAY_SECONDS, () => {
      this.isLongTouch = true;
      this.timer = TimeMgr.Ins.callInterval(INTERVAL_SECONDS, () => this.dispatchEvent(LongTouchEventType.OnTouching));
      this.dispatchEvent(LongTouchEventType.OnLongTouchStart);
    });
  }

  private stop(): void {
    TimeMgr.Ins.remove(this.timer);
    this.timer = 0;
  }
}
