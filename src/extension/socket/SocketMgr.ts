import { type Socket, sockets } from "@/platform/sockets";
import { RefClass } from "../basecore/ClassUtils";
import { Dictionary } from "../basecore/Dictionary";
import { List } from "../basecore/List";
import { ins } from "../basecore/state";
import { Listener } from "../eventListener/Listener";
import { PoolMgr } from "../pool/PoolMgr";
import { TimeMgr } from "../time/TimeMgr";
import { QuickLZ } from "../zlib/QuickLZ";
import { BufferUtils } from "./BufferUtils";
import { readFrames, writeFrame } from "./Frame";
import { ProtoCache } from "./ProtoCache";
import { type ProtoHandler, ProtoInfo } from "./ProtoInfo";
import type { DescriptorFactory, IC2S, IErrorParser, IS2C } from "./roles";
import { SocketErrorMsgType } from "./SocketErrorMsgType";
import { SocketEventType } from "./SocketEventType";

const MAX_SID = 254;
/** Seconds that a reply, or the opening of the connection, may take. */
const TIMEOUT = 10;

/** A connection that is open or opening. */
interface Link {
  socket?: Socket;
  open: boolean;
  /** Frames sent before it was open. */
  readonly early: Uint8Array[];
}

/** A delivery kept back by the login hold. */
interface ProtoReceiveCache {
  info: ProtoInfo;
  message: { isDelay?: boolean };
  args: unknown[];
}

