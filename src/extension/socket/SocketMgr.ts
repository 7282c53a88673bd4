import { type Socket, sockets } from "@/platform/sockets";
import { RefClass } from "../basecore/ClassUtils";
import { Dictionary } from "../basecore/Dictionary";
import { List } from "../basecore/List";
import { ins } from "../basecore/state";
import { Listener } from "../eventListener/Listener";
import { PoolMgr } from "../pool/PoolMgr";
import { TimeMgr } from "../time/TimeMgr";
import { QuickLZ } from "../zlib/QuickLZ";
import { SentRequest, Outcome } from "./SentRequest";
import { BufferUtils } from "./BufferUtils";
import type { MessageClass } from "./fields";
import { FrameReader, writeFrame } from "./Frame";
import { ProtoCache } from "./ProtoCache";
import { type ProtoHandler, ProtoInfo } from "./ProtoInfo";
import type { IErrorParser } from "./roles";
import { SocketErrorMsgType } from "./SocketErrorMsgType";
import { SocketEventType } from "./SocketEventType";

const MAX_SID = 254;
/** Seconds that a reply, or the opening of the connection, may take. */
const TIMEOUT_SECONDS = 10;

/** A connection that is open or opening. */
interface Link {
  socket?: Socket;
  open: boolean;
  /** Frames sent before it was open. */
  readonly unsentFrames: Uint8Array[];
  readonly reader: FrameReader;
}

/** A message held back during the login. */
interface ProtoReceiveCache {
  info: ProtoInfo;
  message: { isDelay?: boolean };
  args: unknown[];
}

/** The caller's side of a request that waits for its reply. */
interface Waiting {
  args: unknown[];
  request: SentRequest;
}

const messageKey = (module: number, command: number): number => (module << 8) | command;

/** The one message connection: to the login server, then to the game server. */
@RefClass
export class SocketMgr extends Listener {
  static readonly MAX_MESSAGE_TIMEOUT_COUNT = 5;

  static get Ins(): SocketMgr {
    return ins(SocketMgr);
  }

  /** While set, `connect` opens nothing. */
  blockConnect = false;

  private readonly protos = new Map<number, ProtoInfo>();
  private readonly _moduleDic = new Dictionary<number, string>();
  private readonly _cacheStore = new Dictionary<number, ProtoCache>();
  private readonly _responseHookStore = new List<ProtoReceiveCache>();
  private readonly _ignoreHook = new Dictionary<number, number[]>();
  /** Number of replies that may still come late, by request id and message. */
  private readonly lateReplies = new Map<number, number>();
  private _errorParser: IErrorParser | undefined;
  private _sid = 0;
  private _isHookMsg = false;
  private _isAlreadyApplied = false;
  /** An unreadable reply has already caused a reconnection. */
  private hasReconnected = false;
  /** How often the login data has arrived. */
  loginCount = 0;
  private _address = "";
  private link: Link | undefined;
  /** Requests timed out since the last frame arrived. */
  private timeouts = 0;

  // Registry

  registerModuleName(module: number, name: string): void {
    this._moduleDic.add(module, name);
  }

  register(
    module: number,
    command: number,
    name: string,
    cls: MessageClass,
    response?: ProtoHandler,
    receiveErr = false,
  ): void {
    const registered = this.getProtoInfo(module, command);
    if (registered) throw new Error(`${name} and ${registered.name} are both message ${command} of module ${module}`);
    this.protos.set(messageKey(module, command), new ProtoInfo(module, command, name, cls, response, receiveErr));
  }

  getProtoInfo(module: number, command: number): ProtoInfo | undefined {
    return this.protos.get(messageKey(module, command));
  }

  getModuleName(module: number): string {
    return this._moduleDic.getValue(module) ?? String(module);
  }

  getCmdName(module: number, command: number): string {
    return this.getProtoInfo(module, command)?.name ?? String(command);
  }

  setErrorParser(parser: IErrorParser): void {
    this._errorParser = parser;
  }

  showError(module: number, command: number, code: number): void {
    this._errorParser?.error(module, command, code);
  }

  // Connection

  /** Whether the connection is open or opening. */
  get isConnecting(): boolean {
    return !!this.link;
  }

