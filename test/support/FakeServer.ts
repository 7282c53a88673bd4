import { BufferUtils } from "@/extension/socket/BufferUtils";
import { type Frame, readFrames, writeFrame } from "@/extension/socket/Frame";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { type SocketHandlers, sockets } from "@/platform/sockets";

/**
 * The game server's end of the client's connection, without a login. Collects requests in `requests`, for the test to reply to. With
 * `answer` it replies by itself, at once or after `lag` seconds.
 */
export class FakeServer {
  readonly addresses: string[] = [];
  readonly requests: Frame[] = [];
  /** Returns the fields of the reply; undefined for no reply. */
  answer?: (request: Frame) => object | undefined;
  lag = 0;
  private handlers: SocketHandlers | undefined;

  /** With `late`, a connection isn't open until `open` is called. */
  constructor(late = false) {
    sockets.use((address, handlers) => {
      this.addresses.push(address);
      this.handlers = handlers;
      if (!late) queueMicrotask(() => this.open());
      return {
        send: (bytes) => readFrames(bytes).forEach((frame) => this.receive(frame)),
        // Browsers may report the close much later, or never.
        close: () => {},
      };
    });
  }

  open(): void {
    this.handlers!.open();
    SocketMgr.Ins.markLoggedIn();
  }

  /** Breaks the connection. */
  disconnect(code = 1006, reason = ""): void {
    this.handlers!.close(code, reason);
  }

  fail(type = "error"): void {
    this.handlers!.error(type);
  }

  reply({ sid, module, command }: Frame, fields: object = {}): void {
    this.sendMessage(sid, module, command + 1, fields);
  }

  push(module: number, command: number, fields: object = {}): void {
    this.sendMessage(0, module, command, fields);
  }

  sendBytes(bytes: Uint8Array): void {
    this.handlers!.message(bytes);
  }

  private sendMessage(sid: number, module: number, command: number, fields: object): void {
    const body = BufferUtils.encode(SocketMgr.Ins.getProtoInfo(module, command)!.classInfo, fields);
    this.sendBytes(writeFrame({ sid, module, command, compressed: false, body }));
  }

  private receive(request: Frame): void {
    this.requests.push(request);
    const fields = this.answer?.(request);
    if (!fields) return;
    if (this.lag) TimeMgr.Ins.callLater(this.lag, () => this.reply(request, fields));
    else this.reply(request, fields);
  }
}
