import { ins } from "../basecore/state";

/** A poolable object: `impl` runs when the pool hands it out, `recover` when it comes back. */
export interface IPoolInstance {
  impl(): void;
  recover(): void;
}

/** The shared object pool, with one free list per class. */
export class PoolMgr {
  static get Ins(): PoolMgr {
    return ins(PoolMgr);
  }

  private readonly free = new Map<unknown, IPoolInstance[]>();
  /** All objects on a free list, so that none is added twice. */
  private readonly idle = new WeakSet<IPoolInstance>();

  impl<T extends IPoolInstance>(cls: new () => T): T {
    const instance = (this.free.get(cls)?.pop() as T | undefined) ?? new cls();
    this.idle.delete(instance);
    instance.impl();
    return instance;
  }

  recover(instance: IPoolInstance): void {
    if (this.idle.has(instance)) return;
    this.idle.add(instance);
    instance.recover();
    const freeList = this.free.get(instance.constructor);
    if (freeList) freeList.push(instance);
    else this.free.set(instance.constructor, [instance]);
  }
}
