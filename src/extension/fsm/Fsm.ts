import { RefClass } from "../basecore/ClassUtils";
import { ComponentListener } from "../eventListener/ComponentListener";

/** Raised on entering a state, with the state and the seconds over which its animation blends in, and on leaving one. */
export enum FsmType {
  InState = 0,
  OutState = 1,
}

export interface FsmStatus {
  name: string;
  /** Name of the animation. */
  parasm: string;
  loop?: boolean;
  /** The state may be left before its animation ends. */
  canBreakOff?: boolean;
}

/** A transition: on a trigger, or without one when the animation ends. */
export interface FsmLink {
  from: string;
  to: string;
  tigger?: string;
  mix?: number;
}

/** State machine of an animated model. What plays the animations listens to it and calls `playerOneCallback`. */
@RefClass
export class Fsm extends ComponentListener {
  status: FsmStatus[] = [];
  links: FsmLink[] = [];
  startStatus = "";
  valid = true;
  playing = false;
  private current: FsmStatus | undefined;
  private next: Omit<FsmLink, "from"> | undefined;

  override onEnable(): void {
    this.init();
    this.doNext();
  }

  override onDisable(): void {
    this.clear();
  }

  reset(): void {
    this.valid = true;
    this.init();
  }

  /** Enters a state by trigger or name; if the current animation can't be broken off, at its end. */
  tigger(name: string): void {
    const { current } = this;
    const link = this.links.find(({ from, tigger }) => from === current?.name && tigger === name) ?? { to: name };
    if (!this.find(link.to) || (current?.loop && link.to === current.name)) return;
    this.next = link;
    this.doNext();
  }

  /** To be called whenever the animation has played through. */
  playerOneCallback(): void {
    this.playing = false;
    const { current } = this;
    if (!current?.loop) this.next ??= this.links.find(({ from, tigger }) => from === current?.name && !tigger);
    this.doNext();
  }

  /** Hook for subclasses, called on leaving a state. */
  outStatus(_status: FsmStatus): void {}

  private find(name: string): FsmStatus | undefined {
    return this.status.find((status) => status.name === name);
  }

  private init(): void {
    this.clear();
    this.next = { to: this.startStatus };
  }

  private clear(): void {
    this.current = this.next = undefined;
    this.playing = false;
  }

  private doNext(): void {
    const { current, next } = this;
    const isBusy = this.playing && !current?.loop && !current?.canBreakOff;
    const status = next && this.find(next.to);
    if (!this.valid || isBusy || !status) return;
    this.next = undefined;
    if (current) {
      this.outStatus(current);
      this.dispatchEvent(FsmType.OutState, current);
    }
    this.current = status;
    this.playing = true;
    this.dispatchEvent(FsmType.InState, status, next.mix ?? 0);
  }
}
