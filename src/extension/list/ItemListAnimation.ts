import type { Node } from "@/engine/Node";
import { type Tween, tween } from "@/engine/Tween";
import { Listener } from "../eventListener/Listener";
import { ViewAnimation } from "../view/animation/ViewAnimation";

/** The argument is the item. */
export enum ItemListAnimationEvents {
  PlayStart = 0,
  PlayEnd = 1,
}

/** Plays the opening animations of a list's items, one group after another. */
export class ItemListAnimation extends Listener {
  /** Seconds from one group to the next. */
  animationInterval = 0.05;
  /** Items per group. */
  oncePlayCount = 1;
  /** Set by the list once its first items have appeared; later ones aren't animated. */
  hasPlayAnimation = false;
  /** Hidden items whose animation has yet to start, with their real opacity. */
  private readonly waiting = new Map<Node, { timer: Tween<Node>; opacity: number }>();
  private readonly playing = new Set<Node>();

  /** Animates an item with the delay of its turn, counted from 0. */
  playInTurn(item: Node, turn: number): void {
    this.play(item, Math.floor(turn / this.oncePlayCount) * this.animationInterval);
  }

  /** Animates an item after a delay in seconds. Until then it's invisible. */
  play(item: Node, delay = 0): void {
    this.finish(item);
    if (!item.getComponent(ViewAnimation)) return;
    if (delay <= 0) return this.start(item);
    const timer = tween(item).delay(delay).call(() => this.start(item));
    this.waiting.set(item, { timer: timer.start(), opacity: item.opacity });
    item.opacity = 0;
  }

  /** Ends an item's animation at once. Returns whether it was waiting or playing. */
  finish(item: Node): boolean {
    const wasWaiting = this.show(item);
    if (!this.playing.delete(item) && !wasWaiting) return false;
    for (const animation of item.getComponents(ViewAnimation)) animation.finish();
    return true;
  }

  private show(item: Node): boolean {
    const waiting = this.waiting.get(item);
    if (!waiting) return false;
    waiting.timer.stop();
    item.opacity = waiting.opacity;
    return this.waiting.delete(item);
  }

  private start(item: Node): void {
    this.show(item);
    this.playing.add(item);
    this.dispatchEvent(ItemListAnimationEvents.PlayStart, item);
    const animations = item.getComponents(ViewAnimation);
    let remaining = animations.length;
    for (const animation of animations) {
      animation.playOpen(() => {
        remaining--;
        if (!remaining && this.playing.delete(item)) this.dispatchEvent(ItemListAnimationEvents.PlayEnd, item);
      });
    }
  }
}
