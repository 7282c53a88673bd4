import type { Descriptor, MessageClass } from "./fields";

/** Outgoing message classes. */
export type IC2S = MessageClass;
/** Incoming message and structure classes. */
export type IS2C = MessageClass;
/** Builds the descriptor of a message. */
export type DescriptorFactory = () => Descriptor | undefined;
/** A family's descriptor factories, by name. */
export type IProtoDefine = Record<string, DescriptorFactory>;
/** One family's requests and handlers; creating it registers the family's messages. */
export type IProxy = object;

export interface IProxyLauncher {
  init(): void;
}

/** Tells the player what a server error code means. */
export interface IErrorParser {
  error(module: number, command: number, code: number): void;
}