  /** Opens a connection in place of the current one, by default to the last address. */
  connect(address = this._address): void {
    this.dropConnection();
    this._address = address;
    if (this.blockConnect || !address) return;
    const link: Link = { open: false, unsentFrames: [], reader: new FrameReader() };
    this.link = link;
    // Sockets may report events after they are replaced: only the current link's count.
    const isCurrent = () => this.link === link;
    this.timeouts = 0;
    TimeMgr.Ins.callLater(TIMEOUT_SECONDS, () => {
      if (isCurrent() && !link.open) this.onErrorHandler({ type: "timeout" });
    });
    try {
      link.socket = sockets.open(address, {
        open: () => isCurrent() && this.onOpen(link),
        message: (bytes) => isCurrent() && this.onMessage(link, bytes),
        close: (code, reason) => isCurrent() && this.onCloseHandler({ code, reason }),
        error: (type) => isCurrent() && this.onErrorHandler({ type }),
      });
    } catch (error) {
      this.onErrorHandler({ type: String(error) });
    }
  }

  close(): void {
    // Not left to the socket: a browser may report the close late or never.
    if (this.link) this.onCloseHandler({ code: 1000, reason: "" });
  }

  onCloseHandler(event: { code: number; reason: string }): void {
    this.log(`${this._address} Is Close!`);
    this.dropConnection();
    this.dispatchEvent(SocketEventType.Close);
    const detail = `code: ${event.code} reson: ${event.reason} link:${this._address}`;
    this.dispatchEvent(SocketEventType.ErrorMsg, SocketErrorMsgType.SocketLinkError, "socket close", detail);
  }

  onErrorHandler(event?: { type: string }): void {
    this.close();
    this.log(`${this._address} Is Error And Close!`);
    this.dispatchEvent(SocketEventType.ConnectFail);
    const detail = `link:${this._address} event:${event?.type ?? ""}`;
    this.dispatchEvent(SocketEventType.ErrorMsg, SocketErrorMsgType.SocketLinkError, "socket error", detail);
  }

  testClose(): void {
    this.onErrorHandler();
  }

  dispose(): void {
    this.dropConnection();
  }

  /** Closes the connection and drops its requests and held messages. */
  private dropConnection(): void {
    const { link } = this;
    this.link = undefined;
    link?.socket?.close();
    this.clearMessageCache();
    this._responseHookStore.clear();
  }

  private onOpen(link: Link): void {
    link.open = true;
    // The listeners log in first; frames sent earlier follow.
    this.dispatchEvent(SocketEventType.Connect);
    if (this.link !== link) return;
    for (const frame of link.unsentFrames) link.socket!.send(frame);
  }

  private onMessage(link: Link, bytes: Uint8Array): void {
    this.timeouts = 0;
    this.guard("frames", () => {
      for (const { sid, module, command, compressed, body } of link.reader.read(bytes)) {
        this.guard("frame", () => this.parserS2C(body.length, sid, module, command, compressed, body));
        // A handler may have closed the connection.
        if (this.link !== link) return;
      }
    });
  }

  /** An error in one message mustn't stop the following ones. */
  private guard(name: string, step: () => void): void {
    try {
      step();
    } catch (error) {
      this.logError(name, error);
    }
  }

  // Requests

  /** Returns the next free request id, or 0 when all are in use. */
  getssid(): number {
    if (this._cacheStore.length >= MAX_SID) {
      const detail = "发生严重错误，没有可用的ssid，检查消息缓存机制或消息并发数量！";
      this.dispatchEvent(SocketEventType.ErrorMsg, SocketErrorMsgType.SocketSidError, "no socket sid", detail);
      this.logError(detail);
      return 0;
    }
    do {
      this._sid = (this._sid + 1) % (MAX_SID + 1) || 1;
    } while (this._cacheStore.contains(this._sid));
    return this._sid;
  }

