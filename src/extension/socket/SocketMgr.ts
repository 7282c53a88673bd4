import { type Socket, sockets } from "@/platform/sockets";
import { RefClass } from "../basecore/ClassUtils";
import { ins } from "../basecore/state";
import { Listener } from "../eventListener/Listener";
import { TimeMgr } from "../time/TimeMgr";
import { QuickLZ } from "../zlib/QuickLZ";
import { BufferUtils } from "./BufferUtils";
import type { MessageClass } from "./fields";
import { FrameReader, writeFrame } from "./Frame";
import { PendingRequests, type TakenRequest, TIMEOUT_SECONDS } from "./PendingRequests";
import { type ProtoHandler, ProtoInfo } from "./ProtoInfo";
import type { IErrorParser } from "./roles";
import { Outcome, SentRequest } from "./SentRequest";
import { SocketErrorMsgType } from "./SocketErrorMsgType";
import { SocketEventType } from "./SocketEventType";

/**
 * How long the reply to a login's request may take at most. At first it's as short as any, as the link may be dead. It doubles with each
 * timeout: when all players come back at once, a server that still answers those who have given up would never get through.
 */
const LONGEST_LOGIN_SECONDS = 60;
/** If something has been heard so lately, only a part of the server is down: the game pings more often. */
const SILENT_SECONDS = 7;
/** After so long a silence, a connection is dead. Before, the server may be busy with what all players ask for at once, as at midnight. */
const DEAD_SECONDS = 20;
/** Seconds after a timeout until a purchase counts as never answered. */
const OVERDUE_SECONDS = 30;

/** A connection that is open or opening. */
interface Link {
  socket?: Socket;
  isOpen: boolean;
  /** Until then, only the login's own requests are sent. */
  isLoggedIn: boolean;
  readonly reader: FrameReader;
}

/** A message with what its handler gets. */
interface ProtoReceiveCache {
  info: ProtoInfo;
  /** `isDelay` marks one whose changes the login data contains. */
  message: { err?: number; isDelay?: boolean };
  args: unknown[];
  request?: SentRequest;
}

const messageKey = (module: number, command: number): number => (module << 8) | command;

/** The command id of a reply follows that of its request. */
const replyTo = (request: number): number => request + 1;
const requestOf = (reply: number): number => reply - 1;

/**
 * The one connection to the login server, then to the game server. `send` sends a request; replies and pushes go to the handlers given to
 * `register`, after the login if they arrive during it.
 */
@RefClass
export class SocketMgr extends Listener {
  static readonly MAX_MESSAGE_TIMEOUT_COUNT = 5;

  static get Ins(): SocketMgr {
    return ins(SocketMgr);
  }

  /** While set, `connect` opens nothing. */
  blockConnect = false;
  /** How often the login data has arrived. */
  loginCount = 0;
  /** Set while handling a message whose changes the login data contains: show them, but don't apply them again. */
  isAlreadyApplied = false;
  /** The request whose reply is being handled. */
  answeredRequest: SentRequest | undefined;

  private readonly messages = new Map<number, ProtoInfo>();
  private readonly moduleNames = new Map<number, string>();
  private errorParser: IErrorParser | undefined;

  private address = "";
  private link: Link | undefined;
  private readonly requests = new PendingRequests((expired, lateSeconds) => this.onTimeout(expired, lateSeconds));
  /** By message, where it's longer than `OVERDUE_SECONDS`: the last purchases weren't answered. */
  private readonly overdueSeconds = new Map<number, number>();
  /** Requests that earlier connections have left without an answer. */
  private readonly unanswered: TakenRequest[] = [];
  /** Requests of the login that have timed out since the last one that succeeded. */
  private loginTimeouts = 0;
  /** When the last frame arrived. */
  private heardAt = -Infinity;
  /** Requests that have timed out since then. */
  private timeoutCount = 0;
  /** An unreadable reply has already caused a reconnection. */
  private hasReconnected = false;

  private isHolding = false;
  private heldMessages: ProtoReceiveCache[] = [];
  /** Messages that are never held back. */
  private readonly exemptMessages = new Set<number>();

  // Messages

  registerModuleName(module: number, name: string): void {
    this.moduleNames.set(module, name);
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
    this.messages.set(messageKey(module, command), new ProtoInfo(module, command, name, cls, response, receiveErr));
  }

  getProtoInfo(module: number, command: number): ProtoInfo | undefined {
    return this.messages.get(messageKey(module, command));
  }

  getModuleName(module: number): string {
    return this.moduleNames.get(module) ?? String(module);
  }

  getCmdName(module: number, command: number): string {
    return this.getProtoInfo(module, command)?.name ?? String(command);
  }

