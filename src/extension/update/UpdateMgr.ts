import { type Tween, tween } from "@/engine/Tween";
import { List } from "../basecore/List";
import { ins } from "../basecore/state";
import { BaseLog } from "../log/BaseLog";

export interface IUpdate {
  /** `dt`: seconds since the last frame. */
  onUpdate(dt: number): void;
}

export interface ILateUpdate {
  onLateUpdate(dt: number): void;
}

/** Calls the registered objects once a frame. A handler that throws is logged and doesn't stop the others. */
export class UpdateMgr extends BaseLog {
  static get Ins(): UpdateMgr {
    return ins(UpdateMgr);
  }

  timeScale = 1;
  /** Frames whose late update has run. */
  frameCount = 0;
  private readonly updates = new List<IUpdate>();
  private readonly lateUpdates = new List<ILateUpdate>();
  private running = true;
  private baseScale = 1;
  private timeTween: Tween<UpdateMgr> | undefined;

  /** The base time scale; setting it sets the current one too. */
  get tempScale(): number {
    return this.baseScale;
  }

  set tempScale(value: number) {
    this.baseScale = this.timeScale = value;
  }

  /** However often it's added, a handler runs once a frame. */
  addUpdateHandler(handler: IUpdate): void {
    if (!this.updates.contains(handler)) this.updates.add(handler);
  }

  removeUpdateHandler(handler: IUpdate): void {
    this.updates.remove(handler);
  }

  addLateUpdateHandler(handler: ILateUpdate): void {
    if (!this.lateUpdates.contains(handler)) this.lateUpdates.add(handler);
  }

  removeLateUpdateHandler(handler: ILateUpdate): void {
    this.lateUpdates.remove(handler);
  }

  onUpdate(dt: number): void {
    this.callEach(this.updates, (handler) => handler.onUpdate(dt));
  }

  onLateUpdate(dt: number): void {
    this.frameCount++;
    this.callEach(this.lateUpdates, (handler) => handler.onLateUpdate(dt));
  }

  pause(): void {
    this.running = false;
  }

  resume(): void {
    this.running = true;
  }

  /** Changes the time scale gradually, then restores the base scale. */
  changeTimeScale(seconds: number, scale: number): void {
    this.clearTimeTween(false);
    this.timeTween = tween<UpdateMgr>(this).to(seconds, { timeScale: scale }).call(() => this.timeTweenDoneHandler()).start();
  }

  timeTweenDoneHandler(): void {
    this.timeTween = undefined;
    this.clearTimeTween(true);
  }

  /** Ends a timed change; `restore` sets the base scale again. */
  clearTimeTween(restore: boolean): void {
    this.timeTween?.stop();
    this.timeTween = undefined;
    if (restore) this.timeScale = this.baseScale;
  }

  private callEach<T>(handlers: List<T>, call: (handler: T) => void): void {
    if (!this.running) return;
    for (const handler of handlers.getArray()) {
      // An earlier one may have removed it.
      if (!handlers.contains(handler)) continue;
      try {
        call(handler);
      } catch (error) {
        this.logError(error);
      }
    }
  }
}
