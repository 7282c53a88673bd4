import { port } from "@/extension/basecore/port";
import type { LoginProxy } from "@/proxy/proxy/LoginProxy";
import type { LoginGameProxy } from "@/proxy/proxy/LoginGameProxy";

/** Functions that features, or code that loads later, provide to the session. */
export const agentPorts = {
  proxies: port((): { Login: LoginProxy; LoginGame: LoginGameProxy } => {
    throw new Error("the game's messages are not loaded yet");
  }),
  /** Whether the game runs and can handle every message. */
  isPlaying: port(() => false),
  onWebLoginDone: port(() => {}),
  /** `_reason` is the account server's text, or "". Undefined means that the player is asked what to do. */
  onWebLoginFailed: port((_reason?: string) => {}),
  addAccountRecord: port((_account: string) => {}),
  lastAccount: port(() => ""),
  restart: port(() => {}),
};