  setErrorParser(parser: IErrorParser): void {
    this.errorParser = parser;
  }

  showError(module: number, command: number, code: number): void {
    this.errorParser?.error(module, command, code);
  }

  // Connection

  /** Whether the connection is open or opening. */
  get isConnecting(): boolean {
    return !!this.link;
  }

  /** Seconds since the last frame arrived. */
  get silentSeconds(): number {
    return TimeMgr.Ins.timestamp - this.heardAt;
  }

  /** Opens a connection in place of the current one, by default to the last address. */
  connect(address = this.address): void {
    this.dropConnection();
    this.address = address;
    if (this.blockConnect || !address) return;
    const link: Link = { isOpen: false, isLoggedIn: false, reader: new FrameReader() };
    this.link = link;
    // Sockets may report events after they are replaced: only the current link's count.
    const isCurrent = () => this.link === link;
    TimeMgr.Ins.callLater(TIMEOUT_SECONDS, () => {
      if (isCurrent() && !link.isOpen) this.onErrorHandler({ type: "timeout" });
    });
    try {
      link.socket = sockets.open(address, {
        open: () => isCurrent() && this.onOpen(link),
        message: (bytes) => isCurrent() && this.onBytes(link, bytes),
        close: (code, reason) => isCurrent() && this.onCloseHandler({ code, reason }),
        error: (type) => isCurrent() && this.onErrorHandler({ type }),
      });
    } catch (error) {
      this.onErrorHandler({ type: String(error) });
    }
  }

  /** To be called when the game server has accepted the login: from now on, it answers all messages. */
  markLoggedIn(): void {
    if (this.link) this.link.isLoggedIn = true;
  }

  close(): void {
    // Not left to the socket: a browser may report the close late or never.
    if (this.link) this.onCloseHandler({ code: 1000, reason: "" });
  }

  onCloseHandler(event: { code: number; reason: string }): void {
    this.log(`${this.address} Is Close!`);
    this.dropConnection();
    this.dispatchEvent(SocketEventType.Close);
    const detail = `code: ${event.code} reson: ${event.reason} link:${this.address}`;
    this.dispatchEvent(SocketEventType.ErrorMsg, SocketErrorMsgType.SocketLinkError, "socket close", detail);
  }

  onErrorHandler(event?: { type: string }): void {
    this.close();
    this.log(`${this.address} Is Error And Close!`);
    this.dispatchEvent(SocketEventType.ConnectFail);
    const detail = `link:${this.address} event:${event?.type ?? ""}`;
    this.dispatchEvent(SocketEventType.ErrorMsg, SocketErrorMsgType.SocketLinkError, "socket error", detail);
  }

  testClose(): void {
    this.onErrorHandler();
  }

  dispose(): void {
    this.dropConnection();
  }

  // Requests

  /** Sends a request; `args` are passed to the handler of its reply. */
  send(module: number, command: number, message?: object | null, args: unknown[] = []): SentRequest {
    const info = this.getProtoInfo(module, command);
    if (!info) throw new Error(`module ${module} has no message ${command}`);
    const request = new SentRequest(message);
    request.keepsArgs = request.isRepeatable = !!info.cls.isQuestion;
    const { link } = this;
    if (!link?.isOpen || !(link.isLoggedIn || info.cls.isLogin)) {
      this.logWarning(`not logged in, ${this.getModuleName(module)} ${info.name} is not sent`);
      return this.lose({ module, command, args, request });
    }
    const body = BufferUtils.encode(info.classInfo, message);
    const equalRequest = this.changesBelongings(module, replyTo(command)) && this.requests.findEqual(module, command, body);
    if (equalRequest) return equalRequest;
    if (this.canCost(module, replyTo(command)) && this.requests.awaitLate({ module, command, args, request, body })) return request;
    const sid = this.getssid(module, command);
    if (!sid) return this.lose({ module, command, args, request });
    this.requests.add(sid, { module, command, args, request, body }, info.cls.isLogin ? this.loginSeconds : undefined);
    link.socket!.send(writeFrame({ sid, module, command, compressed: false, body }));
    return request;
  }

  /** Returns a free request id, or 0 when all are in use. */
  getssid(module = 0, command = 0): number {
    const sid = this.requests.freeSid(module, command);
    if (!sid) {
      const detail = "发生严重错误，没有可用的ssid，检查消息缓存机制或消息并发数量！";
      this.dispatchEvent(SocketEventType.ErrorMsg, SocketErrorMsgType.SocketSidError, "no socket sid", detail);
      this.logError(detail);
    }
    return sid;
  }