  /** Sends a request; `args` are passed to the handler of its reply. */
  send(module: number, command: number, message?: object | null, args: unknown[] = []): SentRequest {
    const info = this.getProtoInfo(module, command);
    if (!info) throw new Error(`module ${module} has no message ${command}`);
    const request = new SentRequest();
    if (!this.link) {
      this.logWarning(`not connected, ${this.getModuleName(module)} ${info.name} is not sent`);
      request.end(Outcome.Lost);
      return request;
    }
    const body = BufferUtils.encode(info.classInfo, message);
    const equalRequest = this.changesBelongings(module, command + 1) && this.findEqualRequest(module, command, body);
    if (equalRequest) return equalRequest;
    const sid = this.nextFreeSid(module, command);
    if (!sid) {
      request.end(Outcome.Lost);
      return request;
    }
    const timer = TimeMgr.Ins.callLater(TIMEOUT_SECONDS, () => this.onTimeout(sid));
    const cache = Object.assign(PoolMgr.Ins.impl(ProtoCache), { module, command, args, request, body, timer });
    this._cacheStore.add(sid, cache);
    const frame = writeFrame({ sid, module, command, compressed: false, body });
    if (this.link.open) this.link.socket!.send(frame);
    else this.link.unsentFrames.push(frame);
    return request;
  }

  /** Requests under way that have a reply message. */
  get pendingRequests(): SentRequest[] {
    const waiting = this._cacheStore.getValues().getArray();
    return waiting.filter(({ module, command }) => this.getProtoInfo(module, command + 1)).map(({ request }) => request!);
  }

  /** Whether a reply can change the player's belongings: an equal request then isn't sent again while one waits. */
  private changesBelongings(module: number, reply: number): boolean {
    const fields = this.getProtoInfo(module, reply)?.cls.fields ?? {};
    return "clientCost" in fields || "clientReward" in fields;
  }

  private findEqualRequest(module: number, command: number, body: Uint8Array): SentRequest | undefined {
    for (const waiting of this._cacheStore.getValues().getArray()) {
      if (waiting.module !== module || waiting.command !== command || waiting.request!.isOvertaken) continue;
      const hasEqualBody = waiting.body.length === body.length && waiting.body.every((byte, i) => byte === body[i]);
      if (hasEqualBody) return waiting.request;
    }
    return undefined;
  }

  clearMessageCache(): void {
    const lostRequests = this._cacheStore.getKeys().map((sid) => this.removeRequest(sid)!.request);
    this.lateReplies.clear();
    for (const request of lostRequests) request.end(Outcome.Lost);
  }

  /** Returns a request id for which no late reply to the same request can come, if there is one. */
  private nextFreeSid(module: number, command: number): number {
    let sid = this.getssid();
    for (let tries = 0; tries < MAX_SID; tries++) {
      if (!sid || !this.lateReplies.has(lateReplyKey(sid, module, command))) break;
      sid = this.getssid();
    }
    return sid;
  }

  /** Removes a waiting request; returns undefined if none has the id. */
  private removeRequest(sid: number): Waiting | undefined {
    const cache = this._cacheStore.remove(sid);
    if (!cache) return undefined;
    const { args, timer, request } = cache;
    TimeMgr.Ins.remove(timer);
    PoolMgr.Ins.recover(cache);
    return { args, request: request! };
  }

  private onTimeout(sid: number): void {
    const { module, command } = this._cacheStore.getValue(sid)!;
    const key = lateReplyKey(sid, module, command);
    this.lateReplies.set(key, (this.lateReplies.get(key) ?? 0) + 1);
    const { args, request } = this.removeRequest(sid)!;
    this.logWarning(`no reply to ${this.getModuleName(module)} ${this.getCmdName(module, command)}`);
    this.timeouts++;
    const isDead = this.timeouts >= SocketMgr.MAX_MESSAGE_TIMEOUT_COUNT;
    const { link } = this;
    this.dispatchEvent(SocketEventType.MsgTimeout, module, command, args);
    request.end(Outcome.Timeout);
    // A listener may have reconnected already.
    if (isDead && link && this.link === link) this.onErrorHandler({ type: "timeout" });
  }

