import { NodeEvent } from "@/engine/Node";
import { RefClass } from "../basecore/ClassUtils";
import { ComponentListener } from "../eventListener/ComponentListener";
import { GameButton } from "../game/GameButton";
import { TimeMgr } from "../time/TimeMgr";
import { BtnEventType } from "./BtnEventType";

export enum LongTouchEventType {
  /** The button has been held for long. */
  OnLongTouchStart = 0,
  /** It still is. */
  OnTouching = 1,
}

const DELAY = 0.4;
const INTERVAL = 0.1;

/** Beside a button: tells again and again while it is held. */
@RefClass
export class LongTouchButtonComponent extends ComponentListener {
  /** The last touch was a long one; its tap comes after that. */
  isLongTouch = false;
  private timer = 0;

  override onEnable(): void {
    this.listen(this.getComponent(GameButton)!, BtnEventType.OnTouchStart, this.onStart);
    // Not the button's own events: a list that takes the touch away ends it too.
    this.listen(this.node, [NodeEvent.TouchEnd, NodeEvent.TouchCancel], this.stop);
  }

  override onDisable(): void {
    this.stop();
  }

  private onStart(): void {
    this.stop();
    this.isLongTouch = false;
    this.timer = TimeMgr.Ins.callLater(DELAY, () => {
      this.isLongTouch = true;
      this.timer = TimeMgr.Ins.callInterval(INTERVAL, () => this.dispatchEvent(LongTouchEventType.OnTouching));
      this.dispatchEvent(LongTouchEventType.OnLongTouchStart);
    });
  }

  private stop(): void {
    TimeMgr.Ins.remove(this.timer);
    this.timer = 0;
  }
}
