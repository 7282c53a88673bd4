import { ins } from "@/extension/basecore/state";
import type { Component } from "./Component";
import { Phase, Stage } from "./Stage";

export type Scheduled = (dt: number) => void;

interface Entry {
  interval: number;
  /** Seconds until the next call, and since the last one. */
  remaining: number;
  passed: number;
  /** Calls that are still to come. */
  times: number;
}

/** Timed calls of components. They pause with their component and end with it. */
export class Schedules {
  static get Ins(): Schedules {
    return ins(Schedules);
  }

  private readonly table = new Map<Component, Map<Scheduled, Entry>>();

  constructor() {
    Stage.Ins.on(Phase.Schedule, (dt) => {
      // Copies, as calls may schedule and cancel others.
      for (const [owner, calls] of [...this.table]) {
        if (!owner.isValid || !calls.size) {
          this.table.delete(owner);
          continue;
        }
        for (const [callback, entry] of [...calls]) {
          if (calls.get(callback) === entry) this.advance(owner, callback, entry, dt);
        }
      }
    });
  }

  add(owner: Component, callback: Scheduled, interval: number, times: number, delay: number): void {
    let calls = this.table.get(owner);
    if (!calls) {
      calls = new Map();
      this.table.set(owner, calls);
    }
    calls.set(callback, { interval, remaining: delay, passed: 0, times });
  }

  remove(owner: Component, callback?: Scheduled): void {
    if (callback) this.table.get(owner)?.delete(callback);
    else this.table.get(owner)?.clear();
  }

  private advance(owner: Component, callback: Scheduled, entry: Entry, dt: number): void {
    if (!owner.enabledInHierarchy) return;
    entry.remaining -= dt;
    entry.passed += dt;
    if (entry.remaining > 1e-9) return;
    const { passed } = entry;
    // A long frame causes one call, not several.
    entry.remaining = Math.max(entry.remaining + entry.interval, 0);
    entry.passed = 0;
    entry.times--;
    if (!entry.times) this.remove(owner, callback);
    Stage.Ins.guard(() => callback.call(owner, passed));
  }
}
