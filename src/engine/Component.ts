import { BaseLog } from "@/extension/log/BaseLog";
import type { AnyClass } from "@/extension/basecore/ClassUtils";
import { type EventIn, type HandlerOf, type Source, Undo } from "@/extension/basecore/Undo";
import type { Node } from "./Node";
import { type Scheduled, Schedules } from "./schedule";
import { Stage } from "./Stage";

/**
 * A behaviour of a node. Its steps run in this order: `onLoad` once its whole prefab instance stands in the scene and is
 * active, `onEnable` once all of the instance is loaded, `start` before the first frame, `update` and `lateUpdate` every
 * frame, `onDisable`, `onDestroy`.
 */
export abstract class Component extends BaseLog {
  declare node: Node;
  /** Whether `arrange` sets the size of this component's own node. If so, it runs as soon as that size is read. */
  readonly sizesNode: boolean = false;
  #enabled = true;
  #life: "new" | "loaded" | "running" | "gone" = "new";
  #undo: Undo | undefined;

  get enabled(): boolean {
    return this.#enabled;
  }

  set enabled(value: boolean) {
    this.#enabled = value;
    this._startOrStop();
  }

  /** Enabled on an active node. */
  get enabledInHierarchy(): boolean {
    return this.#life === "running";
  }

  get isValid(): boolean {
    return this.#life !== "gone" && !!this.node?.isValid;
  }

  getComponent<T extends Component>(type: AnyClass<T> | string): T | null {
    return this.node.getComponent(type);
  }

  /**
   * Calls back every `interval` seconds (every frame without one) while this component runs; `times` limits the calls,
   * the first one comes after `delay`. Scheduled again, a callback starts anew.
   */
  schedule(callback: Scheduled, interval = 0, times = Infinity, delay = interval): void {
    Schedules.Ins.add(this, callback, interval, times, delay);
  }

  scheduleOnce(callback: Scheduled, delay = 0): void {
    this.schedule(callback, 0, 1, delay);
  }

  unschedule(callback: Scheduled): void {
    Schedules.Ins.remove(this, callback);
  }

  unscheduleAllCallbacks(): void {
    Schedules.Ins.remove(this);
  }

  /** Adds a step that runs at `onDisable`. Call it in `onEnable` or later. */
  undo(step: () => void): void {
    this.undoSteps.add(step);
  }

  /** For `onEnable`: binds a handler of this component to one event or several; it is unbound when the component is disabled. */
  protected listen<S extends Source, E extends EventIn<S>>(source: S, events: E | readonly E[], handler: HandlerOf<S, E>): void {
    this.undoSteps.listen(this, source, events, handler);
  }

  /** Steps that run at `onDisable`. */
  private get undoSteps(): Undo {
    if (this.#life !== "running") throw new Error(`${this.node.name} binds before onEnable; nothing would bind it again after a pause`);
    this.#undo ??= new Undo();
    return this.#undo;
  }

  onLoad?(): void;
  onEnable?(): void;
  start?(): void;
  update?(dt: number): void;
  lateUpdate?(dt: number): void;
  /**
   * Places or sizes nodes, once a frame and after everything else has moved: when the size or the shown children of
   * its node changed, or the size of the parent or a child.
   */
  arrange?(): void;
  onDisable?(): void;
  onDestroy?(): void;

  /** Removes this component from its node. */
  destroy(): void {
    this.node?.removeComponent(this);
  }

  // Called by the node

  _load(): void {
    if (this.#life !== "new" || !this.node?.activeInHierarchy) return;
    this.#life = "loaded";
    if (this.onLoad) Stage.Ins.guard(() => this.onLoad!());
  }

  _startOrStop(): void {
    const shouldRun = this.#enabled && !!this.node?.activeInHierarchy;
    if (shouldRun && this.#life === "loaded") this.startRunning();
    else if (!shouldRun && this.#life === "running") this.stopRunning();
  }

  _end(): void {
    if (this.#life === "running") this.stopRunning();
    const wasLoaded = this.#life === "loaded";
    this.#life = "gone";
    if (wasLoaded && this.onDestroy) Stage.Ins.guard(() => this.onDestroy!());
  }

  private startRunning(): void {
    this.#life = "running";
    Stage.Ins.enter(this);
    if (this.onEnable) Stage.Ins.guard(() => this.onEnable!());
  }

  private stopRunning(): void {
    this.#life = "loaded";
    Stage.Ins.leave(this);
    if (this.onDisable) Stage.Ins.guard(() => this.onDisable!());
    this.#undo?.run();
  }
}

/** Field decorator: `changed` runs after the field took a new value. */
export function watched(proto: { changed(property: string): void }, name: string): void {
  const field = Symbol(name);
  Object.defineProperty(proto, name, {
    get(this: Record<symbol, unknown>) {
      return this[field];
    },
    set(this: { changed(property: string): void } & Record<symbol, unknown>, value: unknown) {
      if (this[field] === value) return;
      this[field] = value;
      this.changed(name);
    },
    configurable: true,
    enumerable: true,
  });
}
