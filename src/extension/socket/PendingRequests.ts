import { Dictionary } from "../basecore/Dictionary";
import { PoolMgr } from "../pool/PoolMgr";
import { TimeMgr } from "../time/TimeMgr";
import { ProtoCache } from "./ProtoCache";
import { Outcome, SentRequest } from "./SentRequest";

/** The highest request id. The lowest is 1, as 0 marks a push. */
const MAX_SID = 254;
/** How long a reply may take. */
const TIMEOUT_SECONDS = 10;

/** A request that no longer waits, with the arguments for the handler of its reply. */
export interface TakenRequest {
  args: unknown[];
  request: SentRequest;
}

/** The requests that wait for their replies, by request id. */
export class PendingRequests {
  private readonly bySid = new Dictionary<number, ProtoCache>();
  /** Stand-ins for requests that have timed out, in case they are still answered, by request id and message. */
  private readonly late = new Map<string, TakenRequest[]>();
  private lastSid = 0;

  constructor(private readonly onTimeout: (module: number, command: number, request: TakenRequest) => void) {}

  get all(): ProtoCache[] {
    return this.bySid.getValues().getArray();
  }

  /** Returns a free request id, or 0 when all are in use. It avoids those under which a late reply to the same message may come. */
  freeSid(module: number, command: number): number {
    if (this.bySid.length >= MAX_SID) return 0;
    let sid = this.nextSid();
    for (let tries = 0; tries < MAX_SID && this.late.has(lateKey(sid, module, command)); tries++) sid = this.nextSid();
    return sid;
  }

  /** Returns the request with the same message that waits already, unless a newer one has overtaken it. */
  findEqual(module: number, command: number, body: Uint8Array): SentRequest | undefined {
    const isEqual = (other: ProtoCache): boolean =>
      other.module === module && other.command === command && !other.request!.isOvertaken && hasEqualBytes(other.body, body);
    return this.all.find(isEqual)?.request;
  }

  add(sid: number, details: { module: number; command: number; args: unknown[]; request: SentRequest; body: Uint8Array }): void {
    const timer = TimeMgr.Ins.callLater(TIMEOUT_SECONDS, () => this.expire(sid));
    this.bySid.add(sid, Object.assign(PoolMgr.Ins.impl(ProtoCache), details, { timer }));
  }

  /** Removes a request and returns it, or undefined if none waits under the id. */
  take(sid: number): TakenRequest | undefined {
    const pending = this.bySid.remove(sid);
    if (!pending) return undefined;
    const { args, timer, request } = pending;
    TimeMgr.Ins.remove(timer);
    PoolMgr.Ins.recover(pending);
    return { args, request: request! };
  }

  /** Returns the stand-in that a reply answers if its request has already timed out. Each such reply is expected once. */
  takeLate(sid: number, module: number, command: number): TakenRequest | undefined {
    const key = lateKey(sid, module, command);
    const expected = this.late.get(key) ?? [];
    const standIn = expected.shift();
    if (!expected.length) this.late.delete(key);
    return standIn;
  }

  /** Ends all requests as lost. */
  clear(): void {
    const lostRequests = this.bySid.getKeys().map((sid) => this.take(sid)!.request);
    this.late.clear();
    for (const request of lostRequests) request.end(Outcome.Lost);
  }

  private nextSid(): number {
    do {
      this.lastSid = (this.lastSid % MAX_SID) + 1;
    } while (this.bySid.contains(this.lastSid));
    return this.lastSid;
  }

  private expire(sid: number): void {
    const { module, command } = this.bySid.getValue(sid)!;
    const key = lateKey(sid, module, command);
    const expired = this.take(sid)!;
    const { args, request: { message, isOnlyShown } } = expired;
    // Nobody waits for its callbacks any more, unless its reply is only shown.
    const standIn = { args: isOnlyShown ? args : [], request: new SentRequest(message) };
    this.late.set(key, [...(this.late.get(key) ?? []), standIn]);
    this.onTimeout(module, command, expired);
  }
}

const lateKey = (sid: number, module: number, command: number): string => [sid, module, command].join();
const hasEqualBytes = (a: Uint8Array, b: Uint8Array): boolean => a.length === b.length && a.every((byte, i) => byte === b[i]);
