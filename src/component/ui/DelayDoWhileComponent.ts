import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { Listening } from "@/extension/eventListener/Listener";

/** Generic events of simple components. */
export enum ComponentEventHandlerEvent {
  Event1 = 0,
  Event2 = 1,
}

/** Waits, then repeats an action until it returns false. */
@RefClass
export class DelayDoWhileComponent extends Listening(BaseComponent) {
  /** Seconds. */
  delay = 0;
  interval = 1;
  private act = (): boolean => false;

  /** Sends `Event1` after each call, and `Event2` after the last one. */
  run(act: () => boolean): void {
    this.act = act;
    this.schedule(this.runStep, this.interval, Infinity, this.delay);
  }

  private readonly runStep = (): void => {
    const goesOn = this.act();
    this.dispatchEvent(ComponentEventHandlerEvent.Event1);
    if (goesOn) return;
    this.unschedule(this.runStep);
    this.dispatchEvent(ComponentEventHandlerEvent.Event2);
  };
}
