import { Dictionary } from "../basecore/Dictionary";
import { PoolMgr } from "../pool/PoolMgr";
import { TimeMgr } from "../time/TimeMgr";
import { ProtoCache } from "./ProtoCache";
import { Outcome, SentRequest } from "./SentRequest";

/** The highest request id. The lowest is 1, as 0 marks a push. */
const MAX_SID = 254;
/** How long a reply, or a connection's opening, may take, if nothing else is said. */
export const TIMEOUT_SECONDS = 10;
/** Whoever makes an equal purchase so long after the last timeout wants another one. */
const FORGOTTEN_SECONDS = 300;

/** A request that no longer waits, with the arguments for the handler of its reply. */
export interface TakenRequest {
  module: number;
  command: number;
  args: unknown[];
  request: SentRequest;
}

/** A request with its encoded message. */
interface EncodedRequest extends TakenRequest {
  body: Uint8Array;
}

/** A request that has timed out, in case it's still answered. */
interface LateRequest extends EncodedRequest {
  /** When it timed out first. */
  expiredAt: number;
  /** When it timed out last. */
  awaitedAt: number;
  /** Whether somebody waits for the reply again. If not, `request` is a stand-in. */
  isAwaited: boolean;
}

/** The requests that wait for their replies, by request id. */
export class PendingRequests {
  private readonly bySid = new Dictionary<number, ProtoCache>();
  /** By request id and message. */
  private readonly late = new Map<string, LateRequest[]>();
  private lastSid = 0;

  constructor(private readonly onTimeout: (expired: TakenRequest, lateSeconds: number) => void) {}

  get all(): (ProtoCache | LateRequest)[] {
    return [...this.bySid.getValues().getArray(), ...this.allLate.filter(({ isAwaited }) => isAwaited)];
  }

  private get allLate(): LateRequest[] {
    return [...this.late.values()].flat();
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
    const isEqual = (other: ProtoCache | LateRequest): boolean =>
      !other.request!.allowsEqual && hasEqualMessage(other, { module, command, body }) && (!args || hasEqualItems(other.args, args));
    return this.all.find(isEqual)?.request;
  }

  /** Has a request wait for the reply to an equal one that has timed out, in place of being sent. Returns false if there is none. */
  awaitLate(again: EncodedRequest): boolean {
    const forgottenAt = TimeMgr.Ins.timestamp - FORGOTTEN_SECONDS;
    const late = this.allLate.find((other) => !other.isAwaited && other.awaitedAt > forgottenAt && hasEqualMessage(other, again));
    if (!late) return false;
    Object.assign(late, again, { isAwaited: true });
    TimeMgr.Ins.callLater(TIMEOUT_SECONDS, () => {
      if (again.request.outcome !== undefined) return;
      const { timestamp } = TimeMgr.Ins;
      Object.assign(late, standInFor(again), { awaitedAt: timestamp, isAwaited: false });
      this.onTimeout(again, timestamp - late.expiredAt);
    });
    return true;
  }

  add(sid: number, details: EncodedRequest, seconds = TIMEOUT_SECONDS): void {
    const timer = TimeMgr.Ins.callLater(seconds, () => this.expire(sid));
    this.bySid.add(sid, Object.assign(PoolMgr.Ins.impl(ProtoCache), details, { timer }));
  }

  /** Removes a request and returns it, or undefined if none waits under the id. */
  take(sid: number): EncodedRequest | undefined {
    const pending = this.bySid.remove(sid);
    if (!pending) return undefined;
    const { module, command, args, timer, request, body } = pending;
    TimeMgr.Ins.remove(timer);
    PoolMgr.Ins.recover(pending);
    return { module, command, args, request: request!, body };
  }

  /** Returns what a reply answers if its request has already timed out. Each such reply is expected once. */
  takeLate(sid: number, module: number, command: number): TakenRequest | undefined {
    const key = lateKey(sid, module, command);
    const expected = this.late.get(key) ?? [];
    const late = expected.shift();
    if (!expected.length) this.late.delete(key);
    return late;
  }

  /** Ends all requests as lost. Returns them, and those that have timed out without an answer. */
  clear(): TakenRequest[] {
    const lost = [...this.allLate, ...this.bySid.getKeys().map((sid) => this.take(sid)!)];
    this.late.clear();
    for (const { request } of lost) request.end(Outcome.Lost);
    return lost;
  }

  private nextSid(): number {
    do {
      this.lastSid = (this.lastSid % MAX_SID) + 1;
    } while (this.bySid.contains(this.lastSid));
    return this.lastSid;
  }

  private expire(sid: number): void {
    const expired = this.take(sid)!;
    const key = lateKey(sid, expired.module, expired.command);
    const { timestamp } = TimeMgr.Ins;
    const late = { ...expired, ...standInFor(expired), expiredAt: timestamp, awaitedAt: timestamp, isAwaited: false };
    this.late.set(key, [...(this.late.get(key) ?? []), late]);
    this.onTimeout(expired, 0);
  }
}

/** Returns what a late reply gets in place of a request that has ended. */
function standInFor({ args, request }: TakenRequest): Pick<TakenRequest, "args" | "request"> {
  const { message, keepsArgs, isRepeatable, isRepeated } = request;
  return { args: keepsArgs ? args : [], request: Object.assign(new SentRequest(message), { isRepeatable, isRepeated }) };
}

const lateKey = (sid: number, module: number, command: number): string => [sid, module, command].join();
const hasEqualItems = (a: ArrayLike<unknown>, b: ArrayLike<unknown>): boolean =>
  a.length === b.length && Array.from(a).every((item, i) => item === b[i]);
const hasEqualMessage = (a: ProtoCache | LateRequest, b: Pick<EncodedRequest, "module" | "command" | "body">): boolean =>
  a.module === b.module && a.command === b.command && hasEqualItems(a.body, b.body);