  /** Requests under way that have a reply message. */
  get pendingRequests(): SentRequest[] {
    return this.requests.all.filter(({ module, command }) => this.getProtoInfo(module, replyTo(command))).map(({ request }) => request!);
  }

  /** Runs `act`, and returns the requests that it has sent. */
  requestsOf(act: () => void): SentRequest[] {
    const earlierRequests = this.pendingRequests;
    act();
    return this.pendingRequests.filter((request) => !earlierRequests.includes(request));
  }

  clearMessageCache(): void {
    this.unanswered.push(...this.requests.clear());
  }

  /** Asks again what earlier connections have left without an answer, once for equal messages with equal `args`. */
  repeatQuestions(): void {
    for (const { module, command, args, request: { message, isRepeatable } } of this.unanswered.splice(0)) {
      if (!isRepeatable) continue;
      const body = BufferUtils.encode(this.getProtoInfo(module, command)!.classInfo, message);
      if (this.requests.findEqual(module, command, body, args)) continue;
      Object.assign(this.send(module, command, message, args), { isRepeatable, isRepeated: true });
    }
  }

  // Replies and pushes

  /** Handles a frame: the reply to the request with the id `sid`, or a push if that is 0. */
  parserS2C(size: number, sid: number, module: number, command: number, compressed: boolean, body: Uint8Array): void {
    const answered = sid ? this.takeRequest(sid, module, command) : undefined;
    if (sid && !answered) return;
    const args = answered?.args ?? [];
    const info = this.getProtoInfo(module, command);
    let message: ProtoReceiveCache["message"];
    try {
      if (!info) throw new Error("no such message");
      message = BufferUtils.decode(info.classInfo, compressed && body.length ? QuickLZ.decompress(body) : body);
    } catch (error) {
      const fault = info ? "协议解析发生错误" : "接收到消息返回，但没有找到对应的解析器";
      const names = `【module:${this.getModuleName(module)}】 【cmd:${this.getCmdName(module, command)}】`;
      this.logError(`${fault} 【size:, ${size}】 ${names}`, error);
      if (answered) this.onUnreadableReply(module, command, answered);
      return;
    }
    this.log(`协议解析 【module: ${this.getModuleName(module)}, cmd: ${info.name}, size: ${size}】, ssid: ${sid}`, message);
    const isRefused = message.err! > 0;
    if (isRefused && !info.receiveErr) {
      if (!answered?.request.isRepeated) this.showError(module, command, message.err!);
    } else if (info.response) this.holdOrHandle({ info, message, args, request: answered?.request });
    answered?.request.end(isRefused ? Outcome.Refused : Outcome.Reply);
  }

  /** Set during the login: replies and pushes are held back, then handled in the order of their arrival. */
  get isHookMsg(): boolean {
    return this.isHolding;
  }

  set isHookMsg(value: boolean) {
    const messages = value ? [] : this.heldMessages.splice(0);
    this.isHolding = value;
    for (const held of messages) {
      this.isAlreadyApplied = !!held.message.isDelay;
      this.handle(held);
    }
    this.isAlreadyApplied = false;
  }

  /** Exempts a message from being held back during the login. */
  setIgnoreHook(module: number, command: number): void {
    this.exemptMessages.add(messageKey(module, command));
  }

  /** To be called when the login data has arrived: it already contains the changes of all messages held so far. */
  markHeldAsApplied(): void {
    this.loginCount++;
    this.loginTimeouts = 0;
    for (const { message } of this.heldMessages) message.isDelay = true;
  }

  /** How long the next reply of the login may take. */
  private get loginSeconds(): number {
    return Math.min(TIMEOUT_SECONDS * 2 ** this.loginTimeouts, LONGEST_LOGIN_SECONDS);
  }

  /** Whether the server has fallen silent. If only pings are sent, it takes 35 seconds until so many have timed out. */
  private get isDead(): boolean {
    const isSilent = this.silentSeconds >= Math.max(DEAD_SECONDS, this.loginSeconds);
    return isSilent && this.timeoutCount >= SocketMgr.MAX_MESSAGE_TIMEOUT_COUNT;
  }

  /** Closes the connection and drops its requests and held messages. */
  private dropConnection(): void {
    const { link } = this;
    this.link = undefined;
    link?.socket?.close();
    this.clearMessageCache();
    this.heldMessages = [];
  }

  private onOpen(link: Link): void {
    link.isOpen = true;
    this.dispatchEvent(SocketEventType.Connect);
  }

