import { RefClass } from "@/extension/basecore/ClassUtils";
import { Component } from "@/engine/Component";
import { Widget } from "@/engine/components/Widget";
import type { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { TouchDispatcher } from "@/engine/Touch";
import { type Tween, tween } from "@/engine/Tween";
import { EaseType, EaseUtils } from "./EaseUtils";

const CLOSE_SECONDS = 0.15;

type Values = { scaleX?: number; scaleY?: number; opacity?: number; x?: number; y?: number };

/** Moves its node in when its screen opens (or its list shows the cell), and out when asked to. */
export abstract class ViewAnimation extends Component {
  openEase = EaseType.OutBack;
  openDuration = 0.25;
  openDelay = 0;
  closeEase = EaseType.InSine;
  playCloseAnimation = false;
  /** Played when the screen opens and closes; otherwise the node's owner plays it. */
  effectByView = true;
  /** Final values of a running animation. */
  private finalValues: Values | undefined;
  private running: Tween<Node> | undefined;
  private onOpened: (() => void) | undefined;

  /** Returns the start values, given the node at rest. */
  protected abstract from(): Values;
  /** The node's values at rest, where the movement ends. */
  protected abstract to(): Values;

  playOpen(done?: () => void): void {
    this.finalValues ??= this.to();
    this.running?.stop();
    this.onOpened = done;
    Object.assign(this.node, this.from());
    this.running = tween(this.node)
      .delay(this.openDelay)
      .to(this.openDuration, this.finalValues, EaseUtils.GetEaseData(this.openEase))
      .call(this.onArrived)
      .start();
    TouchDispatcher.Ins.entryAnimations.add(this.jumpToPlace);
  }

  private readonly onArrived = (): void => {
    const { onOpened } = this;
    this.finish();
    onOpened?.();
  };

  /** On a touch, the node jumps to its place. `onOpened` still waits, as the tap may be meant for what was there before. */
  private readonly jumpToPlace = (): void => {
    TouchDispatcher.Ins.entryAnimations.delete(this.jumpToPlace);
    this.running?.stop();
    Object.assign(this.node, this.finalValues);
    this.running = tween(this.node).delay(this.openDuration).call(this.onArrived).start();
  };

  override onDestroy(): void {
    TouchDispatcher.Ins.entryAnimations.delete(this.jumpToPlace);
  }

  /** Ends a movement at once, with the node at rest. */
  finish(): void {
    TouchDispatcher.Ins.entryAnimations.delete(this.jumpToPlace);
    this.running?.stop();
    Object.assign(this.node, this.finalValues);
    this.finalValues = this.running = this.onOpened = undefined;
  }

  playClose(done?: () => void): void {
    if (!this.playCloseAnimation) {
      this.finish();
      return done?.();
    }
    // A node that is still moving in turns back from where it is.
    TouchDispatcher.Ins.entryAnimations.delete(this.jumpToPlace);
    this.running?.stop();
    this.finalValues ??= this.to();
    this.running = tween(this.node)
      .to(CLOSE_SECONDS, this.from(), EaseUtils.GetEaseData(this.closeEase))
      .call(() => {
        this.finish();
        done?.();
      })
      .start();
  }
}

@RefClass
export class UIAnimationScale extends ViewAnimation {
  fromScale = 0.6;

  protected from(): Values {
    return { scaleX: this.fromScale, scaleY: this.fromScale };
  }

  protected to(): Values {
    return { scaleX: this.node.scaleX, scaleY: this.node.scaleY };
  }
}

@RefClass
export class UIAnimationAlpha extends ViewAnimation {
  override openEase = EaseType.Linear;
  toAlpha = 255;

  protected from(): Values {
    return { opacity: 0 };
  }

  protected to(): Values {
    return { opacity: this.toAlpha };
  }
}

@RefClass
export class UIAnimationMove extends ViewAnimation {
  override openEase = EaseType.OutCubic;
  fromOffset = { x: 0, y: -100 };
  private home = { x: 0, y: 0 };

  protected from(): Values {
    return { x: this.home.x + this.fromOffset.x, y: this.home.y + this.fromOffset.y };
  }

  protected to(): Values {
    // The layout of a new screen isn't done yet.
    Stage.Ins.arrangeAll();
    this.home = { x: this.node.x, y: this.node.y };
    this.pin(false);
    return this.home;
  }

  override finish(): void {
    super.finish();
    this.pin(true);
  }

  /** A pinned node would be put back to its place whenever anything in it changes its size. */
  private pin(isPinned: boolean): void {
    const widget = this.node.getComponent(Widget);
    if (widget) widget.enabled = isPinned;
  }
}