  /** Returns the request that a frame answers: one without args after a timeout, undefined if it was answered before. */
  private takeRequest(sid: number, module: number, command: number): Waiting | undefined {
    const key = lateReplyKey(sid, module, command - 1);
    const lateCount = this.lateReplies.get(key);
    if (lateCount === 1) this.lateReplies.delete(key);
    else if (lateCount) this.lateReplies.set(key, lateCount - 1);
    const waiting = lateCount ? undefined : this.removeRequest(sid);
    if (waiting) return waiting;
    const text = `no socket cache: ${sid}`;
    const detail = `sid:${sid} module:${module} cmd:${command} link:${this._address}`;
    this.logWarning(text, detail);
    this.dispatchEvent(SocketEventType.ErrorMsg, SocketErrorMsgType.SocketSidError, text, detail);
    if (!lateCount) return undefined;
    return { args: [], request: new SentRequest().whenEnded(() => this.dispatchEvent(SocketEventType.LateReply)) };
  }

  // Replies and pushes

  parserS2C(size: number, sid: number, module: number, command: number, compressed: boolean, body: Uint8Array): void {
    const waiting = sid ? this.takeRequest(sid, module, command) : { args: [], request: new SentRequest() };
    if (!waiting) return;
    const { args, request } = waiting;
    const info = this.getProtoInfo(module, command);
    const names = `【module:${this.getModuleName(module)}】 【cmd:${this.getCmdName(module, command)}】`;
    let message: { err?: number; isDelay?: boolean };
    try {
      if (!info) throw new Error("no such message");
      message = BufferUtils.decode(info.classInfo, compressed && body.length ? QuickLZ.decompress(body) : body);
    } catch (error) {
      const fault = info ? "协议解析发生错误" : "接收到消息返回，但没有找到对应的解析器";
      this.logError(`${fault} 【size:, ${size}】 ${names}`, error);
      // An unreadable reply counts as a timeout.
      if (sid) this.dispatchEvent(SocketEventType.MsgTimeout, module, command - 1, args);
      request.end(Outcome.Timeout);
      // The reply may have changed the player's belongings: reconnecting loads them again, but only once.
      if (sid && this.loginCount && !this.hasReconnected) {
        this.hasReconnected = true;
        this.onErrorHandler({ type: "unreadable reply" });
      }
      return;
    }
    this.log(`协议解析 【module: ${this.getModuleName(module)}, cmd: ${info.name}, size: ${size}】, ssid: ${sid}`, message);
    const isRefused = message.err! > 0;
    if (isRefused && !info.receiveErr) this.showError(module, command, message.err!);
    else if (info.response) {
      const isHeldBack = this._isHookMsg && !this._ignoreHook.getValue(module)?.includes(command);
      if (isHeldBack) this._responseHookStore.add({ info, message, args });
      else this.deliver({ info, message, args });
    }
    request.end(isRefused ? Outcome.Refused : Outcome.Reply);
  }

  private deliver({ info, message, args }: ProtoReceiveCache): void {
    this.guard(`${this.getModuleName(info.module)} ${info.name}`, () => info.response!(message, args));
  }

  /** Set during the login: replies and pushes are held back, then handled in the order of their arrival. */
  get isHookMsg(): boolean {
    return this._isHookMsg;
  }

  set isHookMsg(value: boolean) {
    const heldMessages = this._isHookMsg && !value ? this._responseHookStore.getArray() : [];
    this._isHookMsg = value;
    if (heldMessages.length) this._responseHookStore.clear();
    for (const held of heldMessages) {
      this._isAlreadyApplied = !!held.message.isDelay;
      this.deliver(held);
    }
    this._isAlreadyApplied = false;
  }

  /** To be called when the login data has arrived: it already contains the changes of all messages held so far. */
  markHeldAsApplied(): void {
    this.loginCount++;
    for (const { message } of this._responseHookStore.getArray()) message.isDelay = true;
  }

  /** Set while handling a message whose changes the login data contains: show them, but don't apply them again. */
  get isAlreadyApplied(): boolean {
    return this._isAlreadyApplied;
  }

  /** Exempts a message from being held back during the login. */
  setIgnoreHook(module: number, command: number): void {
    if (!this._ignoreHook.contains(module)) this._ignoreHook.add(module, []);
    this._ignoreHook.getValue(module)!.push(command);
  }
}

const lateReplyKey = (sid: number, module: number, command: number): number => (sid << 16) | messageKey(module, command);