  private onBytes(link: Link, bytes: Uint8Array): void {
    this.heardAt = TimeMgr.Ins.timestamp;
    this.timeoutCount = 0;
    try {
      for (const { sid, module, command, compressed, body } of link.reader.read(bytes)) {
        this.guard("frame", () => this.parserS2C(body.length, sid, module, command, compressed, body));
        // A handler may have closed the connection.
        if (this.link !== link) return;
      }
    } catch (error) {
      this.logError("frames", error);
      this.reloadBelongings();
    }
  }

  /** An error in one message mustn't stop the following ones. */
  private guard(name: string, step: () => void): void {
    try {
      step();
    } catch (error) {
      this.logError(name, error);
    }
  }

  /** Whether a reply can change the player's belongings: an equal request then isn't sent again while one waits. */
  private changesBelongings(module: number, reply: number): boolean {
    const fields = this.getProtoInfo(module, reply)?.cls.fields ?? {};
    return "clientCost" in fields || "clientReward" in fields;
  }

  /** Whether a reply can tell of costs: an equal request then waits for it even after the timeout, as the server may have taken them. */
  private canCost(module: number, reply: number): boolean {
    return "clientCost" in (this.getProtoInfo(module, reply)?.cls.fields ?? {});
  }

  /** Ends a request that can't be sent. */
  private lose(unsent: TakenRequest): SentRequest {
    this.unanswered.push(unsent);
    unsent.request.end(Outcome.Lost);
    return unsent.request;
  }

  private onTimeout({ module, command, args, request }: TakenRequest, lateSeconds: number): void {
    this.timeoutCount++;
    if (this.getProtoInfo(module, command)!.cls.isLogin) this.loginTimeouts++;
    if (this.silentSeconds >= SILENT_SECONDS) {
      this.logWarning(`no reply to ${this.getModuleName(module)} ${this.getCmdName(module, command)}`);
    } else {
      // Named by numbers, as of errors that differ only in these few are reported: a hundred messages may stay unanswered at once.
      this.logErrorOnce(`no reply to message ${module}.${command}`);
    }
    // A new login tells what has come of an overdue request. If a part of the server stays down, its players do so less and less often.
    const key = messageKey(module, command);
    const overdueSeconds = this.overdueSeconds.get(key) ?? OVERDUE_SECONDS;
    const isOverdue = lateSeconds >= overdueSeconds;
    if (isOverdue) this.overdueSeconds.set(key, 2 * overdueSeconds);
    const isLost = isOverdue || this.isDead;
    const { link } = this;
    this.dispatchEvent(SocketEventType.MsgTimeout, module, command, args);
    request.end(Outcome.Timeout);
    // A listener may have reconnected already.
    if (isLost && link && this.link === link) this.onErrorHandler({ type: "timeout" });
  }

  /** Returns the request that a reply answers: its stand-in after a timeout, undefined if it was answered before. */
  private takeRequest(sid: number, module: number, command: number): TakenRequest | undefined {
    this.overdueSeconds.delete(messageKey(module, requestOf(command)));
    const late = this.requests.takeLate(sid, module, requestOf(command));
    const answered = late ? undefined : this.requests.take(sid);
    if (answered) return answered;
    const text = `no socket cache: ${sid}`;
    const detail = `sid:${sid} module:${module} cmd:${command} link:${this.address}`;
    this.logWarning(text, detail);
    this.dispatchEvent(SocketEventType.ErrorMsg, SocketErrorMsgType.SocketSidError, text, detail);
    late?.request.whenEnded(() => this.dispatchEvent(SocketEventType.LateReply));
    return late;
  }

  /** Treats the request as timed out. */
  private onUnreadableReply(module: number, command: number, { args, request }: TakenRequest): void {
    this.dispatchEvent(SocketEventType.MsgTimeout, module, requestOf(command), args);
    request.end(Outcome.Timeout);
    this.reloadBelongings();
  }

  /** Reconnects after an unreadable reply, which may have changed the player's belongings, but only once. */
  private reloadBelongings(): void {
    if (!this.loginCount || this.hasReconnected) return;
    this.hasReconnected = true;
    this.onErrorHandler({ type: "unreadable reply" });
  }

  private holdOrHandle(received: ProtoReceiveCache): void {
    const { module, command } = received.info;
    if (this.isHolding && !this.exemptMessages.has(messageKey(module, command))) this.heldMessages.push(received);
    else this.handle(received);
  }

  private handle({ info, message, args, request }: ProtoReceiveCache): void {
    const outerRequest = this.answeredRequest;
    this.answeredRequest = request;
    this.guard(`${this.getModuleName(info.module)} ${info.name}`, () => info.response!(message, args));
    this.answeredRequest = outerRequest;
    this.dispatchEvent(SocketEventType.Handled, message);
  }
}
