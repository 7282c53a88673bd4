import type { Asset } from "@/engine/assets";
import { RefClass } from "../basecore/ClassUtils";
import { type IPoolInstance, PoolMgr } from "../pool/PoolMgr";

export enum ResourceLoadPriority {
  High,
  Normal,
  Low,
}

export type Loaded = Asset | Asset[];

@RefClass
export class LoadTask implements IPoolInstance {
  id = 0;
  priority = ResourceLoadPriority.Normal;
  load: (() => Promise<Loaded>) | undefined;
  callback: ((error: Error | null, result: Loaded | null) => void) | undefined;
  error: Error | null = null;
  result: Loaded | null = null;

  impl(): void {}

  recover(): void {
    this.load = this.callback = undefined;
    this.error = this.result = null;
  }
}

/** Runs load tasks by priority, some at a time, and hands their results over when `deliver` is called. */
export class ResourceLoader {
  maxRequestCountSimultaneously = 8;
  private readonly tasks = new Map<number, LoadTask>();
  private readonly waiting: LoadTask[] = [];
  private finished: LoadTask[] = [];
  private running = 0;
  private lastId = 0;

  get isBusy(): boolean {
    return this.running > 0;
  }

  /** Queues a task. One that already has its result skips the queue. */
  scheduleNextTask(task: LoadTask): number {
    task.id = ++this.lastId;
    this.tasks.set(task.id, task);
    if (task.result) this.finished.push(task);
    else {
      const successor = this.waiting.findIndex(({ priority }) => priority > task.priority);
      this.waiting.splice(successor < 0 ? this.waiting.length : successor, 0, task);
      this.startTasks();
    }
    return task.id;
  }

  stop(id: number): void {
    const task = this.tasks.get(id);
    if (!task) return;
    this.tasks.delete(id);
    const index = this.waiting.indexOf(task);
    if (index < 0) return;
    this.waiting.splice(index, 1);
    PoolMgr.Ins.recover(task);
  }

  /** Drops the waiting tasks. */
  dispose(): void {
    this.waiting.length = 0;
  }

  deliver(report: (error: unknown) => void): void {
    const { finished } = this;
    this.finished = [];
    for (const task of finished) {
      const { callback, error, result } = task;
      const isStopped = !this.tasks.delete(task.id);
      PoolMgr.Ins.recover(task);
      if (isStopped) continue;
      try {
        callback!(error, result);
      } catch (callbackError) {
        report(callbackError);
      }
    }
  }

  private startTasks(): void {
    while (this.running < this.maxRequestCountSimultaneously && this.waiting.length) void this.run(this.waiting.shift()!);
  }

  private async run(task: LoadTask): Promise<void> {
    this.running++;
    try {
      task.result = await task.load!();
    } catch (error) {
      task.error = error instanceof Error ? error : new Error(String(error));
    }
    this.running--;
    this.finished.push(task);
    this.startTasks();
  }
}
