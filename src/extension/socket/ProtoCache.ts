import { RefClass } from "../basecore/ClassUtils";
import type { SentRequest } from "./SentRequest";
import type { IPoolInstance } from "../pool/PoolMgr";

/** A request that waits for its reply. */
@RefClass
export class ProtoCache implements IPoolInstance {
  module = 0;
  command = 0;
  args: unknown[] = [];
  request: SentRequest | undefined;
  body = new Uint8Array();
  /** Timer of the request's timeout. */
  timer = 0;

  impl(): void {}

  recover(): void {
    this.args = [];
    this.request = undefined;
    this.timer = 0;
  }
}
