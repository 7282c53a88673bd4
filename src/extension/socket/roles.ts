/** One family's requests and handlers; creating it registers the family's messages. */
export type IProxy = object;

export interface IProxyLauncher {
  init(): void;
}

/** Tells the player what a server error code means. */
export interface IErrorParser {
  error(module: number, command: number, code: number): void;
}
