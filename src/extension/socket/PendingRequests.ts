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
  module: number;
  command: number;
  args: unknown[];
  request: SentRequest;
}

/** The requests that wait for their replies, by request id. */
export class PendingRequests {
  private readonly bySid = new Dictionary<number, ProtoCache>();
  /** Stand-ins for requests that have timed out, in case they are still answered, by request id and message. */
  private readonly late = new Map<string, TakenRequest[]>();
  private lastSid = 0;

  constructor(private readonly onTimeout: (expired: TakenRequest) => void) {}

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

  /** Returns the request with the same message, and `args` if given, that waits already, unless it allows an equal one. */
  findEqual(module: number, command: number, body: Uint8Array, args?: unknown[]): SentRequest | undefined {
    const isEqual = (other: ProtoCache): boolean =>
      other.module === module && other.command === command && !other.request!.allowsEqual && hasEqualItems(other.body, body) &&
      (!args || hasEqualItems(other.args, args));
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
    const { module, command, args, timer, request } = pending;
    TimeMgr.Ins.remove(timer);
    PoolMgr.Ins.recover(pending);
    return { module, command, args, request: request! };
  }

  /** Returns the stand-in that a reply answers if its request has already timed out. Each such reply is expected once. */
  takeLate(sid: number, module: number, command: number): TakenRequest | undefined {
    const key = lateKey(sid, module, command);
    const expected = this.late.get(key) ?? [];
    const standIn = expected.shift();
    if (!expected.length) this.late.delete(key);
    return standIn;
  }

  /** Ends all requests as lost. Returns them, and those that have timed out without an answer. */
  clear(): TakenRequest[] {
    const unanswered = [...this.late.values()].flat();
    const lost = this.bySid.getKeys().map((sid) => this.take(sid)!);
    this.late.clear();
    for (const { request } of lost) request.end(Outcome.Lost);
    return [...unanswered, ...lost];
  }

  private nextSid(): number {
    do {
      this.lastSid = (this.lastSid % MAX_SID) + 1;
    } while (this.bySid.contains(this.lastSid));
    return this.lastSid;
  }

  private expire(sid: number): void {
    const expired = this.take(sid)!;
    const { module, command, args, request: { message, keepsArgs, isRepeatable, isRepeated } } = expired;
    const key = lateKey(sid, module, command);
    const request = Object.assign(new SentRequest(message), { isRepeatable, isRepeated });
    this.late.set(key, [...(this.late.get(key) ?? []), { module, command, args: keepsArgs ? args : [], request }]);
    this.onTimeout(expired);
  }
}

const lateKey = (sid: number, module: number, command: number): string => [sid, module, command].join();
const hasEqualItems = (a: ArrayLike<unknown>, b: ArrayLike<unknown>): boolean =>
  a.length === b.length && Array.from(a).every((item, i) => item === b[i]);
