import { ins } from "@/extension/basecore/state";
import type { Component } from "./Component";
import { Phase, Stage } from "./Stage";

export type Scheduled = (dt: number) => void;

interface Entry {
  interval: number;
  left: number;
  /** Seconds since the last call. */
  passed: number;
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
        if (!owner.isValid || !calls.size) this.table.delete(owner);
        else for (const [callback, entry] of [...calls]) if (calls.get(callback) === entry) this.advance(owner, callback, entry, dt);
      }
    });
  }

  add(owner: Component, callback: Scheduled, interval: number, times: number, delay: number): void {
    let calls = this.table.get(owner);
    if (!calls) this.table.set(owner, (calls = new Map()));
    calls.set(callback, { interval, left: delay, passed: 0, times });
  }

  remove(owner: Component, callback?: Scheduled): void {
    if (callback) this.table.get(owner)?.delete(callback);
    else this.table.get(owner)?.clear();
  }

  private advance(owner: Component, callback: Scheduled, entry: Entry, dt: number): void {
    if (!owner.enabledInHierarchy) return;
    entry.left -= dt;
    entry.passed += dt;
    if (entry.left > 1e-9) return;
    const { passed } = entry;
    // A long frame causes one call, not several.
    entry.left = Math.max(entry.left + entry.interval, 0);
    entry.passed = 0;
    if (!--entry.times) this.remove(owner, callback);
    Stage.Ins.guard(() => callback.call(owner, passed));
  }
}
