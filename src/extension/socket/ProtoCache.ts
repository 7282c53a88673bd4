import { RefClass } from "../basecore/ClassUtils";
import type { IPoolInstance } from "../pool/PoolMgr";

/** A request that waits for its reply. */
@RefClass
export class ProtoCache implements IPoolInstance {
  module = 0;
  command = 0;
  args: unknown[] = [];
  /** The timer that ends the wait. */
  timer = 0;

  impl(): void {}

  recover(): void {
    this.args = [];
    this.timer = 0;
  }
}
