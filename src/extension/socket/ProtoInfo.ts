import { type ClassInfo, classInfo } from "./BufferUtils";
import type { MessageClass } from "./fields";

// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type ProtoHandler = (message: any, args: any[]) => void;

/** A registered message. */
export class ProtoInfo {
  constructor(
    readonly module: number,
    readonly command: number,
    readonly name: string,
    readonly cls: MessageClass,
    readonly response?: ProtoHandler,
    /** The handler gets replies with an error code too. */
    readonly receiveErr = false,
  ) {}

  /** Built on first use: a descriptor names classes that may be declared later. */
  get classInfo(): ClassInfo {
    return classInfo(this.cls);
  }
}
