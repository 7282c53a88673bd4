import { ins } from "../basecore/state";

/** A poolable object: `impl` runs when the pool hands it out, `recover` when it comes back. */
export interface IPoolInstance {
  impl(): void;
  recover(): void;
}

/** The shared object pool: one free list a class. */
export class PoolMgr {
  static get Ins(): PoolMgr {
    return ins(PoolMgr);
  }

  private readonly free = new Map<unknown, Set<IPoolInstance>>();

  impl<T extends IPoolInstance>(cls: new () => T): T {
    const list = this.free.get(cls) as Set<T> | undefined;
    const [one = new cls()] = list ?? [];
    list?.delete(one);
    one.impl();
    return one;
  }

  recover(one: IPoolInstance): void {
    let list = this.free.get(one.constructor);
    if (!list) this.free.set(one.constructor, (list = new Set()));
    if (list.has(one)) return;
    one.recover();
    list.add(one);
  }
}
