import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { Listening } from "@/extension/eventListener/Listener";

/** Events of components that need no names of their own. */
export enum ComponentEventHandlerEvent {
  Event1 = 0,
  Event2 = 1,
}

/** Waits, then does something over and over, as long as that answers that there is more to do. */
@RefClass
export class DelayDoWhileComponent extends Listening(BaseComponent) {
  /** Seconds. */
  delay = 0;
  interval = 1;
  private act = (): boolean => false;

  /** Tells of each turn by `Event1`, and of the end by `Event2`. */
  run(act: () => boolean): void {
    this.act = act;
    this.schedule(this.turn, this.interval, Infinity, this.delay);
  }

  private readonly turn = (): void => {
    const goesOn = this.act();
    this.dispatchEvent(ComponentEventHandlerEvent.Event1);
    if (goesOn) return;
    this.unschedule(this.turn);
    this.dispatchEvent(ComponentEventHandlerEvent.Event2);
  };
}
