import { BaseLog } from "@/extension/log/BaseLog";
import type { AnyClass } from "@/extension/basecore/ClassUtils";
import type { Node } from "./Node";
import { Stage } from "./Stage";

/**
 * A behaviour of a node. Its steps run in this order: `onLoad` once the whole prefab instance stands and is active,
 * `onEnable`, `start` before the first frame, `update` and `lateUpdate` every frame, `onDisable`, `onDestroy`.
 */
export abstract class Component extends BaseLog {
  declare node: Node;
  /** `start` is behind it. */
  begun = false;
  private on = true;
  private loaded = false;
  private running = false;

  get enabled(): boolean {
    return this.on;
  }

  set enabled(value: boolean) {
    this.on = value;
    this.sync();
  }

  /** Enabled on an active node. */
  get enabledInHierarchy(): boolean {
    return this.running;
  }

  get isValid(): boolean {
    return !!this.node?.isValid;
  }

  getComponent<T extends Component>(type: AnyClass<T> | string): T | null {
    return this.node.getComponent(type);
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

  /** Takes this component off its node for good. */
  destroy(): void {
    this.node?.removeComponent(this);
  }

  /** Runs the steps that the node's state calls for. */
  sync(): void {
    if (!this.node) return;
    const active = this.node.activeInHierarchy;
    if (active && !this.loaded) {
      this.loaded = true;
      this.onLoad?.();
    }
    // onLoad may have switched the component or its node off.
    const run = this.on && this.node.isValid && this.node.activeInHierarchy;
    if (run === this.running) return;
    this.running = run;
    if (run) {
      Stage.Ins.enter(this);
      this.onEnable?.();
    } else {
      Stage.Ins.leave(this);
      this.onDisable?.();
    }
  }

  /** For the node alone. */
  end(): void {
    if (this.running) {
      this.running = false;
      Stage.Ins.leave(this);
      this.onDisable?.();
    }
    if (this.loaded) this.onDestroy?.();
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
