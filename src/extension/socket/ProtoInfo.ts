import type { ClassInfo } from "./BufferUtils";
import type { DescriptorFactory, IC2S, IS2C } from "./roles";

// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type ProtoHandler = (message: any, args: any[]) => void;

/** A registered message. */
export class ProtoInfo {
  private info: ClassInfo | undefined;

  constructor(
    readonly module: number,
    readonly command: number,
    readonly name: string,
    readonly cls: IC2S | IS2C,
    readonly descriptor?: DescriptorFactory,
    readonly response?: ProtoHandler,
    readonly once = false,
    /** The handler gets replies with an error code too. */
    readonly receiveErr = false,
  ) {}

  /** Built on first use: a descriptor names classes that may be declared later. */
  get classInfo(): ClassInfo {
    return (this.info ??= { cls: this.cls, descriptor: this.descriptor?.() });
  }
}