const pair = (module: number, command: number): number => (module << 8) | command;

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
  /** How many replies may still come late, by request id and request. */
  private readonly overdue = new Map<number, number>();
  private _errorParser: IErrorParser | undefined;
  private _sid = 0;
  private _isHookMsg = false;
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
    cls: IC2S | IS2C,
    descriptor?: DescriptorFactory,
    response?: ProtoHandler,
    once = false,
    receiveErr = false,
  ): void {
    const taken = this.getProtoInfo(module, command);
    if (taken) throw new Error(`${name} and ${taken.name} are both message ${command} of module ${module}`);
    this.protos.set(pair(module, command), new ProtoInfo(module, command, name, cls, descriptor, response, once, receiveErr));
  }

  getProtoInfo(module: number, command: number): ProtoInfo | undefined {
    return this.protos.get(pair(module, command));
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

  /** Open or opening. */
  get isConnecting(): boolean {
    return !!this.link;
  }

  /** Opens the connection to an address, or again to the last one, in place of the one that stands. */
  connect(address = this._address): void {
    this.drop();
    this._address = address;
    if (this.blockConnect || !address) return;
    const link: Link = (this.link = { open: false, early: [] });
    // A socket reports late: only the current one is heard.
    const current = () => this.link === link;
    this.timeouts = 0;
    TimeMgr.Ins.callLater(TIMEOUT, () => current() && !link.open && this.onErrorHandler({ type: "timeout" }));
    try {
      link.socket = sockets.open(address, {
        open: () => current() && this.onOpen(link),
        message: (bytes) => current() && this.onMessage(link, bytes),
        close: (code, reason) => current() && this.onCloseHandler({ code, reason }),
        error: (type) => current() && this.onErrorHandler({ type }),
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
    this.drop();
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
    this.drop();
  }

  /** Nothing asked or held on a connection outlives it. */
  private drop(): void {
    const { link } = this;
    this.link = undefined;
    link?.socket?.close();
    this.clearMessageCache();
    this._responseHookStore.clear();
  }

  private onOpen(link: Link): void {
    link.open = true;
    // The listeners log in; what was asked before follows.
    this.dispatchEvent(SocketEventType.Connect);
    if (this.link === link) for (const frame of link.early) link.socket!.send(frame);
  }

  private onMessage(link: Link, bytes: Uint8Array): void {
    this.timeouts = 0;
    this.guard("frames", () => {
      for (const { sid, module, command, compressed, body } of readFrames(bytes)) {
        // A handler may have closed the connection.
        if (this.link !== link) return;
        this.guard("frame", () => this.parserS2C(body.length, sid, module, command, compressed, body));
      }
    });
  }

  /** One message's fault must not cost those behind it. */
  private guard(name: string, step: () => void): void {
    try {
      step();
    } catch (error) {
      this.logError(name, error);
    }
  }

  // Requests

  /** The next free request id; 0 when all of them wait. */
  getssid(): number {
    if (this._cacheStore.length >= MAX_SID) {
      const detail = "发生严重错误，没有可用的ssid，检查消息缓存机制或消息并发数量！";
      this.dispatchEvent(SocketEventType.ErrorMsg, SocketErrorMsgType.SocketSidError, "no socket sid", detail);
      this.logError(detail);
      return 0;
    }
    do this._sid = (this._sid + 1) % 255 || 1;
    while (this._cacheStore.contains(this._sid));
    return this._sid;
  }

  /** Sends a request; `args` come back to the handler of its reply. */
  send(module: number, command: number, message?: object | null, args: unknown[] = []): void {
    const info = this.getProtoInfo(module, command);
    if (!info) throw new Error(`module ${module} has no message ${command}`);
    if (!this.link) return this.logWarning(`not connected, ${this.getModuleName(module)} ${info.name} is not sent`);
    const sid = this.freeSid(module, command);
    if (!sid) return;
    const body = BufferUtils.encode(info.classInfo, message);
    const cache = PoolMgr.Ins.impl(ProtoCache);
    Object.assign(cache, { module, command, args, timer: TimeMgr.Ins.callLater(TIMEOUT, () => this.onTimeout(sid)) });
    this._cacheStore.add(sid, cache);
    const frame = writeFrame({ sid, module, command, compressed: false, body });
    if (this.link.open) this.link.socket!.send(frame);
    else this.link.early.push(frame);
  }

  clearMessageCache(): void {
    for (const sid of this._cacheStore.getKeys()) this.release(sid);
    this.overdue.clear();
  }

  /** An id under which no late reply to the same request can still come, if there is one. */
  private freeSid(module: number, command: number): number {
    let sid = this.getssid();
    for (let i = 0; i < MAX_SID && sid && this.overdue.has(overdueKey(sid, module, command)); i++) sid = this.getssid();
    return sid;
  }

  /** Ends a wait and gives the request's args; none when nothing waits under the id. */
  private release(sid: number): unknown[] | undefined {
    const cache = this._cacheStore.remove(sid);
    if (!cache) return undefined;
    const { args, timer } = cache;
    TimeMgr.Ins.remove(timer);
    PoolMgr.Ins.recover(cache);
    return args;
  }

  private onTimeout(sid: number): void {
    const { module, command } = this._cacheStore.getValue(sid)!;
    const key = overdueKey(sid, module, command);
    this.overdue.set(key, (this.overdue.get(key) ?? 0) + 1);
    const args = this.release(sid);
    this.logWarning(`no reply to ${this.getModuleName(module)} ${this.getCmdName(module, command)}`);
    const dead = ++this.timeouts >= SocketMgr.MAX_MESSAGE_TIMEOUT_COUNT;
    this.dispatchEvent(SocketEventType.MsgTimeout, module, command, args);
    if (dead && this.link) this.onErrorHandler({ type: "timeout" });
  }

  /** The args of the request that a frame answers. A reply that comes after its time-out has none. */
  private takeArgs(sid: number, module: number, command: number): unknown[] {
    if (!sid) return [];
    const key = overdueKey(sid, module, command - 1);
    const late = this.overdue.get(key);
    if (late === 1) this.overdue.delete(key);
    else if (late) this.overdue.set(key, late - 1);
    const args = late ? undefined : this.release(sid);
    if (args) return args;
    const text = `no socket cache: ${sid}`;
    const detail = `sid:${sid} module:${module} cmd:${command} link:${this._address}`;
    this.logWarning(text, detail);
    this.dispatchEvent(SocketEventType.ErrorMsg, SocketErrorMsgType.SocketSidError, text, detail);
    return [];
  }

  // Replies and pushes

  parserS2C(size: number, sid: number, module: number, command: number, compressed: boolean, body: Uint8Array): void {
    const args = this.takeArgs(sid, module, command);
    const info = this.getProtoInfo(module, command);
    const names = `【module:${this.getModuleName(module)}】 【cmd:${this.getCmdName(module, command)}】`;
    if (!info) return this.logError(`接收到消息返回，但没有找到对应的解析器 【size:, ${size}】 ${names}`);
    let message: { err?: number; isDelay?: boolean };
    try {
      message = BufferUtils.decode(info.classInfo, compressed && body.length ? QuickLZ.decompress(body) : body);
    } catch (error) {
      this.logError(`协议解析发生错误 【size:, ${size}】 ${names}`, error);
      // For who waits, an unreadable reply is none.
      if (sid) this.dispatchEvent(SocketEventType.MsgTimeout, module, command - 1, args);
      return;
    }
    this.log(`协议解析 【module: ${this.getModuleName(module)}, cmd: ${info.name}, size: ${size}】, ssid: ${sid}`, message);
    if (message.err! > 0 && !info.receiveErr) this.showError(module, command, message.err!);
    else if (!info.response) return;
    else if (this._isHookMsg && !this._ignoreHook.getValue(module)?.includes(command)) this._responseHookStore.add({ info, message, args });
    else this.deliver({ info, message, args });
  }

  private deliver({ info, message, args }: ProtoReceiveCache): void {
    this.guard(`${this.getModuleName(info.module)} ${info.name}`, () => info.response!(message, args));
  }

  /** The login hold: replies and pushes wait until it ends, then run newest first. */
  get isHookMsg(): boolean {
    return this._isHookMsg;
  }

  set isHookMsg(value: boolean) {
    if (this._isHookMsg && !value) {
      for (let held = this._responseHookStore.pop(); held; held = this._responseHookStore.pop()) {
        held.message.isDelay = true;
        this.deliver(held);
      }
    }
    this._isHookMsg = value;
  }

  /** Lets a message through the login hold. */
  setIgnoreHook(module: number, command: number): void {
    if (!this._ignoreHook.contains(module)) this._ignoreHook.add(module, []);
    this._ignoreHook.getValue(module)!.push(command);
  }
}

const overdueKey = (sid: number, module: number, command: number): number => (sid << 16) | pair(module, command);
